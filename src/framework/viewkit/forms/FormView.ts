import { formatISO, isValid, parseISO } from 'date-fns';
import type { KeyboardChange } from '#platform';
import type { ServerError } from '../../ajax';
import type { Model } from '../../backbone';
import { pubsub } from '../../pubsub';
import { BaseView, type BaseViewOptions } from '../BaseView';
import { FieldView } from './FieldView';
import { KeyboardRoom } from './KeyboardRoom';
import './FormView.css';

declare module '../../pubsub' {
  interface AppEvents {
    'keyboard:willShow': [change: KeyboardChange];
    'keyboard:show': [change: KeyboardChange];
    'keyboard:willHide': [change: KeyboardChange];
    'keyboard:hide': [change: KeyboardChange];
  }
}

export interface FormViewOptions<TModel extends Model = Model> extends BaseViewOptions<TModel> {
  /** What slides up when the keyboard would cover a field: the form itself, unless given. */
  container?: HTMLElement;
  /** How far below the top of its scroll area a focused field is put. Without it nothing moves. */
  scrollPan?: number;
}

/** What a model's `validate` answers, alone or in a list. */
export interface FieldError {
  field: string;
  message: string;
}

/** The names of the fields with what was entered; null where a form still waits for an answer. */
export type FormValues = Record<string, string | boolean | null>;

/** Selects and text areas too: they have what is used of an input here. */
type Input = HTMLInputElement;

/** What an invalid field needs above it when it is scrolled into view: its label. */
const LABEL_HEIGHT = 44;

/**
 * A form. It reads and fills every input that has a `data-field`, writes the errors of the model and
 * of the server where a `data-invalid-field` asks for them, and keeps the focused field above the soft keyboard.
 * Triggers "change" with the name of an edited field, and "form:transition" when it slides up
 * (true) or back (false).
 */
export class FormView<TModel extends Model = Model> extends BaseView<TModel> {
  declare options: FormViewOptions<TModel>;

  keyboardRoom!: KeyboardRoom;
  /** Fields that must agree with another one, whose edit may settle what was wrong with them. */
  protected comparedFields: string[] = [];
  private focusedField?: Input;
  private redrawTimer = 0;

  /** Hook: the form was sent. */
  onSubmit?(values: FormValues): void;
  /** Hook: the values are about to be read. */
  onBeforeGetFieldsValue?(): void;
  /** Hook: gives the record that takes the place of the values. */
  onAfterGetFieldsValue?(values: FormValues): FormValues;

  preinitialize() {
    super.preinitialize();
    this.tagName = 'form';
    this.attributes = { novalidate: 'novalidate' };
    this.events = {
      submit: 'submit',
      'keydown input': 'onKeyDown',
      // Each edit counts once, although check boxes and selects raise both events.
      'input input[data-field]:not([type=checkbox]), textarea[data-field]': 'onInputChange',
      'change input[data-field][type=checkbox], select[data-field]': 'onInputChange',
      'focusin input, select, textarea': 'onFocus',
      'focusout input, select, textarea': 'onBlur',
    };
  }

  constructor(options: FormViewOptions<TModel> = {}) {
    super(options);
    this.setContainer(options.container ?? this.el);
    this.el.addEventListener('touchmove', () => this.closeKeyboard(), { passive: true });
    if (this.model) {
      this.listenTo(this.model, 'invalid', this.onInvalid);
      this.listenTo(this.model, 'error', this.onServerError);
    }
    if (this.isAndroid) this.listenTo(pubsub, 'keyboard:hide', this.closeKeyboard);
  }

  protected kitClass() {
    return 'ui-form';
  }

  /** Its fields come in the same frame: until then their values would be sent as missing. */
  renderNow() {
    super.renderNow();
    for (const field of this.views.values()) {
      if (field instanceof FieldView && !field.rendered) field.renderNow();
    }
  }

  getFieldsValue(): FormValues {
    this.onBeforeGetFieldsValue?.();
    const values: FormValues = {};
    for (const input of this.getInputs()) {
      const value = input.disabled ? undefined : readValue(input);
      if (value !== undefined) values[input.dataset.field!] = value;
    }
    return this.onAfterGetFieldsValue?.(values) ?? values;
  }

  /** Fills the inputs from the model. With `fireChange` each of them raises a change event. */
  fillFields(fireChange = false) {
    if (!this.model) return this;
    for (const input of this.getInputs()) {
      const value = this.model.get(input.dataset.field!);
      writeValue(input, value);
      // Check boxes and switches follow a change. Texts only look different: nobody edited them.
      const isChange = fireChange || input.type === 'checkbox' || input.type === 'hidden';
      const options = { bubbles: true, detail: value };
      input.dispatchEvent(new CustomEvent(isChange ? 'change' : 'fill', options));
    }
    return this;
  }

  /** The inputs of that name. Radio buttons share one. */
  findField(name: string) {
    return this.getInputs().filter(input => input.dataset.field === name);
  }

  /** Marks a field as wrong until it is edited. */
  invalidateField(name: string, message: string) {
    const line = this.findMessageLine(name);
    if (line) line.textContent = message;
    for (const input of this.findField(name)) {
      const control = getControl(input);
      input.classList.add('ui-form-invalid');
      for (const label of input.labels ?? []) label.classList.add('ui-form-label-invalid');
      control.setAttribute('aria-invalid', 'true');
      if (line) {
        line.id ||= `${this.cid}-${name}-error`;
        control.setAttribute('aria-describedby', line.id);
      }
    }
  }

  /** Forgets what was wrong with a field, and its message. */
  clearMark(name: string) {
    const line = this.findMessageLine(name);
    if (line) line.textContent = '';
    for (const input of this.findField(name)) {
      const control = getControl(input);
      input.classList.remove('ui-form-invalid');
      for (const label of input.labels ?? []) label.classList.remove('ui-form-label-invalid');
      control.removeAttribute('aria-invalid');
      control.removeAttribute('aria-describedby');
    }
  }

  /** Marks what the model's validation found, and nothing else. */
  onInvalid(model: Model) {
    const errors: FieldError[] = [model.validationError ?? []].flat();
    for (const { dataset } of this.el.querySelectorAll<HTMLElement>(
      '[data-field], [data-invalid-field]',
    )) {
      this.clearMark((dataset.field ?? dataset.invalidField)!);
    }
    for (const { field, message } of errors) this.invalidateField(field, message);
    this.scrollToFirstInvalidField();
  }

  /** Marks the fields that the server names in a refusal. */
  onServerError(_model: Model, failure: JQuery.jqXHR) {
    const errors: ServerError[] = failure.responseJSON?.errors ?? [];
    const refusals = errors.filter(({ subject }) => subject);
    for (const { subject, message } of refusals) this.invalidateField(subject!, message);
    if (refusals.length > 0) this.scrollToFirstInvalidField();
  }

  /** Closes the keyboard and scrolls to the named field, or to the first that is marked. */
  scrollToFirstInvalidField(name?: string) {
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
    const field = this.getInputs().find(input =>
      name ? input.dataset.field === name : input.classList.contains('ui-form-invalid'),
    );
    if (field) this.scrollToInvalidField(field);
  }

  scrollToInvalidField(field: Input) {
    const scroller = this.getScroller(field);
    if (!scroller) return;
    const offset = this.options.scrollPan ?? LABEL_HEIGHT;
    const top = this.keyboardRoom.measureTop(getControl(field), scroller);
    this.scrollToElement(scroller, top, true, offset);
    this.keyboardRoom.slide(0);
  }

  /** Keeps the focused field above the keyboard. */
  onFocus(event: FocusEvent) {
    const field = event.target as Input;
    const scroller = this.getScroller(field);
    const opensPicker = field.type === 'select-one' || field.type === 'date';
    const isTapped = field.type === 'checkbox' || field.type === 'radio';
    if (this.options.scrollPan === undefined || !scroller || isTapped) return;
    if (opensPicker && this.isAndroid) return;

    this.focusedField = field;
    if (opensPicker && this.isTablet) return; // a form that made room for the keyboard slides back
    this.keyboardRoom.keep();
    // The browser scrolls first, right after this event.
    requestAnimationFrame(() => {
      this.keyboardRoom.raise(getControl(field), scroller);
      if (this.isIos) this.forceCarretRedraw(field);
    });
  }

  onBlur(_event: FocusEvent) {
    this.focusedField = undefined;
    this.keyboardRoom.leave();
  }

  /** Takes the focus from the field that the keyboard writes to. */
  closeKeyboard() {
    if (this.focusedField === document.activeElement) this.focusedField?.blur();
  }

  onInputChange(event: Event) {
    const name = (event.target as Input).dataset.field!;
    this.clearMark(name);
    this.clearSettledMarks();
    this.trigger('change', name);
  }

  /** Enter, or the go key of a soft keyboard, also sends a form whose button lies outside. */
  onKeyDown(event: KeyboardEvent) {
    const form = this.el as HTMLFormElement;
    const hasButton = [...form.elements].some(element =>
      element.matches('[type=submit], button:not([type])'),
    );
    if (event.key !== 'Enter' || event.isComposing || hasButton) return;
    event.preventDefault();
    form.requestSubmit();
  }

  submit(event?: Event) {
    event?.preventDefault();
    event?.stopPropagation();
    this.onSubmit?.(this.getFieldsValue());
  }

  /** iOS leaves the caret where the field was before the form moved, until the field is drawn. */
  forceCarretRedraw(field: Input) {
    let left = 7;
    clearInterval(this.redrawTimer);
    this.redrawTimer = window.setInterval(() => {
      field.classList.toggle('force-redraw');
      left -= 1;
      if (left === 0) clearInterval(this.redrawTimer);
    }, 50);
  }

  setContainer(container: HTMLElement) {
    this.keyboardRoom = new KeyboardRoom(this, container);
    return this;
  }

  /** The area in which a field scrolls. */
  getScroller(field: Element) {
    return field.closest<HTMLElement>('.overflow-scroll');
  }

  onDestroy() {
    super.onDestroy();
    this.keyboardRoom.keep();
    clearInterval(this.redrawTimer);
  }

  private clearSettledMarks() {
    if (this.comparedFields.length === 0) return;
    const errors: FieldError[] = this.model.validate(this.getFieldsValue()) ?? [];
    for (const name of this.comparedFields) {
      if (!errors.some(({ field }) => field === name)) this.clearMark(name);
    }
  }

  private getInputs() {
    return [...this.el.querySelectorAll<Input>('[data-field]')];
  }

  private findMessageLine(name: string) {
    return this.el.querySelector(`[data-invalid-field="${CSS.escape(name)}"]`);
  }
}

/** What people see and touch: for a hidden input and for radio buttons, what is around them. */
function getControl(input: Input) {
  return input.closest('[role=radiogroup], button') ?? input;
}

function readValue({ type, checked, value, dataset }: Input) {
  if (type === 'radio') return checked ? value : undefined;
  if (type !== 'checkbox') return value;
  return checked ? (dataset.trueValue ?? true) : (dataset.falseValue ?? false);
}

function writeValue(input: Input, value: unknown) {
  const isMissing = value === undefined || value === null || value === '';
  if (input.type === 'radio') {
    input.checked = String(value) === input.value;
  } else if (input.type === 'checkbox') {
    if (!isMissing) input.checked = String(value) === (input.dataset.trueValue ?? 'true');
  } else if (input.type === 'date' && !isMissing) {
    const date = typeof value === 'string' ? parseISO(value) : new Date(value as number | Date);
    if (isValid(date)) input.value = formatISO(date, { representation: 'date' });
  } else {
    input.value = isMissing ? '' : String(value);
  }
}

import { html, nothing } from 'lit-html';
import { live } from 'lit-html/directives/live.js';
import { __, AppView, type BaseViewOptions, SelectField } from '#framework';
import './ReasonedChoiceView.css';

interface ReasonedChoiceViewOptions extends BaseViewOptions {
  label: string;
  /** Whether a second tap takes it back: several of them can then be chosen at a time. */
  canUntick?: boolean;
}

/**
 * Something that the shopper can ask for, and why. Triggers "tick" when it is chosen, and "change"
 * when a page should look again whether all is told.
 */
export class ReasonedChoiceView extends AppView {
  declare options: ReasonedChoiceViewOptions;
  isTicked = false;
  /** Whether the shopper has to say why. */
  private needsReason = true;
  private picker = new SelectField({
    field: 'reason',
    collection: [],
    empty: __('Motivo della richiesta'),
    disabled: true,
  });

  constructor(options: ReasonedChoiceViewOptions) {
    super(options);
    this.picker.select.ariaLabel = __('Motivo della richiesta');
    this.addSubView('picker', this.picker);
    this.listenTo(this.picker, 'change', () => this.trigger('change'));
    if (options.canUntick) this.debounce('onRadioClick');
  }

  addClass() {
    return 'reasoned-choice';
  }

  onRender(rendered: boolean) {
    const { label, canUntick } = this.options;
    // A tap that the guard drops must leave the box as it was.
    const onTap = () => {
      this.onRadioClick();
      this.render();
    };
    const choice = html`
      <label>
        <input
          type=${canUntick ? 'checkbox' : 'radio'}
          .checked=${live(this.isTicked)}
          @change=${onTap}
        >
        ${label}
      </label>
      ${this.needsReason ? this.picker.el : nothing}`;
    this.renderTemplate(choice);
    if (!rendered) this.picker.renderNow();
  }

  onRadioClick() {
    this.setTicked(!this.isTicked);
    if (this.isTicked) this.trigger('tick');
    this.trigger('change');
  }

  setTicked(isTicked: boolean) {
    this.isTicked = isTicked;
    this.picker.setEnabled(isTicked);
    this.render();
  }

  /** Other reasons to choose from: the one that was chosen stays if it is among them. */
  setReasons(reasons: { value: string; label: string }[]) {
    this.picker.setCollection(reasons);
  }

  askForReason(needsReason: boolean) {
    this.needsReason = needsReason;
    this.render();
  }

  /** An empty text while none is chosen, and nothing where none is asked for. */
  getReason() {
    return this.needsReason ? this.picker.select.value : undefined;
  }

  resetReason() {
    this.picker.select.value = '';
  }
}

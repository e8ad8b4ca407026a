import { html, nothing } from 'lit-html';
import { __, BaseView, context, pubsub } from '#framework';
import {
  checkIfCAPbelongsToSanMarino,
  EgonAddress,
  EgonAddresses,
  type EgonRecord,
  isSanMarino,
  type PlaceCodes,
  readRecords,
  type SearchType,
} from '../models/EgonAddresses';
import './SuggestionComponentView.css';

declare module '../../../framework/context' {
  interface Context {
    /** Made with the first screen that asks for an address. */
    suggestionComponent: SuggestionComponentView;
  }
}

declare module '../../../framework/pubsub' {
  interface AppEvents {
    'suggestion-component:itemClick': [suggestion: PickedSuggestion];
    /** Whether the service knows what stands in a field that was left: the id of its input. */
    'suggestion-component:setAsNormalized': [answer: { field: string; present: boolean }];
    'shipment-info-page:clearSuggestions': [];
  }
}

/** The place that the shopper has tapped. What the service didn't tell is an empty text. */
export interface PickedSuggestion {
  formName?: string;
  postalCode?: string;
  districtName: string;
  town: string;
  streetName: string;
  streetNumber: string;
  egonCodeTown: string;
  egonCodeProv: string;
  egonCodeStreet: string;
  isSanMarino: boolean;
}

interface SuggestionOptions extends PlaceCodes {
  /** Forms that ask for several addresses tell them apart by it. */
  formName?: string;
}

/** What a field asks for, by the end of its name; and what the service calls the answer. */
const searches: Record<string, { searchType: SearchType; shownField: keyof EgonRecord }> = {
  town: { searchType: 'locality', shownField: 'DSXABBCNL' },
  districtname: { searchType: 'department', shownField: 'DSXOBJDPT' },
  department: { searchType: 'department', shownField: 'DSXOBJDPT' },
  postalcode: { searchType: 'zip', shownField: 'CDXZIP' },
  streetname: { searchType: 'street', shownField: 'DSXOBJSTR' },
};

interface Strip {
  labels: string[];
  onPick(index: number): void;
  onForward(): void;
}

const strip = ({ labels, onPick, onForward }: Strip) => html`
  <div class="box">
  <div class="cells">
    ${labels.map(
      (label, index) => html`<button type="button" @click=${() => onPick(index)}>${label}</button>`,
    )}
  </div>
  <button type="button" class="forward" aria-label=${__('Altri suggerimenti')} @click=${onForward}>
    <i class="icon-arrow-right"></i>
  </button>
  </div>`;

/** Above the keyboard: the places that begin with what the shopper types into an address. */
export class SuggestionComponentView extends BaseView {
  private isVisible = false;
  private records: EgonRecord[] = [];
  private lastRecord?: EgonRecord;
  /** The input that the strip works for. */
  private input?: HTMLInputElement;
  /** The newest query of each kind: the answer to an older text comes too late. */
  private queries = new Map<SearchType, object>();
  private hasProvince = false;
  private clients = new EgonAddresses();
  private client = new EgonAddress();

  preinitialize() {
    super.preinitialize();
    // Screen readers read what enters here.
    this.attributes = { role: 'group', 'aria-label': __('Suggerimenti'), 'aria-live': 'polite' };
    this.events = { focusout: 'onBlur' };
  }

  constructor() {
    super();
    this.listenTo(pubsub, 'keyboard:hide', () => this.hide());
    this.listenTo(pubsub, 'shipment-info-page:clearSuggestions', this.forget);
    // The field keeps the focus, and with it the keyboard.
    this.el.addEventListener('mousedown', event => event.preventDefault());
    document.addEventListener('keydown', event => this.onKeyDown(event));
  }

  addClass() {
    return 'suggestion-strip';
  }

  /** Follows what is typed into a field of an address. */
  getSuggestions({ target }: Event, { formName, ...codes }: SuggestionOptions) {
    const input = target as HTMLInputElement | null;
    const search = input && findSearch(input);
    if (!search) return;
    const { searchType } = search;
    this.queries.delete(searchType);
    const digit = input.value;
    if (digit.length < (searchType === 'zip' ? 5 : 3)) return;

    const query = { searchType, digit, ...codes };
    this.queries.set(searchType, query);
    this.input = input;
    if (formName) this.client = this.getClient(formName);
    const { client } = this;
    client.getEgonAutocomplete({}, query, ({ status, resp }) => {
      if (status === 'ERROR' || this.queries.get(searchType) !== query) return;
      const records = readRecords(resp.value, searchType);
      if (!records) return;
      client.set(searchType, records);
      const focused = document.activeElement as HTMLInputElement;
      if (records.length === 0 || findSearch(focused)?.searchType !== searchType) return;
      this.hasProvince = Boolean(codes.egonCodeProv);
      this.show(records);
    });
  }

  /** Whether the last suggestions were for a field inside this element. */
  serves(element: Element) {
    return element.contains(this.input ?? null);
  }

  /** With the field that was left it tells whether its text is among the suggestions. */
  hide(field?: { input: HTMLElement }) {
    if (!this.isVisible) return;
    this.isVisible = false;
    this.render();
    if (field) this.reportPresence(field.input as HTMLInputElement);
  }

  getLastItem() {
    return this.lastRecord && this.remapItem(this.lastRecord);
  }

  /** Agreed name. */
  checkIfCAPbelongsToSanMarino(postalCode: string) {
    return checkIfCAPbelongsToSanMarino(postalCode);
  }

  remapItem(record: EgonRecord): PickedSuggestion {
    const { NRPNUMCIV: number, DSXESP: suffix, CDXZIP: postalCode, DSXOBJCNL: town = '' } = record;
    return {
      formName: this.client.get('formName'),
      postalCode,
      districtName: record.DSXOBJDPT ?? '',
      town,
      streetName: record.DSXOBJSTR ?? '',
      streetNumber: number ? [number.lValue, suffix].filter(Boolean).join(' ') : '',
      egonCodeTown: String(record.CDPOBJCNL?.lValue ?? ''),
      egonCodeProv: String(record.CDPOBJDPT?.lValue ?? ''),
      egonCodeStreet: String(record.CDPOBJSTR?.lValue ?? ''),
      isSanMarino: isSanMarino(town) || checkIfCAPbelongsToSanMarino(postalCode ?? '') >= 0,
    };
  }

  onRender() {
    const content = strip({
      labels: this.records.map(record => this.describe(record)),
      onPick: index => this.pick(this.records[index]!),
      onForward: () => this.cells.scrollBy({ left: 300, behavior: 'smooth' }),
    });
    this.renderTemplate(this.isVisible ? content : nothing);
  }

  onAfterRender() {
    if (!this.isVisible) return;
    const { cells } = this;
    cells.scrollLeft = 0;
    this.el.classList.toggle('overflows', cells.scrollWidth > cells.clientWidth);
  }

  /** The arrow key leads from the field to its suggestions, and back. */
  private onKeyDown(event: KeyboardEvent) {
    const isInside = this.el.contains(event.target as Node);
    if (!this.isVisible || event.key !== (isInside ? 'ArrowUp' : 'ArrowDown')) return;
    if (!isInside && event.target !== this.input) return;
    event.preventDefault();
    const target = isInside ? this.input : this.cells.querySelector('button');
    target?.focus();
  }

  onBlur({ relatedTarget }: FocusEvent) {
    const isNear = relatedTarget === this.input || this.el.contains(relatedTarget as Node | null);
    if (!isNear) this.hide();
  }

  private get cells() {
    return this.el.querySelector<HTMLElement>('.cells')!;
  }

  private getClient(formName: string) {
    return (
      this.clients.findWhere({ formName }) ??
      this.clients.add({ formName } as object as EgonAddress)
    );
  }

  private show(records: EgonRecord[]) {
    const { keyboard } = context;
    const gap = this.isAndroid ? 25 : 0;
    // Without a soft keyboard it lies above the tab bar.
    this.el.style.bottom = `${keyboard?.active ? keyboard.height + gap : 50}px`;
    this.records = records;
    this.isVisible = true;
    this.render();
  }

  private describe(record: EgonRecord) {
    const { searchType, shownField } = findSearch(this.input!)!;
    const name = record[shownField] as string | undefined;
    if (!name) return '';
    if (searchType === 'zip') return record.DSXOBJCNL || name;
    if (searchType !== 'locality') return name;
    const province = !this.hasProvince && record.DSXSGXDPT && `(${record.DSXSGXDPT})`;
    return [record.DSXOBJDS1, name, province].filter(Boolean).join(' ');
  }

  /** A house adds to the street that was picked before. */
  private pick(record: EgonRecord) {
    this.lastRecord = record.NRPNUMCIV ? { ...this.lastRecord, ...record } : record;
    if (this.el.contains(document.activeElement)) this.input!.focus();
    this.hide(); // without a report: the text in the field is about to change
    pubsub.trigger('suggestion-component:itemClick', this.remapItem(this.lastRecord));
  }

  private reportPresence(input: HTMLInputElement) {
    const search = findSearch(input);
    if (!input.value || !search) return;
    const text = input.value.toLowerCase();
    const records: EgonRecord[] = this.client.get(search.searchType) ?? [];
    const present = records.some(record => {
      const name = record[search.shownField] as string | undefined;
      const names = [name, record.DSXOBJDS1 && `${record.DSXOBJDS1} ${name}`, record.DSXOBJCNL];
      return names.some(known => known?.toLowerCase() === text);
    });
    pubsub.trigger('suggestion-component:setAsNormalized', { field: input.id, present });
  }

  /** The next address begins with nothing. */
  private forget() {
    this.client = new EgonAddress();
    this.lastRecord = undefined;
    this.queries.clear();
  }
}

function findSearch({ dataset }: HTMLElement) {
  const name = dataset.field?.toLowerCase() ?? '';
  return Object.entries(searches).find(([end]) => name.endsWith(end))?.[1];
}

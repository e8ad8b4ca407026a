/*
 * Links an existing card with the shopper by its number, typed or scanned into the same field.
 * Submitting checks and saves a temporary card, then fetches the shopper's own one, and
 * "associated" is triggered after both.
 */
import { html } from 'lit-html';
import { __, ask, askForAnswer, FormView, type FormViewOptions, TextField } from '#framework';
import { BarcodeScannerModal, whileBusy } from '#shell';
import { ZelvaroCard } from '../models/ZelvaroCard';
import { announce, type ServerAnswer } from './announce';

/**
 * An EAN-13 barcode has 13 digits, its check digit included.
 */
const NUMBER_LENGTH = 13;

interface CardForm {
  field: HTMLElement;
  onScan(): void;
}

const cardForm = ({ field, onScan }: CardForm) => html`
  ${field}
  <button class="main-action">${__('Associa Card')}</button>
  <button type="button" class="other-action" @click=${onScan}>
    <i class="icon-barcode"></i> ${__('Scansiona Card')}
  </button>`;

/** Asks for the number of a card, and links it with the shopper. Triggers "associated". */
export class FormZelvaroCard extends FormView<ZelvaroCard> {
  declare model: ZelvaroCard;

  private code = new TextField({
    field: 'code',
    label: __('Codice della carta'),
    type: 'tel',
    inputmode: 'numeric',
    autocomplete: 'off',
    placeholder: '2980001234567',
    addClass: 'required',
    invalid: true,
  });

  constructor(options: FormViewOptions<ZelvaroCard>) {
    super(options);
    this.addSubView('code', this.code);
  }

  addClass() {
    return 'zelvaro-card-form';
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    this.renderTemplate(cardForm({ field: this.code.render().el, onScan: () => this.scan() }));
  }

  async onSubmit() {
    const code = this.code.getValue();
    // The shopper's card changes when the server has linked the new one.
    const card = new ZelvaroCard({ cardNumber: code, code }, { parent: this.model.parent });
    // Both listeners have to be there before `isValid`, which triggers "invalid" at once, while it
    // runs.
    this.listenTo(card, 'invalid', this.onInvalid);
    this.listenTo(card, 'error', this.onServerError);
    // Checks the code alone: with a cardNumber, even an empty one, the card doesn't count as a new
    // request.
    if (!card.isValid()) return;
    this.closeKeyboard();
    if (await whileBusy(this.associate(card))) this.trigger('associated');
  }

  private async associate(card: ZelvaroCard) {
    // A refusal rejects here, so the shopper's card isn't fetched and no success is announced.
    const answer = await askForAnswer<ServerAnswer>(handlers => card.save(null, handlers));
    // The saved card was a temporary one; this brings the new number into the form's model before
    // the message appears.
    await ask(handlers => this.model.fetch(handlers));
    announce(answer, __('La tua Zelvaro Club è stata associata'));
    return true;
  }

  /**
   * A cancelled or failed scan leaves the field as it was. At most one zero is added: 12 digits
   * become 13, but 11 only 12, which stays too short.
   */
  private scan() {
    BarcodeScannerModal.showModal(
      { format: 'EAN_13', buttons: { cancel: __('Annulla') } },
      (error, text) => {
        if (error || !text) return;
        // Some scanners leave out the zero in front.
        this.code.setValue(text.length < NUMBER_LENGTH ? `0${text}` : text);
      },
    );
  }
}

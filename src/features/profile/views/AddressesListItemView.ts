/*
 * Draws an address as a card and carries out what its buttons ask. A tap runs a method of the
 * view, which opens the editor, asks for confirmation or shows a banner, while the two functions
 * at the end talk to the server and then bring the list, the cart or a message up to date. The
 * address and its collection are shared with the list, so a new reading there shows in the cards.
 * Deletion and the change of favourite both wait for the server before anything moves.
 */
import { html } from 'lit-html';
import {
  __,
  ask,
  askForAnswer,
  context,
  ListItemView,
  type ListItemViewOptions,
  type Model,
  pubsub,
} from '#framework';
import { askFirst, showInfoBanner, whileBusy } from '#shell';
import { openAddressEditor } from '../controllers/openAddressEditor';
import type { Address } from '../models/Address';
import type { Addresses } from '../models/Addresses';
import './addressIcons.css';
import './favouriteCard.css';
import './AddressesListItemView.css';

export interface AddressesListItemViewOptions extends ListItemViewOptions<Address> {
  /** In the checkout the favourite is also the one to use. */
  inCheckoutStep?: boolean;
  fgasTooltipText?: string;
}

interface AddressCard {
  address: Address;
  onPrefer(event: Event): void;
  onEdit(event: Event): void;
  onDelete(event: Event): void;
  onExplainWarning(event: Event): void;
}

/**
 * The "place" button has no handler of its own: its click bubbles up to the list, which treats it
 * as a tap on the row. The other buttons get handlers that stop the click.
 */
const addressCard = ({ address, onPrefer, onEdit, onDelete, onExplainWarning }: AddressCard) => {
  const { streetName, streetNumber, postalCode, town, taxCode, warnings } = address.attributes;
  const name = describeName(address);
  const isDefault = address.isDefault();
  return html`
    <article>
    <header class="tools">
      <button class="favourite" aria-pressed=${isDefault} @click=${onPrefer}>
        <i class="icon-star"></i> ${isDefault ? __('Indirizzo preferito') : __('Imposta come preferito')}
      </button>
      <button aria-label=${`${__('Modifica')} ${name}`} @click=${onEdit}><i class="icon-edit"></i></button>
      <button aria-label=${`${__('Elimina')} ${name}`} @click=${onDelete}><i class="icon-trash"></i></button>
    </header>
    <button class="place">
      <span><i class="icon-user"></i> ${[name, taxCode].filter(Boolean).join(', ')}</span>
      <span class="street">
        <i class="icon-house"></i>
        <span>${streetName}, ${streetNumber}<br>${postalCode}, ${town}</span>
      </span>
    </button>
    <button
      class="warning"
      aria-label=${__('Civico errato')}
      ?hidden=${!warnings?.length}
      @click=${onExplainWarning}
    >!</button>
    </article>`;
};

/**
 * Empty parts drop out before joining: with only a last name "Neri" the result is "Neri", without
 * a leading space. A billing address uses the company name alone, which may be missing; the card
 * then filters it out.
 */
function describeName(address: Address) {
  const { companyName, firstName, lastName } = address.attributes;
  return address.isBilling() ? companyName : [firstName, lastName].filter(Boolean).join(' ');
}

/** An address of the book. Triggers "selectItem" (address, done) for one to use at once. */
export class AddressesListItemView extends ListItemView<Address> {
  /**
   * With "declare" these are types only. A real field would be set up after super() and could wipe
   * what the base class has stored there.
   */
  declare options: AddressesListItemViewOptions;
  declare model: Address;

  constructor(options: AddressesListItemViewOptions) {
    super(options);
    // The handlers in onRender look these methods up on the view at each tap, so they go through
    // the debounced versions.
    this.debounce('edit');
    this.debounce('askToDelete');
    this.debounce('prefer');
    this.listenTo(pubsub, 'suggestion-component:ignore-click-list', this.ignoreWarning);
  }

  onRender() {
    // The list opens a card that is tapped anywhere else.
    const handle = (act: () => void) => (event: Event) => {
      event.stopPropagation();
      act();
    };
    const card = addressCard({
      address: this.model,
      onPrefer: handle(() => this.prefer()),
      onEdit: handle(() => this.edit()),
      onDelete: handle(() => this.askToDelete()),
      onExplainWarning: handle(() => this.explainWarning()),
    });
    this.renderTemplate(card);
    // The classes sit on the view's own element, outside the template, so each rendering has to
    // set or remove them itself.
    this.el.classList.toggle('address-default', this.model.isDefault());
    this.el.classList.toggle('address-warning', Boolean(this.model.get('warnings')?.length));
  }

  edit() {
    const { fgasTooltipText } = this.options;
    openAddressEditor(this.model, { state: this.state!, isInList: true, fgasTooltipText });
  }

  async askToDelete() {
    const { model } = this;
    const isConfirmed = await askFirst({
      title: __('Confermi di voler cancellare?'),
      message: __("Stai per cancellare l'indirizzo"),
      confirm: __('Confermo'),
    });
    // A refused confirmation ends here, with no request sent.
    if (isConfirmed) whileBusy(deleteAddress(model));
  }

  prefer() {
    const { model } = this;
    // An invalid address is neither saved as favourite nor chosen in the checkout.
    if (!model.isValid()) {
      pubsub.trigger('error', __("L'indirizzo contiene degli errori."));
      return;
    }
    whileBusy(makeDefault(model));
    // Fires at once, without waiting for the request above. No tapped row waits for an end here,
    // hence the empty "done".
    if (this.options.inCheckoutStep) this.trigger('selectItem', model, () => {});
  }

  private explainWarning() {
    showInfoBanner({
      text: `${__('Civico errato')}<br><u class="js-ignore-click-list">${__('Ignora')}</u>`,
      type: 'other',
      model: this.model,
      source: this.el,
    });
  }

  /**
   * Every card listens for this event, so each one acts only on its own address. Validation is
   * skipped, so other errors in the address cannot keep the warning from being dismissed.
   */
  private ignoreWarning(address?: Model) {
    if (address === this.model) this.model.save({ warnings: undefined }, { validate: false });
  }
}

/** The favourite takes its place in the cart as well: the server may have to choose a new one. */
async function deleteAddress(address: Address) {
  // Taken before the request, because a destroyed address may no longer belong to its list.
  const list = address.collection as object as Addresses;
  await ask(handlers => address.destroy({ wait: true, ...handlers }));
  // Only the loss of the favourite calls for a new reading, which brings the one chosen by the
  // server. After any other deletion the list still knows its favourite.
  if (address.isDefault()) {
    await ask(handlers => list.fetch({ network: 'addresses', ...handlers }));
  }
  const next = list.getDefault();
  if (next) await context.cart?.replaceAddress(address.id, next);
}

/** The star moves when the server has agreed, and the others tell then that they have lost it. */
async function makeDefault(address: Address) {
  const list = address.collection as object as Addresses;
  const answer = await askForAnswer<object>(handlers =>
    address.save({ defaultAddress: true }, { wait: true, ...handlers }),
  );
  // The change is already saved, so a failed reading is swallowed and the message still goes out.
  await ask(handlers => list.fetch(handlers)).catch(() => {});
  pubsub.trigger('notify', answer);
}

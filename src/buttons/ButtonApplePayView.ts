/*
 * Draws a button that buys a cart, or else a single product, by Apple Pay, along with a tax code
 * field and a consent box for installations. A status drives it: refresh works it out from the
 * product, the phone and the shopper, and changeStatus turns it into a mode, two classes and
 * visibility. Sign-in, sign-out, a synced user and a changed cart flag lead back to refresh
 * through render. A tap runs from onSubmit past the tap guard to onClick and pay, which checks the
 * consent, hands the purchase to the wallet screen and then refreshes the status.
 */
import { html } from 'lit-html';
import {
  __,
  context,
  device,
  FormView,
  type FormViewOptions,
  guardTaps,
  pubsub,
  TextField,
} from '#framework';
import { DoubleLabelCheckboxField, isTaxCode, isVatCode, screens } from '#shell';
import type { User } from '../features/account/models/User';
import type { Cart } from '../features/cart/models/Cart';
import type { Product } from '../features/catalogue/models/Product';
import { ApplePay } from '../features/checkout/models/ApplePay';
import { checkPhone } from '../features/checkout/models/checkPhone';
import { installationCommitment } from '../features/checkout/models/installationCommitment';
import type { WalletPayment } from '../features/checkout/models/walletPurchase';
import './walletAction.css';
import './ButtonApplePayView.css';

/**
 * Only "hide" has no entry in modes, and that gap is what hides the button.
 */
type Status = 'pay' | 'profile' | 'register' | 'hide';
type Mode = 'complete' | 'incomplete' | 'guest';

export interface ButtonApplePayViewOptions extends FormViewOptions<Product> {
  /** What is bought: a cart, or else one piece of the product. */
  cart?: Cart;
  /** That of the product. */
  categoryId?: string;
  status?: Status;
  /** False leaves the status to the owner. */
  checkStatusAutomatically?: boolean;
}

type TaxFields = NonNullable<WalletPayment['extraFields']>;

/** The style sheet shows each field to those who need it. */
interface WalletForm {
  taxCode: HTMLElement;
  installationConsent: HTMLElement;
}

const walletForm = ({ taxCode, installationConsent }: WalletForm) => html`
  ${taxCode} ${installationConsent}
  <button class="wallet-action" aria-label=${__('Acquista con Apple Pay')}>
    ${__('Acquista con')}
  </button>`;

/** Fixed air conditioners. */
const installedCategory = 'C7303';

/** In pixels: the button below the field stays in sight. */
const SCROLL_PAN = 120;

/**
 * Buys at once by the phone's wallet. Whoever has no complete profile types a fiscal code first.
 * Triggers "focus" and "blur" with that field.
 */
export class ButtonApplePayView extends FormView<Product> {
  /**
   * The table of modes takes its keys and values from these fields while the module loads, so it
   * has to stay below the class.
   */
  static readonly STATUS_PAY = 'pay';
  static readonly STATUS_PROFILE = 'profile';
  static readonly STATUS_REGISTER_USER = 'register';
  static readonly STATUS_HIDDEN = 'hide';

  static readonly APPLE_PAY_MODE_COMPLETE_USER = 'complete';
  static readonly APPLE_PAY_MODE_INCOMPLETE_USER = 'incomplete';
  static readonly APPLE_PAY_MODE_GUEST_USER = 'guest';

  /**
   * With "declare" no field is created here, so the options set by the base constructor survive
   * for the initializers below.
   */
  declare options: ButtonApplePayViewOptions;

  status!: Status;
  readonly cart = this.options.cart;
  private taxCodeField = new TextField({
    field: 'taxCode',
    type: 'code',
    label: __('Per usare Apple Pay prima inserisci C.F. o P.IVA'),
    placeholder: __('es. DGTVFXXXXX5E324V'),
    invalid: true,
    accessoryBar: false,
    autocorrect: false,
    spellcheck: false,
    autocomplete: 'off',
    autocapitalize: 'off',
  });
  private consentField = new DoubleLabelCheckboxField({
    field: 'acceptFGAS',
    label: `${__(installationCommitment)} *`,
    invalid: true,
  });
  private tapOnce = guardTaps(() => this.onClick());

  constructor(options: ButtonApplePayViewOptions) {
    // The caller's options come last, so a scrollPan of their own wins over the 120 pixels.
    super({ scrollPan: SCROLL_PAN, ...options });
    const status = ButtonApplePayView.STATUS_HIDDEN;
    this.setDefaultOptions({ status, checkStatusAutomatically: true });
    this.addSubView('taxCodeTextField', this.taxCodeField);
    this.addSubView('acceptFGAS', this.consentField);
    for (const name of ['focus', 'blur']) {
      this.listenTo(this.taxCodeField, name, field => this.trigger(name, field));
    }
    // Sets the classes and visibility before the first render. Without automatic checks this
    // status holds until the owner calls changeStatus.
    this.changeStatus(this.options.status!);

    this.listenTo(pubsub, 'user:fetch', this.onLogin); // also at the start
    this.listenTo(pubsub, 'logout', this.onLogout);
    this.followUser();
    this.listenTo(pubsub, 'cart:open', this.followCart);
    // There may be no cart yet. This call then does nothing, and "cart:open" makes up for it.
    this.followCart();
  }

  addClass() {
    return 'button-apple-pay';
  }

  onRender(rendered: boolean) {
    // The markup is drawn once. Later renders only bring the classes and the status up to date.
    if (!rendered) {
      const { taxCodeField, consentField } = this;
      const form = walletForm({ taxCode: taxCodeField.el, installationConsent: consentField.el });
      this.renderTemplate(form);
    }
    this.el.classList.toggle('fgas-product', this.checkForFGas());
    this.refresh();
  }

  /** Shows the button only where the wallet can buy something. */
  async refresh() {
    const { model, options } = this;
    if (!options.checkStatusAutomatically) return;
    // Without a product the button stands for a cart, which counts as for sale. A product sold
    // only in combination does not.
    const isForSale = !model || (model.isForSale() && !model.purchaseInCombination());
    if (!device.isIos() || !isForSale) return this.changeStatus(ButtonApplePayView.STATUS_HIDDEN);
    // What the start has found out holds until the phone answers: nothing moves then.
    if (context.cache.get('APPLE_PAY_ENABLED')) this.changeStatus(findStatus());
    const { code } = await checkPhone();
    // The status is worked out again, as the shopper may have signed in or out during the wait. A
    // code that is neither this one nor in the list of unable ones leaves the button as it is.
    if (code === ApplePay.APPLE_PAY_PAYMENTS_AVAILABLE) this.changeStatus(findStatus());
    else if (unable.includes(code)) this.changeStatus(ButtonApplePayView.STATUS_HIDDEN);
  }

  changeStatus(status: Status) {
    this.status = status;
    // For example, "register" gives the mode "guest" and sets both classes, "pay" gives "complete"
    // and sets only the first, and "hide" gives no mode and clears both.
    const mode = modes[status];
    this.el.classList.toggle('pay', mode !== undefined);
    this.el.classList.toggle('tax-code', isIncomplete(mode));
    if (mode) this.show();
    else this.hide();
  }

  show() {
    this.el.style.display = '';
  }

  hide() {
    this.el.style.display = 'none';
  }

  blur() {
    this.taxCodeField.blur();
  }

  onSubmit() {
    this.tapOnce();
  }

  onClick() {
    this.blur();
    const mode = modes[this.status];
    if (mode && !device.isBrowser()) this.pay(mode);
  }

  async pay(mode: Mode) {
    const containsFGASProduct = this.checkForFGas();
    const acceptFGAS = containsFGASProduct && this.consentField.getValue() === 'true';
    // Past this check both flags are equal: true and true with a ticked box, false and false where
    // no installation is needed.
    if (containsFGASProduct && !acceptFGAS) {
      const message = __("È necessario accettare le condizioni per l'installazione");
      this.invalidateField('acceptFGAS', message);
      pubsub.trigger('error', new Error(message));
      return;
    }
    await screens.payWithWallet?.({
      cart: this.cart,
      product: this.model,
      isComplete: !isIncomplete(mode),
      containsFGASProduct,
      acceptFGAS,
      // Handed over as a function, so the code is read when the payment asks for it and not at the
      // tap. A wrong code makes it throw.
      readTaxFields: () => (isIncomplete(mode) ? this.readTaxFields() : {}),
    });
    this.refresh();
  }

  /** Calls back with what is wrong, or with the fields that the code fills. */
  validateTaxCodeOrVat(
    code: string,
    callback: (message: string | null, fields?: TaxFields) => void,
  ) {
    // Matters only once findProblem has let the code pass: 16 characters are then a person's tax
    // code, and anything else is a VAT code of 11, which fills both fields.
    const isPerson = code.length === 16;
    const problem = findProblem(code);
    if (problem) callback(__(problem));
    else callback(null, isPerson ? { taxCode: code } : { vatCode: code, taxCode: code });
  }

  /** Whether something that is bought, or lies in the cart, needs a certified installation. */
  checkForFGas() {
    const isInCart = context.cart?.get('containsFGASProduct');
    return Boolean(isInCart) || this.options.categoryId === installedCategory;
  }

  onLogin() {
    // The user who has just signed in needs listeners of their own, since those set up in the
    // constructor belong to whoever was there then.
    this.followUser();
    this.render();
  }

  onLogout(user?: User) {
    if (user) this.stopListening(user).stopListening(user.billingAddress);
    this.render();
  }

  private followUser() {
    const { user } = context;
    if (!user) return;
    this.listenTo(user, 'sync', this.render);
    this.listenTo(user.billingAddress, 'sync', this.render); // it comes later
  }

  private followCart() {
    if (context.cart) this.listenTo(context.cart, 'change:containsFGASProduct', this.render);
  }

  private readTaxFields() {
    let extraFields: TaxFields = {};
    // The callback runs before validateTaxCodeOrVat returns, so extraFields is filled in time, and
    // the error thrown inside reaches the caller of readTaxFields.
    this.validateTaxCodeOrVat(this.taxCodeField.getValue(), (message, fields) => {
      if (message) {
        this.invalidateField('taxCode', message);
        throw new Error(message);
      }
      extraFields = fields!;
    });
    return extraFields;
  }
}

const unable = [
  ApplePay.APPLE_PAY_PAYMENTS_NOT_SUPPORTED,
  ApplePay.APPLE_PAY_PAYMENTS_UNSUPPORTED_CARDS,
] as string[];

/** How a tap pays. */
const modes: Partial<Record<Status, Mode>> = {
  [ButtonApplePayView.STATUS_PAY]: ButtonApplePayView.APPLE_PAY_MODE_COMPLETE_USER,
  [ButtonApplePayView.STATUS_PROFILE]: ButtonApplePayView.APPLE_PAY_MODE_INCOMPLETE_USER,
  [ButtonApplePayView.STATUS_REGISTER_USER]: ButtonApplePayView.APPLE_PAY_MODE_GUEST_USER,
};

/** The shop needs a fiscal code. */
function isIncomplete(mode?: Mode) {
  // A hidden button has no mode and counts as not incomplete, so it never gets the "tax-code"
  // class. Guests do count as incomplete.
  return mode !== undefined && mode !== ButtonApplePayView.APPLE_PAY_MODE_COMPLETE_USER;
}

function findStatus(): Status {
  if (!context.auth.isLoggedIn()) return ButtonApplePayView.STATUS_REGISTER_USER;
  // Somebody signed in whose user is not loaded yet also gets the "profile" status.
  return context.user?.billingAddress.isValid()
    ? ButtonApplePayView.STATUS_PAY
    : ButtonApplePayView.STATUS_PROFILE;
}

/**
 * Gives false for a valid code, or else the untranslated message. With 13 characters neither check
 * of the content runs, and the message about the length comes back.
 */
function findProblem(code: string) {
  if (!code) return 'Prima di pagare con Apple Pay inserisci codice fiscale o partita IVA';
  if (code.length === 16) return !isTaxCode(code) && 'Il codice fiscale non è valido';
  if (code.length === 11) return !isVatCode(code) && 'La partita IVA non è valida';
  return 'Il codice fiscale deve avere 16 caratteri, la partita IVA 11';
}

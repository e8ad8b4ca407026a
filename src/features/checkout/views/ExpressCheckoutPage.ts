import {
  __,
  ask,
  context,
  type FormValues,
  PageView,
  type PageViewOptions,
  pubsub,
} from '#framework';
import { createPageBar, whileBusy } from '#shell';
import type { Signup } from '../../account/models/Signup';
import { signIn } from '../../account/models/signIn';
import { readPart } from '../../profile/models/fieldNames';
import { checkAnswers, createAddress, type ExpressAnswers } from '../models/expressAnswers';
import type { PlaceOrder } from '../models/PlaceOrder';
import { FormExpressCheckout } from './FormExpressCheckout';

interface ExpressCheckoutPageOptions extends PageViewOptions<PlaceOrder> {
  model: PlaceOrder;
  layout?: string;
}

/** Confirms what PayPal has approved. Triggers "complete" once the order can be paid, or "close". */
export class ExpressCheckoutPage extends PageView<PlaceOrder> {
  declare model: PlaceOrder;

  protected barColor = 'C0';
  private form: FormExpressCheckout;
  /** The address of an account whose first sign-in has failed: nobody makes it a second time. */
  private registeredEmail?: string;

  constructor(options: ExpressCheckoutPageOptions) {
    super(options);
    const { layout, model } = options;
    const { state } = this;
    const shippingAddress = createAddress('shipping', model.get('shippingAddress') ?? {});
    shippingAddress.set('countryIso', model.get('shippingAddress')?.countryIso ?? '');
    this.form = new FormExpressCheckout({ state, model, shippingAddress });
    const title = this.form.canBuy ? __('Conferma i tuoi dati') : __('Ordine annullato');
    this.addSubView('navigationBar', createPageBar(this, { layout, center: title }));
    this.addSubView('form', this.form);
    this.listenTo(this.form, 'submit', this.onSubmit);
    this.listenTo(this.form, 'close', () => this.trigger('close'));
  }

  addClass() {
    return 'express-checkout-page overflow-scroll';
  }

  onRender(rendered: boolean) {
    if (!rendered) this.el.append(this.form.render().el);
  }

  onSubmit(values: FormValues) {
    this.closeKeyboard();
    pubsub.trigger('notify:over'); // it told how the last attempt has ended
    const { errors, answers } = checkAnswers(this.model, values);
    if (errors.length > 0) {
      this.model.validationError = errors;
      return this.form.onInvalid(this.model);
    }
    const complete = (email = answers.shippingAddress.email) => {
      this.takeOver(values, { ...answers, shippingAddress: { ...answers.shippingAddress, email } });
      this.trigger('complete');
    };
    // The payment begins before the sign-in has ended: the app stays covered.
    if (this.form.isGuest) whileBusy(this.signIn(values, answers.signup).then(complete));
    else complete();
  }

  /**
   * Lets a guest in, with a new account if need be, and gives the e-mail address. The order has taken
   * the guest's own cart with it: then there is nothing to take along.
   */
  private async signIn(values: FormValues, signup?: Signup) {
    const { cart, configuration } = context;
    configuration.set('removeOldAnonymousCartFlag', this.model.parent === cart);
    try {
      return await this.letIn(values, signup);
    } catch (error) {
      configuration.set('removeOldAnonymousCartFlag', false);
      throw error;
    }
  }

  private async letIn(values: FormValues, signup?: Signup) {
    const { email, password } = readPart(
      values,
      signup ? 'signUp' : 'signIn',
    ) as unknown as Credentials;
    if (signup && this.registeredEmail !== email) {
      await ask(handlers => signup.save(null, { network: 'user:new', ...handlers }));
      this.registeredEmail = email;
    }
    await signIn({ username: email, password }, { silent: true }); // the purchase tells it at its end
    pubsub.trigger('logoContainer:hide');
    return email;
  }

  private takeOver(values: FormValues, answers: ExpressAnswers) {
    const { shippingAddress, billingAddress } = answers;
    this.model.set({
      shippingAddress,
      flagPrivacy: true,
      flagBilling: Boolean(billingAddress),
      flagRegistration: false,
      condition: true,
    });
    if (billingAddress) this.model.set({ billingAddress });
    else this.model.unset('billingAddress');
    if (this.model.get('containsFGASProduct')) {
      this.model.set({ acceptFGAS: true, flagFGas: Boolean(values.acceptFGAS) });
    }
  }
}

interface Credentials {
  email: string;
  password: string;
}

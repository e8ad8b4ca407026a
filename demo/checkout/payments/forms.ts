import type { html } from 'hono/html';
import config from '../../../config/config.json' with { type: 'json' };
import { cardForm } from './cardForm.ts';
import { instalmentsForm } from './instalmentsForm.ts';
import type { Payment } from './payments.ts';
import { paypalForm } from './paypalForm.ts';

export type Markup = ReturnType<typeof html>;

/** As the shopper has filled them in. */
export type Fields = Record<string, string | undefined>;

/** What the provider's page asks for, by the way to pay. */
export interface PaymentForm {
  title: string;
  color: string;
  show(payment: Payment, fields: Fields): Markup;
  /** Changes the payment as the answer tells, or says what is wrong with the fields. */
  submit(payment: Payment, fields: Fields): Partial<Payment> | string;
}

const codes = config.PAYMENT_METHODS;

export const forms: Record<string, PaymentForm> = {
  [codes.INGENICO_CARD]: cardForm,
  [codes.INGENICO_PAYPAL]: paypalForm,
  [codes.INGENICO_PAYPAL_EXPRESS]: paypalForm,
  [codes.INGENICO_KLARNA]: instalmentsForm,
};

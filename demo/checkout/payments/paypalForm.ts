import { html } from 'hono/html';
import type { PaymentForm } from './forms.ts';

const accounts = [
  { email: 'giulia@example.com', name: 'Giulia Ferretti', hint: 'paga con il saldo' },
  { email: 'dario@example.com', name: 'Dario Longo', hint: 'il conto è bloccato' },
];

export const paypalForm: PaymentForm = {
  title: 'PayPal',
  color: '#003087',
  show: () => html`
    <p>Con quale conto vuoi pagare?</p>
    ${accounts.map(
      ({ email, name, hint }, index) => html`
        <label class="choice">
          <input type="radio" name="email" value="${email}" ${index === 0 ? 'checked' : ''}>
          <span>${name}<small>${email}, ${hint}</small></span>
        </label>`,
    )}`,
  submit: (_payment, { email }) => ({
    state: email === accounts[0]!.email ? 'approved' : 'refused',
  }),
};

/*
 * Answers what the app asks before checkout: yes-or-no questions as 1 or 0, and the shopper's
 * details with both addresses for the form. The handlers change nothing. They take cart and
 * shopper from context.var, and index.ts mounts them after requireCart, which has to stay in
 * front.
 */
import { Hono } from 'hono';
import { accounts } from '../account/accounts.ts';
import { getCartAddress } from '../cart/addresses.ts';
import { inStore } from '../cart/deliveryModes.ts';
import { getPayable, getSums } from '../cart/sums.ts';
import { balances, getSpendablePoints } from '../loyalty/points.ts';

/** What the app asks before it opens the checkout. */
export const checks = new Hono()
  .get('/preparecheckoutcart', context => context.json({ response: 1 }))
  .get('/hasvalidcheckoutdata', context => {
    const { cart, shopper } = context.var;
    const canBeCalled = Boolean(accounts.get(shopper)!.profile.phone);
    // Pickup in a store needs no street, so the shipping address is looked up for the other
    // delivery modes alone.
    const canArrive =
      cart.deliveryMode === inStore ||
      Boolean(getCartAddress(shopper, cart, 'shipping').streetName);
    return context.json({ response: Number(canBeCalled && canArrive) });
  })
  .get('/address', context => {
    const { cart, shopper } = context.var;
    const shippingAddress = getCartAddress(shopper, cart, 'shipping');
    const billingAddress = getCartAddress(shopper, cart, 'billing');
    const { firstName, lastName, phone } = accounts.get(shopper)!.profile;
    const person = { firstName, lastName, phone, email: shopper };
    return context.json({ checkoutForm: { ...person, shippingAddress, billingAddress } });
  })
  .get('/mayspendloyaltypoints', context => {
    const { cart, shopper } = context.var;
    // The sum to pay goes in beside the balance. The app gets the result as a string, and with 0
    // spendable the response is 0.
    const spendable = getSpendablePoints(balances.get(shopper), getPayable(getSums(cart)));
    return context.json({ response: Number(spendable > 0), value: String(spendable) });
  });

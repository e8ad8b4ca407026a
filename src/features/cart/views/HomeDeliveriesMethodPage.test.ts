/*
 * Mounts the delivery page in a real browser and checks its prices and its reaction to taps. The
 * open helper parses server-like modes into a collection whose parent is a minimal cart, then
 * pushes the page on a fresh view stack. It replaces the content of the body, so later queries see
 * only the latest page.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { context, State, ViewStack } from '#framework';
import { loadConfiguration } from '#shell';
import type { Cart } from '../models/Cart';
import { CartDeliveryMethods } from '../models/CartDeliveryMethods';
import type { ServerCart } from '../models/ServerCart';
import { HomeDeliveriesMethodPage } from './HomeDeliveriesMethodPage';

loadConfiguration();

/**
 * The record is spread last, so a test can override any default, such as the group or the
 * validity.
 */
const mode = (code: string, value: number, record: object = {}) => ({
  code,
  title: code,
  description: '',
  longDescription: `Tutto su ${code}`,
  group: 'HOME',
  price: { currencyIso: 'EUR', value },
  isValid: true,
  ...record,
});

function open(deliveryProductCost: number) {
  const attributes = { deliveryProductCost: { value: deliveryProductCost } };
  const cart = {
    attributes: { totalPrice: { value: 50 } },
    entries: [],
    get: (name: keyof typeof attributes) => attributes[name],
    getDeliveryMode: () => ({ code: 'Selected' }),
  };
  const collection = new CartDeliveryMethods([], { parent: cart as unknown as ServerCart });
  // ConsegnaPiano and the STORE mode are there to be left out: six modes go in, four prices come
  // out.
  const deliveryModes = [
    mode('ConsegnaBase', 0),
    mode('Espressa', 5),
    mode('ConsegnaPiano', 20),
    mode('RitiroInNegozio', 0, { group: 'STORE' }),
    mode('Selected', 7),
    mode('Heavy', 8, {
      isValid: false,
      message: 'Troppo <b>pesante</b><img src onerror="alert()">',
    }),
  ];
  collection.set({ deliveryModes } as never, { parse: true });
  const viewstack = new ViewStack({ className: 'viewstack' });
  const view = new HomeDeliveriesMethodPage({
    state: new State({ viewstack }),
    collection,
    cart: cart as unknown as Cart,
    animated: false,
  });
  document.body.replaceChildren(viewstack.el);
  viewstack.pushView(view);
  return view;
}

const prices = () => [...document.querySelectorAll('.price')].map(price => price.textContent);

// With a standard cost of 9.9, Espressa at 5 reads "€ 9,90 + € 5,00" after its label; with 0 the
// prefix goes and "€ 5,00" stands alone.
test('other deliveries to the home cost so much more than the standard one', async () => {
  open(9.9);
  const express = (price: string) => `Consegna espressa € 9,90 + ${price}`;
  const expected = ['€ 9,90', express('€ 5,00'), express('€ 7,00'), express('€ 8,00')];
  await vi.waitFor(() => expect(prices()).toEqual(expected));
  open(0);
  await vi.waitFor(() => expect(prices()).toEqual(['€ 0,00', '€ 5,00', '€ 7,00', '€ 8,00']));
});

test('a tap chooses what can be had and is another choice; the details only open', async () => {
  // Starts as true, so that the false expected at the end can only come from the choice.
  context.servicesOverallChecked = true;
  const onSelected = vi.fn<(chosen: unknown) => void>();
  const view = open(0);
  view.on('homeDeliverySelected', onSelected);
  // Counts from 0, so 1 is the second row, Espressa.
  await page.getByRole('button', { name: 'Dettagli' }).nth(1).click();
  await expect.element(page.getByText('Tutto su Espressa')).toBeVisible();
  await page.getByRole('button', { name: 'Selected' }).click();
  await expect.element(page.getByRole('button', { name: 'Heavy' })).toBeDisabled();
  await expect.element(page.getByText('Troppo pesante')).toBeVisible();
  // The image in the message of Heavy must not become an element.
  expect(view.el.querySelector('img')).toBeNull();
  expect(onSelected).not.toHaveBeenCalled();

  await page.getByRole('button', { name: 'Espressa' }).click();
  expect(onSelected).toHaveBeenCalledExactlyOnceWith(view.collection.get('Espressa'));
  expect(context.servicesOverallChecked).toBe(false);
});

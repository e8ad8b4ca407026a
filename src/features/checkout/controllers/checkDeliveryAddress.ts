import { ask, context, device } from '#framework';
import { openPage } from '#shell';
import { AddressesPage, EgonAddressesSuggestionsPage } from '../../profile';
import { Address } from '../../profile/models/Address';
import { isSanMarino } from '../../profile/models/EgonAddresses';
import { normalizeAddress } from '../../profile/models/normalizeAddress';
import { isSameAddress } from '../models/describeCart';
import type { CheckoutScreen } from './completeCheckout';

type Verdict = Awaited<ReturnType<typeof normalizeAddress>>;

/**
 * Lets the address service correct where an order goes. Answers whether the order can go on;
 * otherwise the shopper has a page before them, on which they correct the address or insist.
 */
export async function checkDeliveryAddress(page: CheckoutScreen) {
  if (page.model.isDeliveryModePickUpStoreSync()) return true;
  const address = page.order.shippingAddress!;
  const entry = await findInAddressBook(address);
  page.currentAddressToNormalize = findOrigin(address);
  const isKnown = isNormalized(address) && (!entry || isNormalized(entry));
  // Whoever was signed out meanwhile has none.
  if (isKnown || address.isEmpty()) return true;

  const verdict = await askService(address);
  address.set(verdict.changes);
  if (verdict.next !== 'use') return askShopper(page, verdict);
  entry?.save(verdict.changes, { validate: false });
  return true;
}

/** The shopper has picked one of the suggestions: so far only the app knows. */
export async function takeSuggestion(page: CheckoutScreen) {
  const address = page.order.shippingAddress!;
  const verdict = await askService(address);
  address.set({ ...verdict.changes, countryIso: 'it' });
  if (verdict.next !== 'use') return askShopper(page, verdict);
  await ask(handlers => address.save(null, { ...handlers, validate: false }));
  page.currentAddressToNormalize =
    (await findInAddressBook(address)) ?? page.currentAddressToNormalize;
  await updateAddressBook(page);
  return true;
}

/** The shopper stands by what they have typed. */
export async function keepAddress(page: CheckoutScreen) {
  page.order.shippingAddress!.set({ countryIso: 'it' });
  await updateAddressBook(page);
  return true;
}

export async function askService(address: Address): Promise<Verdict> {
  const { changes, ...verdict } = await normalizeAddress(address.attributes);
  const { town } = changes;
  const country = isSanMarino(town)
    ? ({ isSanMarino: 'true', district: 'SM' } as const)
    : ({ isSanMarino: 'false' } as const);
  return { ...verdict, changes: town ? { ...changes, ...country } : changes };
}

function askShopper(page: CheckoutScreen, { next, suggestions }: Verdict) {
  if (next === 'choose') showEgonSuggestions(page, suggestions);
  else editAddress(page);
  return false;
}

function showEgonSuggestions(
  { order, state }: CheckoutScreen,
  suggestions: Verdict['suggestions'],
) {
  openPage(
    place =>
      new EgonAddressesSuggestionsPage({
        ...place,
        model: order.shippingAddress!,
        suggestions,
        customTrigger: 'checkout-page',
        swipeBack: !device.isTablet(),
      }),
    { state },
  );
}

/** The service refuses the address as it is. When it is corrected, "Continua" goes on. */
function editAddress({ order, state, currentAddressToNormalize }: CheckoutScreen) {
  openPage(
    place =>
      new AddressesPage({
        ...place,
        type: AddressesPage.TYPE_SHIPPING,
        templateType: AddressesPage.TEMPLATE_STANDARD,
        collection: context.user!.shippingAddresses,
        openCurrentAddress: true,
        currentAddress: order.shippingAddress,
        associatedAddressToOrder: currentAddressToNormalize,
        swipeBack: !device.isTablet(),
      }),
    { state },
  );
}

/** Without an answer the book at hand must do. */
async function findInAddressBook(address: Address) {
  await readAddressBook().catch(() => {});
  return findEntry(address);
}

export function readAddressBook() {
  const network = 'user:shipping';
  return ask(handlers => context.user!.shippingAddresses.fetch({ network, ...handlers }));
}

/** The shopper's own record of the place: the one that the address was taken from, if there are more. */
function findEntry(address: Address) {
  const alike = context.user!.shippingAddresses.filter(entry => isSameAddress(entry, address));
  return alike.find(({ id }) => id === address.id) ?? alike[0];
}

/** The same, or else the one that has another place until it is decided about a correction. */
export function findOrigin(address: Address) {
  return findEntry(address) ?? context.user!.shippingAddresses.get(address.id);
}

/** The shopper's own record of the place becomes what the order has. The order goes on without it. */
async function updateAddressBook({ order, currentAddressToNormalize }: CheckoutScreen) {
  const entry = currentAddressToNormalize ?? new Address({}, { type: 'shipping' });
  const place = { ...order.shippingAddress!.getPlace(), shippingAddress: true };
  await ask(handlers => entry.save(place, { ...handlers, validate: false })).catch(() => {});
}

function isNormalized(address: Address) {
  return address.get('normalizeStatus') === 'NORMALIZED';
}

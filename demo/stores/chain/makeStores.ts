import type { StoreFeature, StoreRecord } from '../../../src/stores/models/Store';
import { createRandom, type Random } from '../../catalogue/assortment/random.ts';
import { type Town, towns } from './towns.ts';

const storeCount = 525;

/** How many of all stores offer each service. */
const featureShares: Record<StoreFeature, number> = {
  StorePayment: 0.95,
  WebPayment: 0.9,
  Booking: 0.2,
  ClickAndDrive: 0.35,
  BookingClickAndCollect: 0.8,
  ZelvaroClub: 0.85,
};

const streets = [
  'Roma',
  'Garibaldi',
  'Mazzini',
  'Verdi',
  'Dante',
  'Cavour',
  'Marconi',
  'Manzoni',
  'Torino',
  'Milano',
  'Trieste',
  'Europa',
];

/** All stores of the retailer, by name: the same ones at every start. */
export function makeStores() {
  return chooseTowns()
    .map(makeStore)
    .sort((one, other) => one.nameForWeb.localeCompare(other.nameForWeb, 'it'));
}

/** Large towns have several stores, each of which needs more people than the one before. */
function chooseTowns() {
  return towns
    .flatMap(town =>
      Array.from({ length: 12 }, (_store, place) => ({
        town,
        place,
        people: town.population / (place + 1) ** 2,
      })),
    )
    .sort((one, other) => other.people - one.people)
    .slice(0, storeCount);
}

function makeStore({ town, place }: { town: Town; place: number }, index: number): StoreRecord {
  const random = createRandom(`${town.name} ${place}`);
  const street = `Via ${streets[place % streets.length]}`;
  const nameForWeb = place === 0 ? town.name : `${town.name} - ${street}`;
  const features = chooseFeatures(random);
  return {
    code: chooseCode(index, random),
    name: `Zelvaro ${nameForWeb}`,
    nameForWeb,
    geoPoint: { latitude: round(town.latitude), longitude: round(town.longitude) },
    address: {
      line1: street,
      line2: String(1 + Math.floor(random.draw() * 120)),
      postalCode: random.pick(town.postalCodes),
      town: town.name,
      district: town.provinceName,
      phone: random.chance(0.95) ? makePhone(index) : undefined,
      fax: random.chance(0.1) ? makePhone(index + storeCount) : undefined,
    },
    features,
    subscribeZelvaroClub: features?.some(({ key }) => key === 'ZelvaroClub') ?? false,
  };
}

/** Stores that run under a partner's own name have longer codes. */
function chooseCode(index: number, random: Random) {
  const number = 101 + index;
  return random.chance(0.06) ? `PARTNER${number}` : String(number);
}

/** A few stores have told nothing of what they offer. */
function chooseFeatures(random: Random) {
  if (random.chance(0.02)) return undefined;
  return Object.entries(featureShares)
    .filter(([, share]) => random.chance(share))
    .map(([key]) => ({ key: key as StoreFeature }));
}

/** No place in Italy has this area code: whoever taps the number reaches nobody. */
function makePhone(number: number) {
  return `0420 55${1000 + number}`;
}

/** To a metre. */
function round(degrees: number) {
  return Number(degrees.toFixed(5));
}

import type { StoreFeature, StoreRecord } from '../../../src/features/stores/models/Store';
import { createRandom, type Random } from '../../catalogue/assortment/random.ts';
import { type Point, unproject } from '../map/projection.ts';
import { findAddress } from '../map/streets.ts';
import { type LargeTown, towns } from './towns.ts';

const storeCount = 525;

interface Site {
  town: LargeTown;
  street: string;
  point: Point;
  /** Stores of the same town are told apart by their streets, but not the first. */
  isFirst: boolean;
}

/** How many of all stores offer each service. */
const featureShares: Record<StoreFeature, number> = {
  StorePayment: 0.95,
  WebPayment: 0.9,
  Booking: 0.2,
  ClickAndDrive: 0.35,
  BookingClickAndCollect: 0.8,
  ZelvaroClub: 0.85,
};

/** All stores of the retailer, by name: the same ones at every start. */
export function makeStores() {
  return chooseSites()
    .map(makeStore)
    .sort((one, other) => one.nameForWeb.localeCompare(other.nameForWeb, 'it'));
}

/** Large towns have several stores, each of which needs more people than the one before. */
function chooseSites(): Site[] {
  return towns
    .flatMap(town =>
      findAddresses(town).map((address, place) => ({
        ...address,
        town,
        isFirst: place === 0,
        people: town.population / (place + 1) ** 2,
      })),
    )
    .sort((one, other) => other.people - one.people)
    .slice(0, storeCount);
}

/** One in each quarter, and all in different streets. */
function findAddresses({ quarters }: LargeTown) {
  const addresses = quarters.map(findAddress);
  return addresses.filter(
    ({ street }, place) => addresses.findIndex(other => other.street === street) === place,
  );
}

function makeStore(site: Site, index: number): StoreRecord {
  const { town, street, point, isFirst } = site;
  const random = createRandom(`${town.name} ${street}`);
  const nameForWeb = isFirst ? town.name : `${town.name} - ${street}`;
  const { latitude, longitude } = unproject(point);
  const features = chooseFeatures(random);
  return {
    code: chooseCode(index, random),
    name: `Zelvaro ${nameForWeb}`,
    nameForWeb,
    geoPoint: { latitude: round(latitude), longitude: round(longitude) },
    address: {
      ...makeAddress(site, random),
      phone: random.chance(0.95) ? makePhone(index) : undefined,
      fax: random.chance(0.1) ? makePhone(index + storeCount) : undefined,
    },
    features,
    subscribeZelvaroClub: features?.some(({ key }) => key === 'ZelvaroClub') ?? false,
  };
}

function makeAddress({ town, street }: Site, random: Random) {
  const number = 1 + Math.floor(random.draw() * 120);
  const postalCode = random.pick(town.postalCodes);
  const { name, provinceName, province } = town;
  return {
    line1: street,
    line2: String(number),
    postalCode,
    town: name,
    district: provinceName,
    formattedAddress: `${street} ${number}, ${postalCode} ${name} (${province})`,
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

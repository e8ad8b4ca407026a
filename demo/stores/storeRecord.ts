import { addYears, isBefore, startOfToday } from 'date-fns';
import type { StoreRecord } from '../../src/features/stores/models/Store';
import { promotions } from '../catalogue/assortment/promotions.ts';
import { createRandom, type Random } from '../catalogue/assortment/random.ts';
import { listIdeas } from '../home/parts.ts';
import { hasFeature } from './chain/stores.ts';
import { listViews } from './storePictures.ts';

/** A store as the lists tell it that say whether something can be collected there. */
export function createPickupRecord(store: StoreRecord, flagExpert: boolean): StoreRecord {
  const { line1, line2 } = store.address!;
  return {
    ...store,
    address: { ...store.address, streetName: line1, streetNumber: line2 },
    flagExpert,
  };
}

/** A store as the list of all stores tells it. */
export function createListRecord(store: StoreRecord): StoreRecord {
  return { ...store, ...describeHours(createRandom(store.code)) };
}

/** All that is known of a store: the same at every start. */
export function createStoreRecord(store: StoreRecord): StoreRecord {
  const random = createRandom(store.code);
  return {
    ...store,
    ...describeHours(random),
    ...describeContacts(store, random),
    ...describeBanners(store, random),
    ...describeCarousels(store),
    images: listViews(store).map((view, galleryIndex) => ({
      url: `/online/_ui/stores/${store.code}/${view}.png`,
      format: 'storeDetail',
      galleryIndex,
    })),
  };
}

function describeHours(random: Random) {
  const morning = random.pick(['9:00', '9:00', '9:30']);
  const evening = random.pick(['19:30', '20:00', '20:00', '21:00']);
  const hasBreak = random.chance(0.3);
  const weekdays = hasBreak ? `${morning} - 13:00, 15:30 - ${evening}` : `${morning} - ${evening}`;
  const sunday = random.pick(['10:00 - 20:00', '10:00 - 13:00, 15:30 - 19:30', 'chiuso']);
  return {
    openingTimes: `Lunedì - venerdì: ${weekdays}<hr/>Sabato: ${morning} - ${evening}<br/><br/>Domenica: ${sunday}`,
    openingTimesVisible: random.chance(0.97),
    specialOpenings: `<b>${findNext(workedHolidays)}</b>: 10:00 - 19:00`,
    specialOpeningsVisible: random.chance(0.4),
    specialClosing: `<b>${findNext(restedHolidays)}</b>`,
    specialClosingVisible: random.chance(0.6),
  };
}

/** What the store is known for. */
function describeCarousels({ code }: StoreRecord) {
  const random = createRandom(`carousels ${code}`);
  if (random.chance(0.4)) return {};
  const codes = random.pick([
    ['C81', 'C2', 'C42', 'C1'],
    ['C61', 'C8A', 'C73', 'C8B'],
    ['C3', 'C51', 'C74', 'C8P'],
  ]);
  const carousel = { uid: `reparti-${code}`, nvtBanners: listIdeas(codes) };
  return { nvtBannerCarouselComponents: { nvtBannerCarouselComponents: [carousel] } };
}

/** Month and day. On some holidays shops are open, on others never. */
const workedHolidays = ['01-06', '04-25', '06-02', '08-15', '11-01', '12-08'];
const restedHolidays = ['01-01', '05-01', '12-25', '12-26'];

const dayFormat = new Intl.DateTimeFormat('it', { weekday: 'long', day: 'numeric', month: 'long' });

/** The first of these days that is still to come, such as "martedì 8 dicembre". */
function findNext(holidays: string[]) {
  const today = startOfToday();
  const [next] = holidays
    .map(holiday => new Date(`${today.getFullYear()}-${holiday}T00:00`))
    .map(date => (isBefore(date, today) ? addYears(date, 1) : date))
    .sort((one, other) => one.getTime() - other.getTime());
  return dayFormat.format(next);
}

/** Few stores can be reached in all ways. */
function describeContacts({ address, code }: StoreRecord, random: Random) {
  const getPage = (network: string) => `{origin}/services/social/${network}/${code}`;
  const phone = address?.phone?.replace(/\D/g, '');
  return {
    whatsappContact: phone && random.chance(0.6) ? `0039${phone}` : undefined,
    facebookContact: random.chance(0.7) ? getPage('Facebook') : undefined,
    instagramContact: random.chance(0.4) ? getPage('Instagram') : undefined,
    twitterContact: random.chance(0.1) ? getPage('Twitter') : undefined,
  };
}

/** Markup as the editors of the web site write it, with parts that a phone has no room for. */
function describeBanners(store: StoreRecord, random: Random) {
  const { code, path, title, text } = random.pick(promotions);
  return {
    topHtmlBanner: random.chance(0.5)
      ? `<a href="/online${path}" style="float: left">
          <img src="/online/_ui/banners/${code}.png" alt="${title}">
        </a>
        <p><b>${title}</b><br>${text}</p>`
      : null,
    centerHtmlBanner: hasFeature(store, 'Booking')
      ? `<p><a href="/online/booknow?store=${store.code}">Prenota una visita in negozio</a></p>
        <p class="mobile-hide">Oppure chiamaci dal telefono di casa.</p>`
      : undefined,
    bottomHtmlBanner: random.chance(0.2)
      ? '<p>Portaci il tuo vecchio elettrodomestico: lo ritiriamo <b>gratis</b>.</p>'
      : null,
  };
}

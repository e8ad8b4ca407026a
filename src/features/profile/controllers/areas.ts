import { context, device, guardTaps, type PageView, type State } from '#framework';
import { loadCode, logout, openPage, type Place, report, screens } from '#shell';
import { PassForgottenPage } from '../../account';
import type { User } from '../../account/models/User';
import { EditProfilePage } from '../views/EditProfilePage';
import { openAddressBook } from './addresses';

/** Opens something on the tab of this state, for whoever has signed in. */
type OpenArea = (state: State, user: User) => void;

/** A row of the shopper's menu. */
interface Area {
  /** The end of its address while it is open: "user/orders". Links open `linkedAreas` alone. */
  action: string;
  name: string;
  icon?: string;
  /** Gives what opens it, once its code has come. */
  load(): Promise<OpenArea | undefined>;
}

/** A row for everybody. */
export interface Service {
  name: string;
  /** The end of the address that opens it: "user/settings". */
  link?: string;
  /** Opens over the app, which stays as it is. */
  isDialog?: boolean;
  open(state: State): void;
}

/** In the order of the menu. The row of a later feature loads its code with the first tap. */
export const areas: Area[] = [
  {
    action: 'orders',
    name: 'I miei ordini',
    icon: 'icon-package',
    load: async () => (await loadCode(() => import('../../orders')))?.openOrders,
  },
  {
    action: 'wishlist',
    name: 'Lista dei desideri',
    icon: 'icon-wishlist',
    load: async () => (await loadCode(() => import('../../loyalty')))?.openWishList,
  },
  {
    action: 'zelclub',
    name: 'Zelvaro Card',
    icon: 'icon-card',
    load: async () => (await loadCode(() => import('../../loyalty')))?.openCardPage,
  },
  {
    action: 'promos',
    name: 'Le mie promo',
    icon: 'icon-coupon',
    async load() {
      const code = await loadCode(() => import('../../loyalty'));
      return code && (state => code.openPromotionsPage({ state }));
    },
  },
  {
    action: 'shipment-info',
    name: 'Indirizzi di spedizione',
    icon: 'icon-house',
    load: async () => (state, user) => openAddressBook(user.clone().shippingAddresses, state),
  },
];

/** The rows for everybody, below the areas. */
export const services: Service[] = [
  {
    name: 'Password dimenticata',
    open: state => openBesideMenu(place => new PassForgottenPage(place), state),
  },
  {
    name: 'Informazioni',
    link: 'informations',
    async open(state) {
      const code = await loadCode(() => import('../../engagement'));
      if (code) openBesideMenu(place => new code.InformativePage(place), state);
    },
  },
  {
    name: 'Centro preferenze cookie',
    link: 'cookie-policy',
    isDialog: true,
    open: guardTaps(() => screens.askAboutCookies?.()),
  },
];

/** Opened by its address alone. */
export const settings: Service = {
  name: 'Impostazioni',
  link: 'settings',
  async open(state) {
    const code = await loadCode(() => import('../../engagement'));
    if (code) openBesideMenu(place => new code.SettingsPage(place), state);
  },
};

/** What has a place of its own in the menu. */
export const otherAreas: Record<string, Area['load']> = {
  'edit-profile': async () => (state, model) =>
    openBesideMenu(place => new EditProfilePage({ ...place, model }), state),
  logout: async () => () =>
    logout(context, () => report('screenView', { screenType: 'logoutPage', screenName: 'logout' })),
};

/**
 * The actions behind the ends of addresses: "user/card" opens the card. Any other address, such as
 * "user/orders", only shows the menu.
 */
export const linkedAreas = new Map([
  ['card', 'zelclub'],
  ['promos', 'promos'],
  ['wishlist', 'wishlist'],
]);

/** A tablet shows the page beside the menu at once. */
export function openBesideMenu(createPage: (place: Place) => PageView, state: State) {
  const isPhone = !device.isTablet();
  openPage(place => createPage({ ...place, animated: isPhone, swipeBack: isPhone }), { state });
}

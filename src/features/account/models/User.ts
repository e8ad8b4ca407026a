import { AppModel, ask, type Backbone, encodeSegment, env } from '#framework';
import { getServerUrl, toNationalNumber } from '#shell';
import type { PrudSysTracker } from '../../analytics/models/PrudSysTracker';
import { SavedSearches } from '../../catalogue/models/SavedSearches';
import { Promotions } from '../../loyalty/models/Promotions';
import { Stickers } from '../../loyalty/models/Stickers';
import { WishList } from '../../loyalty/models/WishList';
import { ZelvaroCard } from '../../loyalty/models/ZelvaroCard';
import { Orders } from '../../orders/models/Orders';
import { Address, type AddressAttributes } from '../../profile/models/Address';
import { Addresses } from '../../profile/models/Addresses';
import { Privacy } from '../../profile/models/Privacy';
import { tidyPlace } from '../../profile/models/tidyPlace';
import { CategoryPins } from './CategoryPins';
import { OneTimeCoupons } from './OneTimeCoupons';
import { Password } from './Password';
import {
  Preference,
  type PreferenceCallback,
  type PreferenceChanges,
  type Preferences,
} from './Preference';
import { SocialRegistration } from './Signup';
import { UserProfilePicture } from './UserProfilePicture';
import { anybody, checkProfile, fillCardRequest, type UserAttributes } from './UserRecord';

declare module '../../../framework/context' {
  interface Context {
    /** The signed-in user, once loaded: one object until the sign-out. */
    user?: User;
  }
}

type Failure = JQuery.jqXHR;

interface UserFetchOptions extends Omit<Backbone.ModelFetchOptions, 'error'> {
  /** Ends when all that is read with the profile has arrived, and not with the preferences. */
  waitForAll?: boolean;
  error?(user: User, failure: Failure, options: object): void;
}

/** A product of the commerce server, of the search, or of the wish list. */
interface Wishable {
  get(name: string): unknown;
}

/** The signed-in shopper, with all that belongs to them. Agreed names. */
export class User extends AppModel<UserAttributes> {
  declare preference: Preference;
  declare privacy: Privacy;
  declare savedSearches: SavedSearches;
  declare categoryPins: CategoryPins;
  /** Those to use unless the shopper chooses others. */
  declare shippingAddress: Address;
  declare billingAddress: Address;
  declare shippingAddresses: Addresses;
  declare billingAddresses: Addresses;
  declare oneTimeCoupons: OneTimeCoupons;
  declare socialRegistration: SocialRegistration;
  declare wishList: WishList;
  declare stickers: Stickers;
  declare zelvaroCard: ZelvaroCard;
  declare promotions: Promotions;
  declare orders: Orders;
  /** Those of `orders` that the shopper still waits for. */
  declare openOrders: Orders;
  /** It comes with the trackers. */
  declare prudSys?: PrudSysTracker;

  preinitialize() {
    this.idAttribute = 'uid';
  }

  defaults() {
    return { uid: null!, ...anybody, interestAreas: [] };
  }

  onInit() {
    const owner = { parent: this };
    this.preference ??= new Preference({}, owner);
    this.privacy ??= new Privacy({}, owner);
    this.savedSearches ??= new SavedSearches([], owner);
    this.categoryPins ??= new CategoryPins([], owner);
    this.shippingAddress ??= new Address({}, { ...owner, type: 'shipping' });
    this.billingAddress ??= new Address({}, { ...owner, type: 'billing' });
    this.shippingAddresses ??= new Addresses([], { ...owner, type: 'shipping' });
    this.billingAddresses ??= new Addresses([], { ...owner, type: 'billing' });
    this.oneTimeCoupons ??= new OneTimeCoupons([], owner);
    this.socialRegistration ??= new SocialRegistration({}, owner);
    this.wishList ??= new WishList([], owner);
    this.stickers ??= new Stickers([], owner);
    this.zelvaroCard ??= new ZelvaroCard({}, owner);
    this.promotions ??= new Promotions([], owner);
    this.openOrders ??= new Orders([], owner);
    this.orders ??= new Orders([], owner);
  }

  /** What is read after the profile, in this order, each on a channel of its own. */
  private listParts(): [channel: string, part: { fetch(options: object): unknown }][] {
    return [
      ['user:preferences', this.preference],
      ['user:privacy', this.privacy],
      ['user:savedsearches', this.savedSearches],
      ['user:onetimecoupons', this.oneTimeCoupons],
      ['user:zelvarocard', this.zelvaroCard],
    ];
  }

  url() {
    return `${this.composeBaseURL()}/users`;
  }

  /** The address of something that belongs to this shopper. */
  getResourceUrl(path: string) {
    return `${this.url()}/${encodeSegment(this.get('uid'))}/${path}`;
  }

  sync(method: string, model: this, options: object) {
    if (method === 'read') {
      return super.sync(method, model, { url: this.getResourceUrl('profile'), ...options });
    }
    return super.sync('create', model, { url: this.getResourceUrl('update-profile'), ...options });
  }

  parse(record: Partial<UserAttributes>) {
    const profile = super.parse(record) as Partial<UserAttributes>;
    const entries = Object.entries(profile).map(([name, value]) => [
      name,
      value === 'null' ? null : value,
    ]);
    const { profilePicture, messages: _, ...attributes } = Object.fromEntries(entries);
    if (attributes.phone) attributes.phone = toNationalNumber(String(attributes.phone));
    if (!profilePicture) return { profilePicture, ...attributes };
    // A saved profile comes back with the whole address.
    const isWhole = /^https?:/.test(profilePicture);
    return {
      ...attributes,
      profilePicture: isWhole ? profilePicture : getServerUrl(profilePicture),
    };
  }

  set<Name extends keyof UserAttributes & string>(
    first: Name | Partial<UserAttributes>,
    second?: UserAttributes[Name] | Backbone.ModelSetOptions,
    options?: Backbone.ModelSetOptions,
  ) {
    return super.set(typeof first === 'object' ? tidyPlace(first) : first, second, options);
  }

  /** A copy of the profile. What else belongs to the shopper, it has to read itself. */
  clone() {
    return super.clone() as User;
  }

  clear(options?: Backbone.ModelSetOptions) {
    this.privacy.clear(options);
    this.orders.reset();
    this.openOrders.reset();
    this.promotions.reset();
    return super.clear(options);
  }

  /** Reads the profile, and then what belongs to it. */
  fetch({ waitForAll = true, success, error, ...options }: UserFetchOptions = {}) {
    return super.fetch({
      ...options,
      success: (...answer) => {
        this.fetchParts(waitForAll).then(
          () => success?.(...answer),
          failure => error?.(this, failure, options),
        );
      },
      error: (_user, failure) => error?.(this, failure, options),
    });
  }

  private async fetchParts(waitForAll: boolean) {
    for (const [network, part] of this.listParts()) {
      const read = ask(handlers => part.fetch({ network, ...handlers }));
      if (waitForAll || part === this.preference) await read;
      else read.catch(() => {}); // it keeps what it had
    }
  }

  validate(profile: UserAttributes) {
    return checkProfile(profile);
  }

  loadShippingAddress(options?: Backbone.ModelFetchOptions) {
    return this.shippingAddress.fetch(options);
  }

  saveShippingAddress(address: Partial<AddressAttributes>, options?: Backbone.ModelSaveOptions) {
    return this.shippingAddress.save(address, options);
  }

  loadBillingAddress(options?: Backbone.ModelFetchOptions) {
    return this.billingAddress.fetch(options);
  }

  saveBillingAddress(address: Partial<AddressAttributes>, options?: Backbone.ModelSaveOptions) {
    return this.billingAddress.save(address, options);
  }

  /** The fields to mark when the address check refuses where the shopper lives. */
  blockerError() {
    return this.shippingAddress.blockerError();
  }

  getPreference<Name extends keyof Preferences>(name: Name) {
    return this.preference.get(name);
  }

  /** Saves preferences; null forgets one. */
  setPreference(changes: PreferenceChanges, callback?: PreferenceCallback) {
    this.preference.save(changes, callback);
    return this;
  }

  getFavouriteStoreId() {
    return this.getPreference('favouriteStoreId');
  }

  /** Without an id there is no favourite store any longer. */
  saveFavouriteStoreId(favouriteStoreId: string | null, callback?: (error?: Failure) => void) {
    this.setPreference({ favouriteStoreId }, error => callback?.(error ?? undefined));
  }

  /** Puts a product on the wish list, or takes it off. */
  toggleProductToWishlist(
    product: Wishable | undefined,
    callback: (error: unknown, action?: 'add' | 'remove') => void,
  ) {
    const productCode = product?.get('code') || product?.get('productCode');
    if (!productCode) return callback(new Error('Prodotto non trovato'));

    const handle = (action: 'add' | 'remove') => ({
      network: `wishlist:${action}`,
      success: () => callback(null, action),
      error: (_item: unknown, failure: Failure) => callback(failure),
    });
    const item = this.wishList.get(productCode as string);
    if (item) item.destroy(handle('remove'));
    else {
      const options = { wait: true, at: 0, ...handle('add') };
      this.wishList.create({ productCode }, options);
    }
  }

  haveZelvaroCard() {
    return this.zelvaroCard.get('cardAssociated');
  }

  /** The form that asks for a loyalty card, as far as the profile can fill it in. */
  toZelvaroCardData() {
    return fillCardRequest(this.attributes);
  }

  /** Whether the shopper works for the retailer. */
  isZelvaroUser() {
    const { staffEmailDomain } = env;
    return staffEmailDomain !== '' && this.get('uid').endsWith(`@${staffEmailDomain}`);
  }

  hasSavedSearches() {
    return this.savedSearches.length > 0;
  }

  makeNewPassword() {
    return new Password({}, { parent: this });
  }

  /** Tells the server the date of birth that a sign-in has asked for. */
  saveBirthDate(...answer: Parameters<SocialRegistration['saveBirthDate']>) {
    return this.socialRegistration.saveBirthDate(...answer);
  }

  async getEmailHash() {
    const { digest } = await import('./digests');
    return digest(this.get('email'));
  }

  async getEmailSHA256() {
    const { digestSHA256 } = await import('./digests');
    return digestSHA256(this.get('email'));
  }

  /** Takes the picture as a data URL, and answers what the server says about it. */
  saveProfilePicture(picture: string, callback: (error: Failure | null, answer?: unknown) => void) {
    new UserProfilePicture({}, { parent: this }).save(
      { picture },
      {
        timeout: 30_000,
        success: (_picture, answer) => callback(null, answer),
        error: (_picture, failure) => callback(failure),
      },
    );
  }

  // The device alone switches push messages on and off.
  registerForPushNotifications() {
    return this;
  }

  unregisterForPushNotifications() {
    return this;
  }
}

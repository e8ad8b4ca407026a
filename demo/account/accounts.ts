import { differenceInYears, formatISO, parseISO, subYears } from 'date-fns';
import type { UserAttributes } from '../../src/features/account/models/UserRecord';
import { ShopperMap } from '../ShopperMap.ts';

export type Profile = Partial<UserAttributes>;

export interface Account {
  /** Missing for shoppers who only come by a social network. */
  password?: string;
  profile: Profile;
  /** What the app remembers of the shopper, as it wrote it. */
  preferences?: string;
  /** Lets nobody in before they have asked for a new password. */
  hasOldPassword?: boolean;
  /** Lets them in, and then out of everything. */
  isBanned?: boolean;
}

const minimumAge = 16;

let customers = 1000;

export function createAccount(profile: Profile, rest: Partial<Account> = {}): Account {
  customers += 1;
  return { ...rest, profile: { ...profile, customerId: String(customers) } };
}

const password = 'Prova-1234';

/** Names the cart that a customer of many years finds at the first sign-in. */
export const firstCartCode = '10000000';

const firstAccounts = new Map<string, Account>(
  Object.entries({
    // Has been buying here for years: every folder gives her some of all it has.
    'giulia@example.com': createAccount(
      {
        firstName: 'Giulia',
        lastName: 'Ferretti',
        taxCode: 'FRRGLI88E49F205K',
        phone: '3331234567',
        streetName: 'Via Torino',
        streetNumber: '21',
        postalCode: '20123',
        town: 'Milano',
        district: 'MI',
        districtName: 'Milano',
        gender: 'FEMALE',
        birthDate: '1988-05-09',
        profession: 'EMPLOYEE',
        interestAreas: ['COOKING', 'MUSIC'],
        numberOfFamilyMembers: 3,
        profilePicture: '/online/_ui/shoppers/giulia',
      },
      {
        password,
        preferences: JSON.stringify({ favouriteStoreId: '111', cartCode: firstCartCode }),
      },
    ),
    // Signed up today, and has nothing yet.
    'luca@example.com': createAccount(
      { firstName: 'Luca', lastName: 'Moretti', phone: '3397654321', birthDate: '1995-11-23' },
      { password },
    ),
    // Works for the retailer.
    'sara@zelvaro.example': createAccount(
      { firstName: 'Sara', lastName: 'Conti', phone: '3280011223', birthDate: '1990-02-14' },
      { password },
    ),
    // Has never told the date of birth.
    'marco@example.com': createAccount({ firstName: 'Marco', lastName: 'Galli' }, { password }),
    // Is too young to buy.
    'nina@example.com': createAccount(
      {
        firstName: 'Nina',
        lastName: 'Rinaldi',
        birthDate: formatISO(subYears(new Date(), 12), { representation: 'date' }),
      },
      { password },
    ),
    'anna@example.com': createAccount(
      { firstName: 'Anna', lastName: 'Villa', birthDate: '1979-08-30' },
      { password, hasOldPassword: true },
    ),
    'bruno@example.com': createAccount(
      { firstName: 'Bruno', lastName: 'Serra', birthDate: '1983-01-17' },
      { password, isBanned: true },
    ),
  }),
);

/** Who can sign in: by password, or because a social network vouches for the address. */
export const accounts = new ShopperMap(username => structuredClone(firstAccounts.get(username)));

/** Also for a date that can't be read. */
export function isOldEnough(birthDate: string) {
  return differenceInYears(new Date(), parseISO(birthDate)) >= minimumAge;
}

/** What the app must complete, or show, before this shopper may come in. */
export function findGap(username: string, { profile }: Account) {
  const { birthDate, firstName } = profile;
  if (birthDate && isOldEnough(birthDate)) return;
  return {
    successfulLogin: false,
    email: username,
    name: firstName ?? '',
    birthday: birthDate ? birthDate.split('-').reverse().join('/') : '',
  };
}

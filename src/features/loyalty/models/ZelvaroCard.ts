import {
  AppModel,
  type Backbone,
  call,
  device,
  encodeSegment,
  type SyncHandlers,
  unlessDone,
} from '#framework';
import { type FieldCheck, findErrors, isAlphanumeric } from '#shell';
import {
  findDateProblem,
  findFamilyProblem,
  findGenderProblem,
  findPhoneLengthProblem,
  isNumeric,
} from '../../account/models/profileChecks';
import { type OwnedOptions, requireUser } from '../../account/models/requireUser';
import type { User } from '../../account/models/User';
import type { Gender } from '../../account/models/UserRecord';

type Child = 1 | 2 | 3 | 4;

/** Null until the shopper has answered. */
type Answer = boolean | null;

/** What the retailer asks for with a new card. */
type CardRequest = { [Field in `gender${Child}`]?: Gender | null } & {
  [Field in `birthday${Child}`]?: string | null;
} & {
  firstName?: string | null;
  lastName?: string | null;
  email?: string;
  gender?: Gender | null;
  birthday?: string | null;
  street?: string | null;
  number?: string | null;
  zipcode?: string | null;
  city?: string | null;
  province?: string | null;
  profession?: string | null;
  /** The landline, and the mobile phone. */
  phone?: string | null;
  mobilephone?: string | null;
  familymembers?: number | string | null;
  genderspouse?: Gender | null;
  birthdatespouse?: string | null;
};

export interface ZelvaroCardAttributes extends CardRequest {
  /** 13 digits, with which the card's barcode can be drawn. */
  cardNumber?: string;
  /** Whether the shopper has a card. */
  cardAssociated: boolean;
  userLoyaltyPoints: number;
  /** What all points are worth, in euros. */
  maxBonus: number;
  /** Points are spent in multiples of it. */
  loyaltyPointsThreshold: number;
  conversionRate: number;
  expiryDate?: string;
  flagPrivacy: boolean;
  flagNewsletter: Answer;
  flagProfilation: Answer;
  flagCessionThirdPart: Answer;
  /** The number of the card to link with the shopper. */
  code?: string;
}

interface ClubContent {
  cmsParagraphComponents?: { cmsParagraphComponents?: { content?: string }[] };
}

type Callback<Answer> = (failure: JQuery.jqXHR | null, answer?: Answer) => void;

/** What Backbone does with a card. */
const paths: Record<string, string> = {
  create: 'request-zelvaro-card',
  read: 'zelvaro-card',
  update: 'velmoraCardAssociation/associate',
  delete: 'velmoraCardAssociation/dissociate',
};

/** Whether the server has done what was asked, by the card that the shopper has now. */
const isDone: Record<string, (card: Partial<ZelvaroCardAttributes>, code?: string) => unknown> = {
  create: card => card.cardAssociated,
  update: (card, code) => card.cardNumber === code,
  delete: card => !card.cardAssociated,
};

const children = [1, 2, 3, 4] as const;
const consents = ['flagNewsletter', 'flagProfilation', 'flagCessionThirdPart'] as const;

/**
 * The shopper's card of the retailer's club. Saved without a number it asks for a new card, saved
 * with one it links the card `code` with the shopper; destroyed, it is no longer linked.
 */
export class ZelvaroCard extends AppModel<ZelvaroCardAttributes> {
  declare parent: User;

  preinitialize(_attributes?: object, { parent }: OwnedOptions = {}) {
    this.idAttribute = 'cardNumber';
    this.parent = requireUser(parent, 'ZelvaroCard');
  }

  defaults() {
    return {
      cardAssociated: false,
      userLoyaltyPoints: 0,
      maxBonus: 0,
      loyaltyPointsThreshold: 0,
      conversionRate: 1,
      flagPrivacy: false,
      flagNewsletter: false,
      flagProfilation: false,
      flagCessionThirdPart: false,
    };
  }

  url() {
    return `${this.composeBaseURL()}/users/${encodeSegment(this.parent.get('uid'))}`;
  }

  params() {
    return { fields: 'FULL' };
  }

  sync(method: string, card: this, options: Backbone.PersistenceOptions) {
    const url = `${this.url()}/${paths[method]}`;
    if (method === 'read') return super.sync(method, card, { url, ...options });
    const attrs = method === 'update' ? { code: this.get('code') } : this.toJSON();
    const request = unlessDone(options as SyncHandlers, () => this.findOut(method));
    return super.sync('create', card, { url, attrs, ...request });
  }

  validate(card: Partial<ZelvaroCardAttributes>) {
    return findErrors(this.isNew() ? checkRequest(card) : checkNumber(card));
  }

  /** Checks a field of the request that the shopper has just left. */
  validateSingleField(values?: Record<string, unknown>, field?: string) {
    if (!values || !field || !(field in values)) return;
    const isChecked = /gender|city|province|street|number|zipcode|code/.test(field);
    if (!isChecked || /[1-4]/.test(field)) return;
    const value = String(values[field] ?? '').trim();
    return findErrors([[field, !value && 'Il campo è obbligatorio', findCharacterProblem(value)]]);
  }

  /** Asks what points are worth, in euros: all of them, unless told how many. */
  convertPoints(callback: Callback<number>): void;
  convertPoints(points: number, callback: Callback<number>): void;
  convertPoints(first: number | Callback<number>, second?: Callback<number>) {
    if (typeof first === 'function') {
      this.convertPoints(this.get('userLoyaltyPoints'), first);
      return;
    }
    this.read<{ value?: number | string }>(
      {
        url: `${this.url()}/zelvaro-card/points`,
        params: { points: first },
        network: 'zelvaro-card-convert',
      },
      (failure, answer) => {
        if (failure) second!(failure);
        else second!(null, Number.parseFloat(String(answer?.value)) || 0);
      },
    );
  }

  /** Reads what the club has to tell. */
  getRedactionalContent(callback: Callback<ClubContent>) {
    const label = device.isTablet() ? 'homepageapptablet-nvt' : 'homepageappmobile-nvt';
    const path = 'catalogs/mobileAppContentCatalog/Staged/zelvaroclub';
    this.read({ url: `${this.composeBaseURL()}/${path}`, params: { label } }, callback);
  }

  /** An answer without a message, if the server has done what was asked. */
  private async findOut(method: string) {
    const card = await call<Partial<ZelvaroCardAttributes>>(done => this.read({}, done));
    return card && isDone[method]!(card, this.get('code')) ? {} : undefined;
  }

  /** Reads something beside the card, which stays as it is. */
  private read<Answer>(options: Backbone.PersistenceOptions, callback: Callback<Answer>) {
    this.sync('read', this, {
      ...options,
      success: (answer: unknown) => callback(null, answer as Answer),
      error: (failure: unknown) => callback(failure as JQuery.jqXHR),
    });
  }
}

function checkRequest(card: Partial<ZelvaroCardAttributes>): FieldCheck[] {
  const { birthday, gender, zipcode } = card;
  return [
    ...checkPhone('phone', card.phone),
    ...checkPhone('mobilephone', card.mobilephone),
    ['birthday', findDateProblem(birthday || 'none')],
    ['gender', findGenderProblem(gender || 'none')],
    ['city', !card.city && 'La città deve essere specificata!', findCharacterProblem(card.city)],
    ['province', !card.province && 'La provincia deve essere specificata!'],
    [
      'street',
      !card.street && "L'indirizzo di domicilio deve essere specificato!",
      findCharacterProblem(card.street),
    ],
    [
      'number',
      !card.number && 'Il numero civico deve essere specificato!',
      findCharacterProblem(card.number),
    ],
    [
      'zipcode',
      !zipcode && 'Il CAP deve essere specificato!',
      !isAlphanumeric(zipcode ?? '') && 'Il CAP deve contenere solo caratteri alfanumerici',
    ],
    ['familymembers', findFamilyProblem(card.familymembers)],
    ['genderspouse', findGenderProblem(card.genderspouse)],
    ['birthdatespouse', findDateProblem(card.birthdatespouse)],
    ...children.flatMap<FieldCheck>(child => [
      [`gender${child}`, findGenderProblem(card[`gender${child}`])],
      [`birthday${child}`, findDateProblem(card[`birthday${child}`])],
    ]),
    ...consents.map<FieldCheck>(name => [name, card[name] === null && 'Seleziona una opzione']),
  ];
}

function checkPhone(field: string, phone: string | null | undefined): FieldCheck[] {
  return [
    [field, findPhoneLengthProblem(phone)],
    [field, phone && !isNumeric(phone) && 'Il numero di telefono può contenere solo numeri'],
  ];
}

function checkNumber({ code }: Partial<ZelvaroCardAttributes>): FieldCheck[] {
  return [
    [
      'code',
      !code && 'Il numero della carta deve essere specificato!',
      !isNumeric(code) && 'Il numero della carta non deve contenere lettere.',
    ],
  ];
}

/** The retailer's card system takes none of them, not even an apostrophe. */
function findCharacterProblem(text: string | null | undefined) {
  return /[!-/:-@[-_{-}]/.test(text ?? '') && 'Non sono ammessi caratteri speciali';
}

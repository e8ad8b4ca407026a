/*
 * Describes the shopper's profile and holds the rules that work on it without keeping any state.
 * User takes its attribute types from here, spreads the blank profile into its defaults, and hands
 * its validation and the loyalty card form over to the two functions. The check also depends on
 * the app's configuration, which it reads anew at each call, so the same profile can be valid at
 * one time and not at another.
 */
import { context } from '#framework';
import {
  findAddressProblem,
  findErrors,
  findNameProblem,
  findTaxCodeProblem,
  isAlphanumeric,
} from '#shell';
import {
  findDateProblem,
  findFamilyProblem,
  findGenderProblem,
  findPhoneLengthProblem,
  isNumeric,
  isTooYoung,
  tooYoung,
} from './profileChecks';

/**
 * checkProfile refuses other words, such as 'X', but lets a missing or empty gender pass.
 */
export type Gender = 'MALE' | 'FEMALE';

export interface UserAttributes {
  /** The e-mail address to sign in with, in small letters. */
  uid: string;
  /** The address to write to. */
  email: string;
  customerId: string;
  firstName: string | null;
  lastName: string | null;
  /** Of a person, or the VAT number of a company. */
  taxCode: string | null;
  /**
   * Optional, but once filled in it must have exactly 11 alphanumeric characters.
   */
  vat?: string;
  /** Given on the way through a purchase by wallet. */
  vatCode?: string;
  /**
   * Digits only. User.parse brings '+39 333 1234567' to '3331234567'; a number set directly has to
   * be in that form already, or the check refuses it.
   */
  phone: string | null;

  town: string | null;
  /** The province by its two letters, and by its name. */
  district?: string;
  /**
   * The check asks for this name and does not look at the two letters.
   */
  districtName: string | null;
  streetName: string | null;
  streetNumber: string | null;
  postalCode: string | null;

  gender: Gender | null;
  /**
   * Written as '2019-02-28'. It may be missing, and it is the one date that is also checked for
   * age.
   */
  birthDate: string | null;
  profession: string | null;
  /**
   * Has no entry in the blank profile: User.defaults makes a new array for each user, so that no
   * two share one.
   */
  interestAreas: string[];
  numberOfFamilyMembers: number;
  partnerGender: Gender | null;
  partnerBirthDate: string | null;
  /**
   * Each of the four children has a fixed pair of fields, which the blank profile, checkProfile
   * and fillCardRequest all name one by one; a change here must be made there too. Nothing
   * compares the filled pairs with numberOfFamilyMembers.
   */
  childOneGender: Gender | null;
  childOneBirthDate: string | null;
  childTwoGender: Gender | null;
  childTwoBirthDate: string | null;
  childThreeGender: Gender | null;
  childThreeBirthDate: string | null;
  childFourGender: Gender | null;
  childFourBirthDate: string | null;

  /** The whole address of the picture. */
  profilePicture?: string;
}

/** A profile of which nothing is known. */
export const anybody = {
  firstName: null,
  lastName: null,
  taxCode: null,
  phone: null,
  town: null,
  districtName: null,
  streetName: null,
  streetNumber: null,
  postalCode: null,
  gender: null,
  birthDate: null,
  profession: null,
  numberOfFamilyMembers: 0,
  partnerGender: null,
  partnerBirthDate: null,
  childOneGender: null,
  childOneBirthDate: null,
  childTwoGender: null,
  childTwoBirthDate: null,
  childThreeGender: null,
  childThreeBirthDate: null,
  childFourGender: null,
  childFourBirthDate: null,
};

/** What is wrong with a profile, or missing. */
export function checkProfile(profile: UserAttributes) {
  const { firstName, lastName, phone, vat, town, districtName, streetName } = profile;
  const { streetNumber, postalCode, birthDate, numberOfFamilyMembers } = profile;
  // Each row holds a field and its possible problems, where a false or empty value means no
  // problem. The whole table is worked out before findErrors runs, so the helpers also receive
  // null for missing fields, while vat.length and isTooYoung need the guard before them. String()
  // does the same for the postal code: null becomes 'null', four characters, and counts as a wrong
  // length instead of throwing. With digital receipts switched on, the tax code is not checked at
  // all.
  return findErrors([
    ['firstName', !firstName && 'Il nome deve essere specificato!', findNameProblem(firstName)],
    ['lastName', !lastName && 'Il cognome deve essere specificato!', findNameProblem(lastName)],
    ['taxCode', !context.configuration.digitalReceipt() && findTaxCodeProblem(profile.taxCode)],
    ['phone', !phone && 'Il telefono deve essere specificato!'],
    ['phone', findPhoneLengthProblem(phone)],
    ['phone', phone && !isNumeric(phone) && 'Il numero telefono può contenere solo numeri'],
    [
      'vat',
      vat && vat.length !== 11 && 'La partita IVA deve avere necessariamente 11 caratteri',
      vat && !isAlphanumeric(vat) && 'La partita IVA deve contenere solo caratteri alfanumerici',
    ],
    ['town', !town && 'La città deve essere specificata!', findAddressProblem(town)],
    [
      'districtName',
      !districtName && 'La provincia deve essere specificata!',
      findAddressProblem(districtName),
    ],
    [
      'streetName',
      !streetName && "L'indirizzo di domicilio deve essere specificato!",
      findAddressProblem(streetName),
    ],
    ['streetNumber', !streetNumber && 'Il numero civico deve essere specificato!'],
    [
      'postalCode',
      !postalCode && 'Il CAP deve essere specificato!',
      String(postalCode).length !== 5 && 'Lunghezza del campo diversa da 5',
      !isNumeric(postalCode) && 'Il campo deve essere solo numerico',
    ],
    ['gender', findGenderProblem(profile.gender)],
    ['birthDate', findDateProblem(birthDate), birthDate && isTooYoung(birthDate) && tooYoung],
    ['numberOfFamilyMembers', findFamilyProblem(numberOfFamilyMembers)],
    ['partnerGender', findGenderProblem(profile.partnerGender)],
    ['partnerBirthDate', findDateProblem(profile.partnerBirthDate)],
    ['childOneGender', findGenderProblem(profile.childOneGender)],
    ['childTwoGender', findGenderProblem(profile.childTwoGender)],
    ['childThreeGender', findGenderProblem(profile.childThreeGender)],
    ['childFourGender', findGenderProblem(profile.childFourGender)],
    ['childOneBirthDate', findDateProblem(profile.childOneBirthDate)],
    ['childTwoBirthDate', findDateProblem(profile.childTwoBirthDate)],
    ['childThreeBirthDate', findDateProblem(profile.childThreeBirthDate)],
    ['childFourBirthDate', findDateProblem(profile.childFourBirthDate)],
  ]);
}

/** What a profile tells of the request for a loyalty card. */
export function fillCardRequest(user: Partial<UserAttributes>) {
  // A new object under the names of the card form, so filling in the form leaves the profile
  // alone; childOneBirthDate becomes birthday1, for example. Fields the profile lacks stay
  // undefined or null, as nothing is checked here. The profile's single number goes to mobilephone
  // and phone stays null. Interests and consents start as false whatever interestAreas or the
  // privacy settings say.
  return {
    firstName: user.firstName,
    lastName: user.lastName,
    email: user.email,
    gender: user.gender,
    profession: user.profession,
    birthday: user.birthDate,
    zipcode: user.postalCode,
    city: user.town,
    street: user.streetName,
    number: user.streetNumber,
    province: user.districtName,
    familymembers: user.numberOfFamilyMembers,
    birthdatespouse: user.partnerBirthDate,
    genderspouse: user.partnerGender,
    birthday1: user.childOneBirthDate,
    birthday2: user.childTwoBirthDate,
    birthday3: user.childThreeBirthDate,
    birthday4: user.childFourBirthDate,
    gender1: user.childOneGender,
    gender2: user.childTwoGender,
    gender3: user.childThreeGender,
    gender4: user.childFourGender,
    mobilephone: user.phone,
    phone: null,
    music: false,
    cinema: false,
    videogames: false,
    photo: false,
    computer: false,
    telephony: false,
    cooking: false,
    flagPrivacy: false,
    flagCessionThirdPart: false,
    flagProfilation: false,
    flagNewsletter: false,
  };
}

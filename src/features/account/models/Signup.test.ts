import { addDays, formatISO, subYears } from 'date-fns';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { context, pubsub } from '#framework';
import type { LoadingScreenView } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import type { HybrisAuth } from './HybrisAuth';
import { type SignInType, Signup, type SignupAttributes, SocialRegistration } from './Signup';

const requests = holdRequests();

/**
 * Valid as it stands, so each message in the table comes from the changes of its row. "disabled"
 * is a choice too, and flagMarketing may be absent: only "false" is complained about.
 */
const eva: Partial<SignupAttributes> = {
  firstName: 'Eva',
  lastName: "D'Angelò",
  email: 'eva@example.com',
  emailConfirmation: 'eva@example.com',
  birthDate: '1990-05-31',
  pwd: 'Prova-1234',
  checkPwd: 'Prova-1234',
  phone: '+39 333 123 4567',
  flagPrivacy: 'enabled',
  flagProfilation: 'disabled',
  flagCessionThirdPart: 'disabled',
};

/**
 * Counted from today, so the rows don't age: 16 years ago is just old enough, while one day later
 * means turning 16 tomorrow.
 */
const bornYearsAgo = (years: number, days = 0) =>
  formatISO(addDays(subYears(new Date(), years), days), { representation: 'date' });

// Each entry given to findErrors tells its first problem only: an empty checkPwd is also short and
// different, yet just "obbligatoria" is told. A field with two entries, such as emailConfirmation,
// can get two messages. Phones are checked without spaces: "(0039)021234567" is the prefix, 02 and
// seven digits, while "333123" has only four digits after 33.
test.each<[Partial<SignupAttributes>, object?]>([
  [{}],
  [{ birthDate: bornYearsAgo(16) }],
  [{ birthDate: bornYearsAgo(16, 1) }, { birthDate: ['Devi avere almeno 16 anni'] }],
  [{ birthDate: '' }, { birthDate: ['La data di nascita è obbligatoria'] }],
  [
    { birthDate: undefined },
    { birthDate: ['La data di nascita è obbligatoria', 'Devi avere almeno 16 anni'] },
  ],
  [{ birthDate: undefined, flagPrivacy: 'false', isApplePay: true }],
  [{ firstName: '  ' }, { firstName: ['Il campo contiene caratteri non validi'] }],
  [{ lastName: '' }, { lastName: ['Il cognome è obbligatorio'] }],
  [{ email: '', emailConfirmation: '' }, { email: ['La email è obbligatoria'] }],
  [
    { email: 'eva@example', emailConfirmation: 'eva@example' },
    {
      email: ['La email non è valida'],
      emailConfirmation: ['La email di conferma non è valida'],
    },
  ],
  [
    { emailConfirmation: '' },
    {
      emailConfirmation: [
        'La email di conferma è obbligatoria',
        'La email di conferma non è valida',
      ],
    },
  ],
  [
    { emailConfirmation: 'ava@example.com' },
    { emailConfirmation: ['Le due email devono coincidere'] },
  ],
  [{ checkPwd: 'Prova-1235' }, { checkPwd: ['Le due password devono coincidere'] }],
  [
    { pwd: 'short', checkPwd: '' },
    {
      pwd: ['La password deve avere almeno 8 caratteri'],
      checkPwd: ['La password di conferma è obbligatoria'],
    },
  ],
  [{ phone: '(0039) 02 1234567' }],
  [{ phone: '333123' }, { phone: ['Il numero di telefono ha un formato non valido'] }],
  [{ flagMarketing: 'false' }, { flagMarketing: ['Seleziona una opzione'] }],
  [{ taxCode: 'RSSMRA85T10A562S', vatCode: '12345678903' }],
  [
    { taxCode: '12345678904', vatCode: '123' },
    {
      taxCode: ['La partita IVA non è valida'],
      vatCode: ['La partita IVA deve avere necessariamente 11 caratteri'],
    },
  ],
])('Eva with %j is told %j', (changes, expected) => {
  const signup = new Signup({ ...eva, ...changes });
  // The tax code is checked even when it is missing, so only rows that bring one ask for it. The
  // VAT number is skipped when empty and can always be asked for.
  const options = { validateTaxCode: 'taxCode' in changes, validateVatCode: true };
  // Backbone hands these options on to validate, which takes its two switches from them.
  signup.isValid(options);
  const messages: Record<string, string[]> = {};
  for (const { field, message } of signup.validationError ?? []) {
    messages[field] = [...(messages[field] ?? []), message];
  }
  expect(messages).toEqual(expected ?? {});
});

const loadingScreen = { hide: vi.fn() };
const onError = vi.fn();

beforeEach(() => {
  context.loadingScreen = loadingScreen as unknown as LoadingScreenView;
  // Replies at once and names the type in the token, which shows that the registration passed on
  // its own.
  const socialLogin: HybrisAuth['socialLogin'] = ({ type }, callback) =>
    callback(null, `token of ${type}`, 'eva@example.com');
  context.auth = { socialLogin } as HybrisAuth;
  pubsub.on('error', onError);
});

afterEach(() => {
  // pubsub outlives the test: a handler left on it would also hear the errors of the next ones and
  // spoil their count.
  pubsub.off('error', onError);
  vi.clearAllMocks();
});

// An object as answer means that the date is saved: a standard sign-in must then start again, and
// a social one gets the reply of socialLogin. The answer null means too young, and a 400 is a
// failure that also goes to pubsub.
test.each<[SignInType, string, number, unknown[]]>([
  ['standard', '{"email":"eva@example.com"}', 200, [true, true]],
  ['google', '{}', 200, [null, 'token of google', 'eva@example.com']],
  ['google', 'null', 200, [false, false, true]],
  ['standard', '{"errors":[]}', 400, [false]],
])(
  'the date of a %s sign-in, answered with %s, ends in %s %j',
  async (type, body, status, expected) => {
    const answer = { email: 'eva@example.com', name: 'Eva', newUser: true };
    const registration = new SocialRegistration(answer, { parent: {}, type });
    expect(registration.isValid()).toBe(false);
    registration.set({ birthDate: '1990-05-31' });
    const signIn = { ...answer, type, successfulLogin: false, birthday: '1990-05-31' } as const;
    const ended = new Promise<unknown[]>(resolve =>
      registration.saveBirthDate(signIn, (...values) => resolve(values)),
    );

    // saveBirthDate runs up to its first await without a pause, so the request is already in the
    // list.
    const request = requests.shift()!;
    expect(request.url).toMatch(/\/users\/anonymous\/profileUpdate$/);
    // type and successfulLogin stay out of the body. birthday is split at its hyphens and
    // reversed, from 1990-05-31 to 31/05/1990, while birthDate goes along as the model holds it.
    expect(JSON.parse(request.data!)).toEqual({
      ...answer,
      birthday: '31/05/1990',
      birthDate: '1990-05-31',
    });
    request.answer(body, status);
    expect(await ended).toEqual(expected);
    // Every outcome has to take the loading screen away, a failure included.
    expect(loadingScreen.hide).toHaveBeenCalledOnce();
    expect(onError).toHaveBeenCalledTimes(status === 200 ? 0 : 1);
  },
);

test('a date that the server has is not sent again when the sign-in behind it failed', async () => {
  const socialLogin = vi.fn<HybrisAuth['socialLogin']>((_options, callback) =>
    callback(null, 'new'),
  );
  // Applies to the first call only; later ones fall back to the reply "new".
  socialLogin.mockImplementationOnce((_options, callback) => callback(new Error('Offline')));
  context.auth = { socialLogin } as Partial<HybrisAuth> as HybrisAuth;
  const registration = new SocialRegistration({}, { parent: {}, type: 'facebook' });
  registration.set({ birthDate: '1990-05-31' });
  const first = registration.complete({ birthday: '1990-05-31' });
  // Any truthy answer marks the date as saved, before socialLogin is called and fails.
  requests.shift()!.answer({ email: 'eva@example.com' });
  expect(await first).toMatchObject({ answer: [new Error('Offline')] });
  // The registration remembers that the date is saved, so this second round skips the request and
  // goes straight to socialLogin. That is why the list is still empty at the end.
  expect(await registration.complete({ birthday: '1990-05-31' })).toMatchObject({
    answer: [null, 'new'],
  });
  expect(requests).toEqual([]);
});

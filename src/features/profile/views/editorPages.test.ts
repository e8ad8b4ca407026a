/*
 * Opens the editors for personal data and for consents in a browser, types and taps in them, and
 * answers their requests by hand. A request waits in the shared `requests` until a test takes it
 * off with `shift()` and answers it. The pages edit a copy and get the original beside it, so a
 * test can tell what was typed from what the server has accepted. A page that is done leaves the
 * stack, hence the checks for a size of 0.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { Cache, type Context, context, pubsub, State, ViewStack } from '#framework';
import { AppNavigationView, Enums, loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { User } from '../../account/models/User';
import type { UserAttributes } from '../../account/models/UserRecord';
import { Districts } from '../../stores/models/Districts';
import { PrivacyLabels } from '../models/PrivacyLabels';
import { PersonalInfoPage } from './PersonalInfoPage';
import { PrivacySettingsPage } from './PrivacySettingsPage';

const requests = holdRequests();
const onError = vi.fn();
let user: User;
let viewstack: ViewStack;
let state: State;

const profile: Partial<UserAttributes> = {
  uid: 'eva@example.com',
  firstName: 'Eva',
  lastName: 'Neri',
  taxCode: 'RSSMRA85T10A562S',
  phone: '0212345678',
  town: 'Dogana',
  district: 'SM',
  districtName: 'San Marino',
  streetName: 'Via Torino',
  streetNumber: '1',
  postalCode: '47891',
  birthDate: '1985-12-10',
};

beforeEach(() => {
  // Only `Date` is faked. Real timeouts go on, so neither the pages nor the polling assertions are
  // held up.
  vi.useFakeTimers({ toFake: ['Date'] });
  vi.clearAllMocks();
  // Emptied in place, because the fixture goes on filling this same array.
  requests.length = 0;
  loadConfiguration();
  const districts = new Districts([{ code: 'MI', description: 'Milano' }] as object[]);
  const genders = new Enums([{ key: 'FEMALE', value: 'Femmina' }]);
  // The pages read the one shared `context`, so each test puts in a new cache and new collections
  // and inherits none from the test before.
  Object.assign(context, {
    auth: { isLoggedIn: () => true, shouldRefreshToken: () => false },
    cache: new Cache(),
    collections: { districts, genders, professions: new Enums() },
    configuration: { digitalReceipt: () => false },
    privacyLabels: new PrivacyLabels({ myaccountProfilation: 'Vorrei <b>proposte</b>' }),
  } as object as Context);
  user = new User(profile);
  viewstack = new ViewStack({ className: 'viewstack' });
  state = new State({ viewstack });
  const navigation = new AppNavigationView({ state });
  // Bar and state refer to each other: the bar is built with the state and can only then be
  // entered in it.
  state.set({ navigation });
  document.body.replaceChildren(navigation.render().el, viewstack.el);
  pubsub.on('error', onError);
});

afterEach(() => {
  viewstack.destroy();
  pubsub.off();
  vi.useRealTimers();
});

/**
 * Without `exact`, "Nome" would also match "Cognome", which contains it once case is ignored.
 */
const field = (name: string) => page.getByLabelText(name, { exact: true });
/**
 * Reads the oldest held request but leaves it in place, so it has to run before the `shift()` that
 * answers it.
 */
const readBody = () => JSON.parse(requests[0]!.data!);

function save() {
  vi.advanceTimersByTime(500); // the bar takes a quicker tap for a nervous one
  return page.getByRole('button', { name: 'Salva' }).click();
}

/**
 * Returns the copy that the page edits, so that a test can fetch into it while `user` keeps the
 * old values.
 */
function openPersonalInfo() {
  const model = user.clone();
  viewstack.pushView(new PersonalInfoPage({ state, animated: false, model, originalModel: user }));
  return model;
}

test('what was typed before the profile came stays, and all of it is sent until the server has it', async () => {
  const model = openPersonalInfo();
  await expect.element(field('Nome')).toHaveValue('Eva');
  await field('Nome').fill('Eva Maria');
  model.fetch();
  requests.shift()!.answer({ firstName: 'Ewa', lastName: 'Bianchi' });
  // The new surname proves that the answer has arrived. Only then does the next check show that
  // "Eva Maria" was not overwritten by "Ewa".
  await expect.element(field('Cognome')).toHaveValue('Bianchi');
  await expect.element(field('Nome')).toHaveValue('Eva Maria');
  // Leaves index 0 free for the save that `readBody` is to read.
  requests.length = 0;

  // Two refusals in a row: the second body must hold the same values as the first, so a failed
  // save may not count them as sent.
  for (const _attempt of [1, 2]) {
    await save();
    // San Marino is not among the provinces to choose from.
    expect(readBody()).toMatchObject({
      firstName: 'Eva Maria',
      lastName: 'Bianchi',
      district: 'SM',
    });
    const errors = [{ subject: 'taxCode', message: 'Non è il tuo' }];
    requests.shift()!.answer({ errors }, 400);
    await expect.element(field('Codice fiscale')).toHaveAccessibleDescription('Non è il tuo');
  }
  // After two refusals the original still has its old name. It takes the new one only with the
  // accepted third save.
  expect(user.get('firstName')).toBe('Eva');
  await save();
  requests.shift()!.answer({});
  await vi.waitFor(() => expect(viewstack.size()).toBe(0));
  expect(user.get('firstName')).toBe('Eva Maria');
});

test('a value that was put back needs no request, and a province that was emptied is missing', async () => {
  openPersonalInfo();
  await expect.element(field('Nome')).toHaveValue('Eva');
  await field('Provincia').selectOptions('Milano');
  await field('Provincia').selectOptions('');
  await save();
  await expect
    .element(field('Provincia'))
    .toHaveAccessibleDescription('La provincia deve essere specificata!');
  await page.getByRole('button').first().click();
  await expect.element(field('Nome')).not.toBeInTheDocument();

  // The new copy starts from `user`, which has kept its district, so the province emptied before
  // is not missing here.
  openPersonalInfo();
  await expect.element(field('Nome').last()).toHaveValue('Eva');
  await field('Nome').last().fill('Ewa');
  await field('Nome').last().fill('Eva');
  await page.getByRole('button', { name: 'Salva' }).last().click();
  await vi.waitFor(() => expect(viewstack.size()).toBe(0));
  // Nothing has cleared the list since the test began, so this also proves that the save without a
  // province sent nothing.
  expect(requests).toEqual([]);
});

test('the date of birth of a relative waits until the shopper tells of them', async () => {
  openPersonalInfo();
  // The group and the select in it share a name. Searching inside the group finds the select, and
  // the date that belongs to it.
  const partner = page.getByRole('group', { name: 'Coniuge' });
  await expect.element(partner.getByLabelText('Data di nascita')).toBeDisabled();
  await partner.getByLabelText('Coniuge').selectOptions('Femmina');
  await expect.element(partner.getByLabelText('Data di nascita')).toBeEnabled();
});

/**
 * `flagComunicationSmsMmsFlag` is absent, which makes that consent an undecided one: neither of
 * its radios is checked.
 */
const decided = {
  flagComunicationFlag: true,
  flagComunicationEmailFlag: true,
  flagComunicationAutoOperatorFlag: false,
  flagComunicationHumanOperatorFlag: false,
  flagComunicationFaxFlag: false,
  flagTraditionalMailFlag: true,
  flagProfilationFlag: true,
  flagCessionThirdPartFlag: false,
};

test('consents are only changed by taps, once the stored ones are there', async () => {
  const { privacy: model } = user.clone();
  const consentsPage = new PrivacySettingsPage({
    state,
    animated: false,
    model,
    originalModel: user.privacy,
  });
  viewstack.pushView(consentsPage);
  // The page must ask as soon as it is pushed, since nothing waits for the request here. The
  // failure has to leave a way to retry and no radios that could pass for stored choices.
  requests.shift()!.answer('', 500);
  await expect.element(page.getByRole('button', { name: 'Riprova' })).toBeVisible();
  expect(page.getByRole('radio').elements()).toEqual([]);
  await page.getByRole('button', { name: 'Riprova' }).click();
  requests.shift()!.answer(decided);

  const getChosen = () =>
    page
      .getByRole('radio')
      .elements()
      .map(radio => (radio as HTMLInputElement).checked);
  // The two radios of a consent, in document order: first the one that agrees, then the one that
  // refuses.
  const [yes, no, none] = [
    [true, false],
    [false, true],
    [false, false],
  ];
  await vi.waitFor(() => expect(getChosen()).toEqual([yes, no, no, no, yes, none, yes, no].flat()));
  await expect.element(page.getByRole('button', { name: 'Salva' })).toBeDisabled();

  // The label was given with `<b>` tags. The group is found by the bare words only if they were
  // rendered as markup.
  const profiling = page.getByRole('radiogroup', { name: 'Vorrei proposte' });
  await profiling.getByText('Non acconsento').click();
  await save();
  expect(requests).toEqual([]); // nobody has decided about text messages
  // `exact` keeps "Non acconsento" out, and `nth` counts from 0, so 5 is the sixth consent, the
  // `none` above.
  await page.getByText('Acconsento', { exact: true }).nth(5).click();
  await save();
  // The server sent booleans, but the body carries strings, for untouched consents as well as for
  // tapped ones.
  expect(readBody()).toMatchObject({
    flagComunicationFlag: 'true',
    flagComunicationEmailFlag: 'true',
    flagTraditionalMailFlag: 'true',
    flagComunicationSmsMmsFlag: 'true',
    flagProfilationFlag: 'false',
  });
  requests.shift()!.answer({ messages: [] });
  await vi.waitFor(() => expect(viewstack.size()).toBe(0));
  expect(user.privacy.get('flagProfilationFlag')).toBe('false');
});

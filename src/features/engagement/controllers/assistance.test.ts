/*
 * Runs chat() from the availability check to the consent dialog and the opening of the chat,
 * against a live chat service made of plain functions. The service writes the fields and entities
 * it is given into shared arrays, and the variables below decide whether an agent is free and
 * whether the shopper is signed in. They are reset before each test, and a test changes them
 * before it calls chat().
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { type Context, context, REQUEST_TIME, ViewStack } from '#framework';
import { type LiveChat, type PrechatEntity, type PrechatField, recordPlatform } from '#platform';
import { Configuration, loadConfiguration } from '#shell';
import { User } from '../../account/models/User';
import { chat } from './assistance';

const alert = vi.fn();
const openLiveAgentChat = vi.fn<LiveChat['openLiveAgentChat']>();
let fields: PrechatField[];
let entities: PrechatEntity[];
/**
 * A promise that never settles plays a service that never answers.
 */
let isAvailable: boolean | Promise<boolean>;
let isLoggedIn: boolean;

beforeEach(() => {
  vi.clearAllMocks();
  loadConfiguration();
  fields = [];
  entities = [];
  isAvailable = true;
  isLoggedIn = false;
  context.viewstack?.destroy();
  Object.assign(context, {
    auth: { isLoggedIn: () => isLoggedIn },
    configuration: new Configuration({ chatTimeStart: '0', chatTimeEnd: '24' }),
    dialogs: { alert },
    viewstack: new ViewStack(),
  } as unknown as Context);
  document.body.replaceChildren(context.viewstack.el);
  recordPlatform({
    liveChat: {
      KEYBOARD_TYPE_EMAIL_ADDRESS: 7,
      AUTOCORRECTION_TYPE_NO: 1,
      // Fails in every test, which shows that chat() goes by the availability alone and not by the
      // initialization.
      initialize: () => Promise.reject(new Error('offline')),
      clearPrechatFields() {},
      addPrechatField: field => fields.push(field),
      clearPrechatEntities() {},
      addPrechatEntity: entity => entities.push(entity),
      determineAvailability: async () => isAvailable,
      openLiveAgentChat,
    },
  });
});

/**
 * Without `exact`, "Accetto" would match "Non accetto" as well.
 */
const press = (name: string) => page.getByRole('button', { name, exact: true }).click();

test('who is signed in is asked for the topic only, and found in the CRM', async () => {
  openLiveAgentChat.mockResolvedValue();
  isLoggedIn = true;
  context.user = new User({ firstName: 'Eva', lastName: null, email: 'eva@example.com' });
  chat();
  await press('Accetto');
  const asked = () => fields.filter(({ type }) => type !== 'hidden').map(({ label }) => label);
  const searched = () =>
    entities.flatMap(({ fieldMap }) =>
      fieldMap.filter(({ doFind }) => doFind).map(({ fieldName }) => fieldName),
    );
  expect(openLiveAgentChat).toHaveBeenCalledOnce();
  // The last name is asked for because this user has none; the first name and email are known and
  // therefore not asked.
  expect(asked()).toEqual(['Cognome', 'Argomento']);
  expect(searched()).toEqual(['Email_Hybris__c', 'FirstName', 'LastName', 'Email']);

  fields = [];
  entities = [];
  isLoggedIn = false;
  chat();
  await press('Non accetto');
  expect(asked()).toEqual(['Nome', 'Cognome', 'Email', 'Argomento']);
  expect(searched()).toEqual([]);
  // Still the one call from before: declining the terms opens nothing.
  expect(openLiveAgentChat).toHaveBeenCalledOnce();
});

test('a chat that does not open says so, before or after the terms', async () => {
  const busy = /elevato numero di persone in attesa/;
  const onEnd = vi.fn();
  isAvailable = false;
  chat(onEnd);
  // With no agent free, the terms are never shown and the callback hears false straight away.
  await vi.waitFor(() => expect(onEnd).toHaveBeenCalledExactlyOnceWith(false));
  expect(alert.mock.lastCall![0]).toMatch(busy);

  isAvailable = true;
  openLiveAgentChat.mockRejectedValue(new Error('The chat is closed'));
  chat();
  await press('Accetto');
  // One alert from the first half, one from the chat that refused to open after consent.
  await vi.waitFor(() => expect(alert).toHaveBeenCalledTimes(2));
});

test('a service that never answers holds nobody up for good', async () => {
  vi.useFakeTimers();
  isAvailable = new Promise(() => {});
  const onEnd = vi.fn();
  chat(onEnd);
  // Fires the timer that races against the service; the async variant also lets the promises in
  // between settle.
  await vi.advanceTimersByTimeAsync(REQUEST_TIME);
  vi.useRealTimers();
  expect(onEnd).toHaveBeenCalledExactlyOnceWith(false);
  expect(alert).toHaveBeenCalledOnce();
});

import { $, Cache, call, context, env, Network, Settings } from '#framework';
import {
  type Collections,
  Configuration,
  isTaxCode,
  loadConfiguration,
  onSessionEnd,
} from '#shell';
import { shop } from '../../../../demo/server';
import { fetchUser } from '../../../boot/fetchUser';
import { EncryptionHelper } from '../../account/models/EncryptionHelper';
import { HybrisAuth } from '../../account/models/HybrisAuth';
import { HybrisSync } from '../../account/models/HybrisSync';
import { Geolocation } from '../../stores/models/Geolocation';
import { leaveCart } from './loadCart';

/** What can happen to a request, as status and text: it may never reach the shop, or do so in vain. */
export const faults = {
  'no connection': [0, 'error'],
  'a lost answer': [0, 'timeout'],
  'a broken server': [500, 'error'],
  'a token that has run out': [401, 'error'],
} as const;

export type Fault = keyof typeof faults;

/** The requests of the app since somebody emptied the list, such as "GET /users/...". */
export const sent: string[] = [];

const allFaults = { ...faults, 'a refusal': [400, 'error'] } as const;

/** A browser sends a request twice when its connection breaks before the answer to the first. */
type AnyFault = keyof typeof allFaults | 'a repetition';

let planned: { fault: AnyFault; place: number | string } | undefined;

/**
 * Lets a fault meet the request that will have this place in `sent`, or whose path ends so; without
 * one all is well again.
 */
export function planFault(fault?: AnyFault, place: number | string = 0) {
  planned = fault && { fault, place };
}

function takeFault(path: string) {
  const { fault, place } = planned ?? {};
  const isMet =
    typeof place === 'string' ? path.split('?')[0]!.endsWith(place) : place === sent.length;
  return isMet ? fault : undefined;
}

/**
 * For tests of the models against the real demo shop, in this page: connects the app with it, and
 * installs what the models need on the context.
 */
export function connectShop() {
  $.ajaxTransport('json', ({ type, url, data, contentType }) => ({
    async send(_headers, complete) {
      const path = url!.replace(location.origin, '');
      const fault = takeFault(path);
      sent.push(`${type} ${path}`);
      const ask = () =>
        shop.request(path, {
          method: type,
          headers: { 'Content-Type': String(contentType) },
          body: (data as string) || null,
        });
      if (fault === 'a repetition') await ask();
      else if (fault) {
        await (fault === 'a lost answer' && ask()); // nothing fails before it was sent
        const [status, text] = allFaults[fault];
        return complete(status, text, { text: '{}' });
      }
      const response = await ask();
      complete(response.status, 'success', { text: await response.text() });
    },
    abort() {},
  }));

  loadConfiguration();
  context.cache = new Cache();
  context.settings = new Settings();
  context.network = new Network(context);
  new HybrisSync(context).inject();
  context.configuration = new Configuration();
  context.collections = {} as Collections;
  context.geolocation = new Geolocation();
  context.encryptionHelper = new EncryptionHelper();
}

/** Begins a run of the app. What the device has stored is still there. */
export function beginRun() {
  context.network.clear();
  delete context.user;
  delete context.cart;
  delete context.order;
  context.auth = new HybrisAuth(context, {
    clientId: env.API_CLIENT_ID,
    secret: env.API_CLIENT_SECRET,
    tokenUrl: `${location.origin}/b2ccommercews/oauth/token?site=zel`,
    socialRegistrationUrl: '/?',
    expireMeasure: 'seconds',
    fetchUser,
  });
  context.auth.on('ended', onSessionEnd);
  context.auth.on('logout', leaveCart);
}

export function signIn(username: string, { silent = false } = {}) {
  return call(done => context.auth.login({ username, password: 'Prova-1234' }, done, silent));
}

let taxCodes = 0;

/** A fiscal code for a new shopper: nobody else may have it. */
export function createTaxCode() {
  taxCodes += 1;
  const letters = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'];
  return letters.map(letter => `PRVNNA${49 + taxCodes}M41F205${letter}`).find(isTaxCode)!;
}

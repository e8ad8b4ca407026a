/*
 * Plays the change of a profile picture through with a pretended phone and held requests, and
 * checks what is sent and which notices appear. The full run answers three requests in turn; the
 * other cases stop early and must send nothing.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type Context, context, pubsub } from '#framework';
import { type Platform, recordPlatform } from '#platform';
import { loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import { User } from '../../account/models/User';
import { changePicture } from './changePicture';

const requests = holdRequests();
const notices = vi.fn();
let user: User;

beforeEach(() => {
  vi.clearAllMocks();
  // Emptied in place, because the fixture keeps adding to this very array.
  requests.length = 0;
  loadConfiguration();
  context.auth = { isLoggedIn: () => true } as Context['auth'];
  user = new User({ uid: 'eva@example.com' });
  pubsub.on('notify', notices);
  pubsub.on('error', notices);
});

afterEach(() => void pubsub.off());

/**
 * Button 2 stands for the album. The full run and the variations below all start from these
 * answers.
 */
const phone: Platform = {
  actionSheet: { choose: async () => 2 },
  camera: { getPicture: async () => 'file:///photo.jpg' },
  cropper: { crop: async () => 'data:image/jpeg;base64,AA==' },
};

test('a picture from the album is cut out, sent, and shown when the profile is read again', async () => {
  const calls = recordPlatform(phone);
  const changed = changePicture(user);
  await vi.waitFor(() => expect(requests).toHaveLength(1));
  // The call left out here is the first one, to the action sheet.
  expect(calls.slice(1)).toEqual([
    [
      'camera.getPicture',
      { source: 'album', quality: 50, width: 1024, height: 720, isFront: true },
    ],
    ['cropper.crop', 'file:///photo.jpg'],
  ]);
  expect(JSON.parse(requests[0]!.data!)).toEqual({ picture: 'data:image/jpeg;base64,AA==' });
  requests.shift()!.answer({ message: 'La tua foto è stata salvata' });
  await vi.waitFor(() => expect(requests).toHaveLength(1));
  requests.shift()!.answer({ profilePicture: 'https://zelvaro.example/eva.jpg' });
  expect(user.get('profilePicture')).toBe('https://zelvaro.example/eva.jpg');
  // While no request has come, `shift()` gives undefined and the call on it throws, which makes
  // `waitFor` try again.
  await vi.waitFor(() => requests.shift()!.answer({}));
  await changed;
  expect(notices.mock.calls).toEqual([[{ message: 'La tua foto è stata salvata' }]]);
});

/**
 * From the camera this failure is silent, as it counts as giving up; from the cropper it leads to
 * an error notice.
 */
const fail = async () => {
  throw new Error('20');
};

test.each<[string, Platform, string[][]]>([
  ['the phone has no such sheet', { actionSheet: undefined }, []],
  ['the shopper cancels', { actionSheet: { choose: async () => 3 } }, []],
  ['the shopper takes no picture', { camera: { getPicture: fail } }, []],
  ['the shopper gives up cutting', { cropper: { crop: async () => undefined } }, []],
  ['the picture is broken', { cropper: { crop: fail } }, [["Impossibile ritagliare l'immagine"]]],
])('nothing is sent when %s', async (_case, services, expected) => {
  recordPlatform(phone);
  const { platform } = await import('#platform');
  // Replaces one service of the phone set up above, so that the steps before it still succeed.
  Object.assign(platform, services);
  await changePicture(user);
  expect(requests).toEqual([]);
  expect(notices.mock.calls).toEqual(expected);
});

import { __, ask, call, pubsub } from '#framework';
import { platform } from '#platform';
import { coverApp, whileBusy } from '#shell';
import type { User } from '../../account/models/User';

const request = { quality: 50, width: 1024, height: 720, isFront: true };

/** Lets the shopper take or choose a picture, cut it out, and show it as their own. */
export async function changePicture(user: User) {
  const button = await platform.actionSheet?.choose({
    buttons: [__('Camera'), __('Galleria')],
    cancelButton: __('Annulla'),
    position: [20, 40],
  });
  if (button !== 1 && button !== 2) return;

  const picture = await getPicture(button === 1 ? 'camera' : 'album');
  const part = picture && (await cutOut(picture));
  if (part) await whileBusy(save(user, part));
}

/** Nothing when the shopper gives up, or has no camera. */
async function getPicture(source: 'camera' | 'album') {
  coverApp(new Promise(resolve => setTimeout(resolve, 500))); // until the camera has opened
  try {
    return await platform.camera?.getPicture({ ...request, source });
  } catch {
    return undefined;
  }
}

async function cutOut(picture: string) {
  try {
    return await platform.cropper?.crop(picture);
  } catch {
    pubsub.trigger('error', __("Impossibile ritagliare l'immagine"));
  }
}

async function save(user: User, picture: string) {
  const answer = await call(done => user.saveProfilePicture(picture, done));
  pubsub.trigger('notify', answer as object);
  // The server has the picture: if its address can't be read now, it comes at the next start.
  await ask(handlers => user.fetch({ waitForAll: false, ...handlers })).catch(() => {});
}

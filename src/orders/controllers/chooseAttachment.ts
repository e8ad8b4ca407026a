import { __ } from '../../framework';
import { chooseFile, platform } from '../../platform';

/** What the server takes. */
export const acceptedTypes = [
  'application/x-tar',
  'application/vnd.rar',
  'application/gzip',
  'text/plain',
  'application/msword',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  'image/png',
  'image/jpeg',
  'image/gif',
  'application/zip',
  'application/pdf',
];

/** Large enough to show a scratch. */
const photo = { source: 'camera', quality: 80, width: 2048, height: 2048 } as const;

/** Lets the shopper take a photo, or choose a file. Answers nothing when they give up. */
export async function chooseAttachment() {
  const { actionSheet, camera } = platform;
  if (!actionSheet || !camera) return chooseFile({ accept: acceptedTypes.join() });
  const button = await actionSheet.choose({
    buttons: [__('Scatta una foto'), __('Scegli un file')],
    cancelButton: __('Annulla'),
  });
  if (button === 1) return takePhoto();
  return button === 2 ? chooseFile({ accept: acceptedTypes.join() }) : undefined;
}

async function takePhoto() {
  try {
    const address = await platform.camera!.getPicture(photo);
    const picture = await (await fetch(address)).blob();
    URL.revokeObjectURL(address);
    const time = new Date().toISOString().slice(0, 19).replace(/\D/g, '');
    return new File([picture], `foto-${time}.jpg`, { type: picture.type });
  } catch {
    return undefined; // no camera, or no wish
  }
}

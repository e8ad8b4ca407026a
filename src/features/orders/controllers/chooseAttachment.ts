import { __ } from '#framework';
import { chooseFile, platform } from '#platform';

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
    const picture = new Image();
    picture.src = await platform.camera!.getPicture(photo);
    await picture.decode();
    const time = new Date().toISOString().slice(0, 19).replace(/\D/g, '');
    return new File([await writePicture(picture)], `foto-${time}.jpg`, { type: 'image/jpeg' });
  } catch {
    return undefined; // no camera, or no wish
  }
}

/** Pages may show what the camera has saved, but not read the file. */
function writePicture(picture: HTMLImageElement) {
  const canvas = document.createElement('canvas');
  canvas.width = picture.naturalWidth;
  canvas.height = picture.naturalHeight;
  canvas.getContext('2d')!.drawImage(picture, 0, 0);
  return new Promise<Blob>(resolve => {
    canvas.toBlob(file => resolve(file!), 'image/jpeg', photo.quality / 100);
  });
}

import { startCamera, stopCamera } from './cameraPicture';
import { roomPicture } from './roomPicture';

/** What a model stands before: the picture of the camera or, without one, a room's photograph. */
export interface Backdrop {
  element: HTMLVideoElement | HTMLImageElement;
  getSize(): { width: number; height: number };
  /** Along the longer side, in degrees. */
  fieldOfView: number;
  /** How far one can see its floor, in metres. */
  depth: number;
  /** Whether the picture changes with the way in which the device is held. */
  isLive: boolean;
  close(): void;
}

export async function openBackdrop(): Promise<Backdrop> {
  const video = await startCamera();
  return video ? showCamera(video) : showRoom();
}

function showCamera(element: HTMLVideoElement): Backdrop {
  return {
    element,
    getSize: () => ({ width: element.videoWidth, height: element.videoHeight }),
    fieldOfView: 66, // of most phones
    depth: 6,
    isLive: true,
    close: () => stopCamera(element),
  };
}

async function showRoom(): Promise<Backdrop> {
  const element = new Image();
  element.className = 'camera-picture';
  element.alt = '';
  element.src = roomPicture.address;
  await element.decode();
  document.body.prepend(element);
  return {
    element,
    getSize: () => ({ width: element.naturalWidth, height: element.naturalHeight }),
    fieldOfView: roomPicture.fieldOfView,
    depth: 3.6,
    isLive: false,
    close: () => element.remove(),
  };
}

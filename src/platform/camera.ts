import { chooseFile } from './chooseFile';

export interface PictureRequest {
  source: 'camera' | 'album';
  /** Of the file, from 1 to 100. */
  quality: number;
  /** What the picture is made to fit into, in pixels. */
  width: number;
  height: number;
  /** Begins with the camera that looks at whoever holds the phone. */
  isFront?: boolean;
}

/** The phone's camera, and the pictures that were taken with it. */
export interface Camera {
  /** The address of the file with the picture, turned upright. Fails when the person gives up. */
  getPicture(request: PictureRequest): Promise<string>;
}

/** A phone's browser opens the camera or the album, any other one asks for a file. */
export async function getPicture({ source, isFront, quality, ...frame }: PictureRequest) {
  const capture = isFront ? 'user' : 'environment';
  const file = await chooseFile({
    accept: 'image/*',
    capture: source === 'camera' ? capture : undefined,
  });
  if (!file) throw new Error('cancelled');
  const picture = await createImageBitmap(file).catch(() => undefined);
  if (!picture) return URL.createObjectURL(file); // whoever shows it will say that it can't be read
  const scale = Math.min(1, frame.width / picture.width, frame.height / picture.height);
  const canvas = document.createElement('canvas');
  canvas.width = picture.width * scale;
  canvas.height = picture.height * scale;
  canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height);
  return new Promise<string>(resolve => {
    const save = (smaller: Blob | null) => resolve(URL.createObjectURL(smaller ?? file));
    canvas.toBlob(save, 'image/jpeg', quality / 100);
  });
}

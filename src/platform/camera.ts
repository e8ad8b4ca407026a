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
  const file = await chooseFile(source, isFront);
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

function chooseFile(source: PictureRequest['source'], isFront?: boolean) {
  return new Promise<File>((resolve, reject) => {
    const input = document.createElement('input');
    input.type = 'file';
    input.accept = 'image/*';
    if (source === 'camera') input.capture = isFront ? 'user' : 'environment';
    input.onchange = () => resolve(input.files![0]!);
    input.oncancel = () => reject(new Error('cancelled'));
    input.click();
  });
}

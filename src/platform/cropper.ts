import { html, render } from 'lit-html';
import './cropper.css';

/** Lets the person choose the part of a picture to use. */
export interface Cropper {
  /** That part as a data URL; nothing when they gave up. */
  crop(address: string): Promise<string | undefined>;
}

interface CropDialog {
  canvas: HTMLCanvasElement;
  onZoom(zoom: number): void;
  onCancel(): void;
  onDone(): void;
}

const cropDialog = ({ canvas, onZoom, onCancel, onDone }: CropDialog) => html`
  ${canvas}
  <input
    type="range"
    min="1"
    max="4"
    step="0.01"
    value="1"
    aria-label="Ingrandisci la foto"
    @input=${({ target }: Event) => onZoom((target as HTMLInputElement).valueAsNumber)}
  >
  <div class="buttons">
    <button @click=${onCancel}>Annulla</button>
    <button @click=${onDone}>Usa la foto</button>
  </div>`;

/** Of the picture that comes out: a square. */
const size = 512;

/** How far an arrow key moves the picture. */
const step = 16;

const arrows: Record<string, [x: number, y: number]> = {
  ArrowLeft: [-step, 0],
  ArrowRight: [step, 0],
  ArrowUp: [0, -step],
  ArrowDown: [0, step],
};

/** For a browser, which has none: the picture moves under a round window. */
export async function crop(address: string) {
  const picture = new Image();
  picture.src = address;
  await picture.decode();
  const window = createWindow(picture);

  return new Promise<string | undefined>(resolve => {
    const dialog = document.createElement('dialog');
    dialog.className = 'native-cropper';
    dialog.ariaLabel = 'Ritaglia la foto';
    const content = cropDialog({
      canvas: window.canvas,
      onZoom: window.zoomTo,
      onCancel: () => dialog.close(),
      onDone() {
        resolve(window.canvas.toDataURL('image/jpeg', 0.9));
        dialog.close();
      },
    });
    render(content, dialog);
    dialog.addEventListener('close', () => {
      dialog.remove();
      resolve(undefined);
    });
    document.body.append(dialog);
    dialog.showModal();
  });
}

/** A square part of the picture, which a finger, a mouse or the arrow keys move. */
function createWindow(picture: HTMLImageElement) {
  const canvas = document.createElement('canvas');
  canvas.width = size;
  canvas.height = size;
  canvas.tabIndex = 0;
  canvas.role = 'img';
  canvas.ariaLabel = 'La tua foto: si sposta con le frecce';
  const { naturalWidth: width, naturalHeight: height } = picture;
  const center = { x: width / 2, y: height / 2 };
  let side = Math.min(width, height);

  const draw = () => {
    const half = side / 2;
    center.x = Math.min(Math.max(center.x, half), width - half);
    center.y = Math.min(Math.max(center.y, half), height - half);
    const source = [center.x - half, center.y - half, side, side] as const;
    canvas.getContext('2d')!.drawImage(picture, ...source, 0, 0, size, size);
  };
  /** By pixels of the canvas. */
  const move = (x: number, y: number) => {
    center.x -= (x * side) / size;
    center.y -= (y * side) / size;
    draw();
  };

  canvas.onpointerdown = ({ pointerId }) => canvas.setPointerCapture(pointerId);
  canvas.onpointermove = ({ pointerId, movementX, movementY }) => {
    const scale = size / canvas.clientWidth;
    if (canvas.hasPointerCapture(pointerId)) move(movementX * scale, movementY * scale);
  };
  canvas.onkeydown = event => {
    const direction = arrows[event.key];
    if (!direction) return;
    event.preventDefault();
    move(...direction);
  };
  draw();
  return {
    canvas,
    zoomTo(zoom: number) {
      side = Math.min(width, height) / zoom;
      draw();
    },
  };
}

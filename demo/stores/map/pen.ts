import { type Box, clipLine, clipRing, type Line, widen } from './lines.ts';
import { type Point, worldSize } from './projection.ts';

/** A part of the map, in pixels of the whole map at this zoom. */
export interface View {
  /** 0 shows the whole earth in 256 pixels. Each further step doubles them. */
  zoom: number;
  left: number;
  top: number;
  width: number;
  height: number;
}

export type Pen = ReturnType<typeof createPen>;

/** Turns lines on the map into paths of a drawing that shows the view. */
export function createPen({ zoom, left, top, width, height }: View) {
  const scale = (256 * 2 ** zoom) / worldSize;
  const box: Box = {
    left: left / scale,
    top: top / scale,
    right: (left + width) / scale,
    bottom: (top + height) / scale,
  };
  // Wide lines and their ends reach into the view from outside.
  const surroundings = widen(box, 24 / scale);

  function place([x, y]: Point): Point {
    return [round(x * scale - left), round(y * scale - top)];
  }

  /** Leaves out points that would fall on the one before. */
  function write(line: Line) {
    let [lastX, lastY] = [Number.NaN, Number.NaN];
    const steps = line.flatMap(point => {
      const [x, y] = place(point);
      if (Math.abs(x - lastX) + Math.abs(y - lastY) < 0.8) return [];
      [lastX, lastY] = [x, y];
      return `${x} ${y}`;
    });
    return `M${steps.join('L')}`;
  }

  return {
    zoom,
    scale,
    box,
    surroundings,
    place,
    writeLine: (line: Line) => clipLine(line, surroundings).map(write).join(''),
    writeArea(ring: Line) {
      const visible = clipRing(ring, surroundings);
      return visible.length > 2 ? `${write(visible)}z` : '';
    },
  };
}

function round(pixels: number) {
  return Math.round(pixels * 10) / 10;
}

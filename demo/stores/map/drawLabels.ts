import type { Town } from './geography.ts';
import { type Box, overlap, widen } from './lines.ts';
import { names, styles } from './names.ts';
import type { Pen } from './pen.ts';
import { type Point, project } from './projection.ts';

interface Label {
  text: string;
  point: Point;
  size: number;
  color: string;
  /** The higher, the sooner it finds room. */
  priority: number;
  /** Between the letters. */
  spacing?: number;
  isItalic?: boolean;
  /** The colour around the letters: white unless given. */
  halo?: string;
  isBold?: boolean;
  /** A dot marks the place. The name stands below, as the pin of a store would hide it above. */
  hasDot?: boolean;
}

/** The names that have room. A more important one takes it, even from one that has none itself. */
export function drawLabels(pen: Pen, towns: Town[]) {
  // Names from outside may reach into the view, and what covers these lies farther out still.
  const surroundings = widen(pen.box, 400 / pen.scale);
  const labels = [...describeNames(pen.zoom), ...describeTowns(pen.zoom, towns)]
    .map(label => ({ ...label, box: measureLabel(label, pen.scale) }))
    .filter(({ box }) => overlap(box, surroundings));
  return labels
    .filter(({ box }) => overlap(box, pen.box))
    .filter(
      ({ box, priority }) =>
        !labels.some(other => other.priority > priority && overlap(other.box, box)),
    )
    .map(label => drawLabel(pen, label))
    .join('');
}

function describeNames(zoom: number): Label[] {
  return Object.entries(styles).flatMap(([kind, { zooms, ...style }]) => {
    if (zoom < zooms[0] || zoom > zooms[1]) return [];
    return names[kind as keyof typeof names].map(([text, latitude, longitude]) => ({
      text,
      point: project({ latitude, longitude }),
      ...style,
    }));
  });
}

/** The nearer one looks, the smaller a town may be. In its streets, their names take over. */
function describeTowns(zoom: number, towns: Town[]): Label[] {
  if (zoom > 14) return [];
  const leastPopulation = 600_000 / 3 ** (zoom - 5);
  return towns
    .filter(({ population }) => population > leastPopulation)
    .map(({ name, point, population }) => {
      const priority = Math.log10(population / leastPopulation);
      return {
        text: name,
        point,
        priority,
        size: Math.round(11 + Math.min(priority, 2.5) * 1.8),
        color: priority > 0.8 ? '#2b2630' : '#50475e',
        isBold: priority > 1.5,
        hasDot: true,
      };
    });
}

/** With some room around it. Letters are taken for equally wide. */
function measureLabel({ text, point, size, spacing = 0, hasDot }: Label, scale: number): Box {
  const [x, y] = point;
  const width = (text.length * (size * 0.62 + spacing)) / 2 + 4;
  return {
    left: x - width / scale,
    top: y - (hasDot ? 6 : size) / scale,
    right: x + width / scale,
    bottom: y + (hasDot ? size * 1.5 + 6 : size) / scale,
  };
}

function drawLabel(pen: Pen, { text, point, size, color, ...look }: Label) {
  const [x, y] = pen.place(point);
  const baseline = y + size * (look.hasDot ? 1.3 : 0.35);
  const name = `
    <text x="${x}" y="${baseline.toFixed(1)}" fill="${color}" font-size="${size}"
      font-weight="${look.isBold ? 700 : 500}" font-style="${look.isItalic ? 'italic' : 'normal'}"
      letter-spacing="${look.spacing ?? 0}" stroke="${look.halo ?? '#fff'}">${text}</text>`;
  if (!look.hasDot) return name;
  return `${name}
    <circle cx="${x}" cy="${y}" r="2.6" fill="#fff" stroke="${color}" stroke-width="1.6"
      paint-order="normal"/>`;
}

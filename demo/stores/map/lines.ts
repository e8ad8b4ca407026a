/*
 * Holds the geometry that the drawing modules share: boxes, and lines as lists of points. Boxes
 * give a quick test of what is near, clipping drops what lies outside, and smoothing rounds what
 * is left. The functions return new values and leave the lines they are given unchanged.
 */
import type { Point } from './projection.ts';

export type Line = Point[];

/** An upright rectangle. */
export interface Box {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/**
 * Needs at least one point, from which the box grows.
 */
export function measureBox(line: Line): Box {
  const box = { left: line[0]![0], top: line[0]![1], right: line[0]![0], bottom: line[0]![1] };
  for (const [x, y] of line) {
    box.left = Math.min(box.left, x);
    box.top = Math.min(box.top, y);
    box.right = Math.max(box.right, x);
    box.bottom = Math.max(box.bottom, y);
  }
  return box;
}

export function widen({ left, top, right, bottom }: Box, margin: number): Box {
  return { left: left - margin, top: top - margin, right: right + margin, bottom: bottom + margin };
}

/**
 * Boxes that only share an edge don't overlap, but a single point strictly inside a box does.
 */
export function overlap(one: Box, other: Box) {
  return (
    one.left < other.right &&
    one.right > other.left &&
    one.top < other.bottom &&
    one.bottom > other.top
  );
}

/** Cuts the corners off a line, so many times: in the end it bends where it had angles. */
export function smooth(line: Line, times: number, isClosed = false): Line {
  if (times === 0) return line;
  const cut = line.flatMap((point, place): Line => {
    // From 0 to 8, an edge keeps the points 2 and 6. A closed line also cuts the edge from its
    // last point to its first.
    const next = line[place + 1] ?? (isClosed ? line[0] : undefined);
    return next ? [mix(point, next, 0.25), mix(point, next, 0.75)] : [];
  });
  // An open line keeps its two ends, or roads would shrink away from their towns with each pass.
  return smooth(isClosed ? cut : [line[0]!, ...cut, line.at(-1)!], times - 1, isClosed);
}

export function mix([x, y]: Point, [otherX, otherY]: Point, share: number): Point {
  return [x + (otherX - x) * share, y + (otherY - y) * share];
}

/** What lies inside the box of the area that a ring encloses: side by side, the ring is cut off. */
export function clipRing(ring: Line, { left, top, right, bottom }: Box): Line {
  const sides: [isInside: (point: Point) => boolean, axis: 0 | 1, edge: number][] = [
    [([x]) => x >= left, 0, left],
    [([x]) => x <= right, 0, right],
    [([, y]) => y >= top, 1, top],
    [([, y]) => y <= bottom, 1, bottom],
  ];
  // Each side cuts what the side before has left. A ring wholly outside ends up empty.
  return sides.reduce((line, [isInside, axis, edge]) => {
    const clipped: Line = [];
    // Starting from the last point includes the edge that closes the ring.
    let last = line.at(-1);
    for (const point of line) {
      if (isInside(point) !== isInside(last!)) {
        // With the edge at 10, a step from 4 to 16 is cut at 0.5. The divisor isn't zero, as the
        // two points lie on different sides.
        const share = (edge - last![axis]) / (point[axis] - last![axis]);
        clipped.push(mix(last!, point, share));
      }
      if (isInside(point)) clipped.push(point);
      last = point;
    }
    return clipped;
  }, ring);
}

/** The pieces of a line that come near the box. */
export function clipLine(line: Line, box: Box): Line[] {
  const pieces: Line[] = [];
  let isOpen = false;
  line.slice(1).forEach((point, place) => {
    // The slice has dropped the first point, so the same index finds the point before.
    const last = line[place]!;
    const isNear = touches(last, point, box);
    if (isNear && isOpen) pieces.at(-1)!.push(point);
    else if (isNear) pieces.push([last, point]);
    isOpen = isNear;
  });
  return pieces;
}

/**
 * Compares the box around the segment, so a slanting one that just misses a corner counts as near
 * too.
 */
function touches([x, y]: Point, [otherX, otherY]: Point, { left, top, right, bottom }: Box) {
  return (
    Math.min(x, otherX) <= right &&
    Math.max(x, otherX) >= left &&
    Math.min(y, otherY) <= bottom &&
    Math.max(y, otherY) >= top
  );
}

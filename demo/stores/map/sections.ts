/*
 * Spares close views the work of going through the whole geography. The map is divided into
 * squares, and what lies in or around one is cut out on first use, then kept for later views that
 * begin there. The key names only the square, so all calls must pass the same geography.
 */
import type { Geography, Outline } from './geography.ts';
import { type Box, clipRing, overlap, smooth, widen } from './lines.ts';

/** Some 120 km. */
const sectionSize = 2 ** 15;
const sections = new Map<string, Geography>();

/** What a view may need to draw: from near, only what lies around it. */
export function findNearby(whole: Geography, view: Box) {
  if (view.right - view.left > sectionSize / 2) return whole;
  // A view that begins at 70,000 falls into column 2, which starts at 65,536; its cut reaches from
  // 32,768 to 131,072.
  const [column, row] = [Math.floor(view.left / sectionSize), Math.floor(view.top / sectionSize)];
  const key = `${column} ${row}`;
  const section = sections.get(key) ?? cutSection(whole, column * sectionSize, row * sectionSize);
  sections.set(key, section);
  return section;
}

function cutSection(whole: Geography, left: number, top: number): Geography {
  // Views may reach out of the section, and names into it.
  const box = widen(
    { left, top, right: left + sectionSize, bottom: top + sectionSize },
    sectionSize,
  );
  const isNear = (one: { box: Box }) => overlap(one.box, box);
  // Only the smooth line is clipped; the plain one stays whole.
  const cut = ({ smoothLine, ...outline }: Outline) => ({
    ...outline,
    smoothLine: smooth(clipRing(smoothLine, box), 1, true),
  });
  return {
    land: whole.land.filter(isNear).map(cut),
    lakes: whole.lakes.filter(isNear),
    rivers: whole.rivers.filter(isNear),
    countries: whole.countries.filter(isNear),
    regions: whole.regions.filter(isNear),
    provinces: whole.provinces.filter(isNear),
    towns: whole.towns.filter(({ point: [x, y] }) =>
      overlap({ left: x, top: y, right: x, bottom: y }, box),
    ),
    roads: whole.roads.filter(isNear),
  };
}

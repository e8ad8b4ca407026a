/** What the products are made in, by the names that shoppers read. */
export const colors = {
  Nero: '#2d3037',
  Grigio: '#767b87',
  Argento: '#c8ccd4',
  Bianco: '#f1f2f5',
  Blu: '#2f5c9e',
  Azzurro: '#8dc1e4',
  Verde: '#4f8f72',
  Menta: '#a9d9c4',
  Giallo: '#f2c14e',
  Arancione: '#ee8a3f',
  Rosso: '#c63a42',
  Rosa: '#ecb4bf',
  Viola: '#8a78b6',
  Oro: '#d8bd8d',
} as const;

export type Color = keyof typeof colors;

/** A colour with a share (0 to 1) of another one in it. */
export function mix(color: string, other: string, share: number) {
  const parts = [1, 3, 5].map(start => {
    const [own, foreign] = [color, other].map(hex =>
      Number.parseInt(hex.slice(start, start + 2), 16),
    );
    const part = Math.round(own! * (1 - share) + foreign! * share);
    return part.toString(16).padStart(2, '0');
  });
  return `#${parts.join('')}`;
}

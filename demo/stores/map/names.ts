/**
 * Holds the names that maps show beside the towns, and how each kind is written. The labels take
 * both tables by the same keys: a style says at which zooms its kind appears, and each name then
 * becomes a label with that style. Where labels overlap, the higher priority wins, and equal ones
 * both stay. So regions and foreign cities, with low values, give way to larger towns, while seas
 * and countries hardly ever do.
 */
interface Style {
  /**
   * In pixels, at every zoom. It also decides how much room a name claims: PUGLIA, with size 10
   * and spacing 1, takes about 25.6 pixels to each side of its centre.
   */
  size: number;
  color: string;
  /** The first and the last zoom at which it is shown. */
  zooms: [number, number];
  /** The higher, the sooner it finds room. A town's is 1 when it is ten times as large as needed. */
  priority: number;
  /** Between the letters. */
  spacing?: number;
  isItalic?: boolean;
  /**
   * Seas use the colour of the water on the map, so that their halo doesn't show. The two have to
   * change together.
   */
  halo?: string;
  /**
   * Moves the name below its point and makes the room it claims reach further down.
   */
  hasDot?: boolean;
}

/** How a name is written depends on what it belongs to. */
export const styles: Record<'sea' | 'country' | 'region' | 'city', Style> = {
  sea: {
    size: 13,
    color: '#5f8ba8',
    zooms: [5, 9],
    priority: 3,
    spacing: 0.5,
    isItalic: true,
    halo: '#c9dfee',
  },
  country: { size: 12, color: '#847e8e', zooms: [5, 8], priority: 3, spacing: 2 },
  region: { size: 10, color: '#9a93a6', zooms: [7, 8], priority: 0.5, spacing: 1 },
  city: { size: 12, color: '#50475e', zooms: [6, 12], priority: 0.4, hasDot: true },
};

/**
 * Latitude comes first here, whereas a point on the map starts with x, which follows from the
 * longitude.
 */
type Name = [text: string, latitude: number, longitude: number];

/** What else has a name on the maps, beside the towns of Italy. */
export const names: Record<keyof typeof styles, Name[]> = {
  sea: [
    ['Mar Ligure', 43.5, 8.9],
    ['Mar Tirreno', 40.0, 12.1],
    ['Mare Adriatico', 43.2, 14.9],
    ['Mar Ionio', 38.4, 17.9],
    ['Mar di Sardegna', 40.2, 6.9],
    ['Canale di Sicilia', 37.0, 11.9],
  ],
  country: [
    ['FRANCIA', 45.4, 4.4],
    ['SVIZZERA', 46.85, 8.0],
    ['AUSTRIA', 47.35, 13.4],
    ['SLOVENIA', 46.05, 14.85],
    ['CROAZIA', 45.35, 16.2],
    ['BOSNIA', 44.2, 17.8],
    ['GERMANIA', 49.2, 10.8],
    ['UNGHERIA', 47.0, 19.2],
    ['ALBANIA', 41.0, 20.0],
    ['GRECIA', 39.3, 21.9],
    ['TUNISIA', 35.6, 9.4],
    ['ALGERIA', 35.6, 4.2],
    ['SPAGNA', 40.2, -3.2],
    ['SERBIA', 44.2, 20.8],
  ],
  region: [
    ["VALLE D'AOSTA", 45.72, 7.35],
    ['PIEMONTE', 44.8, 7.9],
    ['LOMBARDIA', 45.72, 9.85],
    ['TRENTINO-ALTO ADIGE', 46.42, 11.3],
    ['VENETO', 45.72, 11.85],
    ['FRIULI-VENEZIA GIULIA', 46.25, 13.05],
    ['LIGURIA', 44.28, 8.55],
    ['EMILIA-ROMAGNA', 44.6, 11.0],
    ['TOSCANA', 43.4, 11.0],
    ['UMBRIA', 42.95, 12.55],
    ['MARCHE', 43.35, 13.15],
    ['LAZIO', 41.75, 12.95],
    ['ABRUZZO', 42.2, 13.85],
    ['MOLISE', 41.68, 14.55],
    ['CAMPANIA', 40.75, 14.95],
    ['PUGLIA', 41.0, 16.5],
    ['BASILICATA', 40.5, 16.05],
    ['CALABRIA', 39.1, 16.5],
    ['SICILIA', 37.55, 14.15],
    ['SARDEGNA', 40.1, 9.05],
    ['SAN MARINO', 43.94, 12.45],
  ],
  city: [
    ['Nizza', 43.7, 7.27],
    ['Marsiglia', 43.3, 5.37],
    ['Lione', 45.76, 4.84],
    ['Grenoble', 45.19, 5.72],
    ['Ginevra', 46.2, 6.15],
    ['Berna', 46.95, 7.44],
    ['Zurigo', 47.37, 8.54],
    ['Lugano', 46.0, 8.95],
    ['Innsbruck', 47.26, 11.39],
    ['Salisburgo', 47.8, 13.05],
    ['Monaco di Baviera', 48.14, 11.58],
    ['Vienna', 48.21, 16.37],
    ['Graz', 47.07, 15.44],
    ['Lubiana', 46.05, 14.51],
    ['Zagabria', 45.81, 15.98],
    ['Fiume', 45.33, 14.44],
    ['Spalato', 43.51, 16.44],
    ['Ragusa di Dalmazia', 42.65, 18.09],
    ['Sarajevo', 43.85, 18.36],
    ['Tirana', 41.33, 19.82],
    ['Tunisi', 36.81, 10.18],
    ['La Valletta', 35.9, 14.51],
    ['Ajaccio', 41.93, 8.74],
    ['Bastia', 42.7, 9.45],
    ['Barcellona', 41.39, 2.17],
  ],
};

/** A place on the earth, in degrees. */
export interface GeoPoint {
  latitude: number;
  longitude: number;
}

export interface MarkerIcon {
  /** The address of the picture. */
  url: string;
  /** In pixels. */
  size: [width: number, height: number];
  /** The point of the picture that stands on the place: its centre, unless given. */
  anchor?: [x: number, y: number];
}

export interface MarkerOptions {
  place: GeoPoint;
  icon: MarkerIcon;
  /** What stands there, as a screen reader tells it. */
  title: string;
  /** A marker without it can't be tapped. */
  onTap?(): void;
}

export interface MapMarker {
  moveTo(place: GeoPoint): void;
  setPicture(icon: MarkerIcon): void;
}

/** Markers that give way to one with their number where there is no room for all. */
export interface MarkerCluster {
  add(markers: MarkerOptions[]): MapMarker[];
  remove(markers: MapMarker[]): void;
}

export interface DeviceMap {
  addMarker(options: MarkerOptions): MapMarker;
  /** The number of markers that one stands for is told to screen readers in the given words. */
  addCluster(describe: (count: number) => string): MarkerCluster;
  /** Moves to where these places are, unless one of them is in sight. */
  show(places: GeoPoint[]): void;
  /** Goes back to where it was before `show` has moved it. */
  goBack(): void;
  /** Flies there in so many milliseconds. */
  flyTo(place: GeoPoint, zoom: number, duration: number): Promise<void>;
  remove(): void;
}

export interface MapOptions {
  /** The address of the pictures that make up the map: ".../{z}/{x}/{y}.png". */
  tiles: string;
  center: GeoPoint;
  /** 0 shows the whole earth, 18 a house. */
  zoom: number;
}

/** Shows maps that a finger moves. */
export interface Maps {
  create(element: HTMLElement, options: MapOptions): Promise<DeviceMap>;
}

export function createMaps(): Maps {
  return {
    // Loaded when the first map is shown.
    create: async (...args) => (await import('./leafletMap')).createMap(...args),
  };
}

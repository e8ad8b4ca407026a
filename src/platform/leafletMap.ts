/*
 * Puts a Leaflet map behind the `DeviceMap` interface. The methods that `createMap` returns share
 * one map, its layer of pictures and the view to go back to. Markers, alone or in a cluster, are
 * `LeafletMarker` objects that the caller can move or redraw later. `remove` comes last, as it
 * also ends the watching of the element and of the connection.
 */
import {
  DivIcon,
  Icon,
  type LatLng,
  type Layer,
  Map as LeafletMap,
  Marker,
  TileLayer,
} from 'leaflet';
import { MarkerClusterGroup } from 'leaflet.markercluster';
import 'leaflet/dist/leaflet.css';
import type { DeviceMap, GeoPoint, MapMarker, MapOptions, MarkerIcon, MarkerOptions } from './maps';
import './leafletMap.css';

/** From here on every marker is shown, however close they stand. */
const ZOOM_WITHOUT_CLUSTERS = 15;

/** So that a single place keeps its surroundings. */
const TOWN_ZOOM = 13;

export function createMap(element: HTMLElement, { tiles, center, zoom }: MapOptions): DeviceMap {
  // While a finger moves the map there is no time for new pictures.
  const pictures = new TileLayer(tiles, { updateWhenIdle: true, updateWhenZooming: false });
  const map = new LeafletMap(element, {
    center: toLatLng(center),
    zoom,
    minZoom: 5,
    maxZoom: 18,
    attributionControl: false,
    zoomControl: false,
    layers: [pictures],
  });
  // It may be hidden meanwhile, or the device turned.
  const sizes = new ResizeObserver(() => map.invalidateSize());
  sizes.observe(element);
  // Pictures that failed without a connection stay blank until they are asked for again.
  const drawAgain = () => pictures.redraw();
  addEventListener('online', drawAgain);
  let before: { center: LatLng; zoom: number } | undefined;

  return {
    addMarker: options => new LeafletMarker(options).addTo(map),

    addCluster(describe) {
      const cluster = new MarkerClusterGroup<LeafletMarker>({
        iconCreateFunction: cluster => drawNumber(cluster.getChildCount()),
        clusterLabel: cluster => describe(cluster.getChildCount()),
        disableClusteringAtZoom: ZOOM_WITHOUT_CLUSTERS,
        showCoverageOnHover: false,
        chunkedLoading: true,
        chunkInterval: 10,
      });
      map.addLayer(cluster as unknown as Layer); // its types are made for the next Leaflet
      return {
        add(options) {
          const markers = options.map(marker => new LeafletMarker(marker));
          cluster.addLayers(markers);
          return markers;
        },
        // Takes the very objects that `add` has returned; the cluster doesn't know markers by
        // their place.
        remove: markers => void cluster.removeLayers(markers as LeafletMarker[]),
      };
    },

    show(places) {
      const positions = places.map(toLatLng);
      const isInSight = positions.some(position => map.getBounds().contains(position));
      if (positions.length === 0 || isInSight) return;
      // Keeps the view from before the first move: after two calls of `show` that both move the
      // map, `goBack` skips the view between them.
      before ??= { center: map.getCenter(), zoom: map.getZoom() };
      // A single place has bounds without extent, which would fit even at zoom 18; the limit stops
      // at 13.
      map.fitBounds(positions, { maxZoom: TOWN_ZOOM });
    },

    goBack() {
      if (before) map.setView(before.center, before.zoom);
      // Forgotten once used, so a second `goBack` does nothing and the next `show` remembers
      // afresh.
      before = undefined;
    },

    flyTo: (place, zoom, duration) =>
      new Promise(resolve => {
        // Listens before the flight begins: without animation the move ends inside `flyTo`, and a
        // later listener would miss it.
        map.once('moveend', () => resolve());
        const animate = map.getSize().x > 0; // a hidden map is there at once: it can't measure its way
        // Leaflet counts in seconds, so 500 becomes 0.5.
        map.flyTo(toLatLng(place), zoom, { duration: duration / 1000, animate });
      }),

    remove() {
      // The observer and the window's listener would outlive the map and call into it after its
      // removal.
      sizes.disconnect();
      removeEventListener('online', drawAgain);
      map.remove();
    },
  };
}

class LeafletMarker extends Marker implements MapMarker {
  constructor({ place, icon, title, onTap }: MarkerOptions) {
    const canTap = onTap !== undefined;
    const options = {
      icon: toLeafletIcon(icon),
      alt: title,
      interactive: canTap,
      keyboard: canTap,
    };
    super(toLatLng(place), options);
    if (!onTap) return;
    this.on('click', onTap);
    // The marker is a picture and no real button, so Enter brings no click of its own.
    this.on('keypress', ({ originalEvent }) => {
      if (originalEvent.key === 'Enter') onTap();
    });
  }

  moveTo(place: GeoPoint) {
    this.setLatLng(toLatLng(place));
  }

  setPicture(icon: MarkerIcon) {
    this.setIcon(toLeafletIcon(icon));
  }
}

function toLatLng({ latitude, longitude }: GeoPoint): [number, number] {
  return [latitude, longitude];
}

/**
 * Without an anchor Leaflet takes half the size: a picture of 40 by 40 stands on its point (20,
 * 20).
 */
function toLeafletIcon({ url, size, anchor }: MarkerIcon) {
  return new Icon({ iconUrl: url, iconSize: size, iconAnchor: anchor });
}

function drawNumber(count: number) {
  return new DivIcon({ html: String(count), className: 'map-cluster', iconSize: [44, 44] });
}

import { html } from 'lit-html';
import { __, AppView, type BaseViewOptions, context, env, pubsub, RetryView } from '#framework';
import {
  type DeviceMap,
  type GeoPoint,
  type MapMarker,
  type MarkerCluster,
  type MarkerIcon,
  platform,
} from '#platform';
import { whileBusy } from '#shell';
import { openStoreDetailPage } from '../controllers/stores';
import type { Store } from '../models/Store';
import type { Stores } from '../models/Stores';
import ownPicture from './images/myposition.svg';
import favouritePicture from './images/negozio_preferito.svg';
import storePicture from './images/negozio_singolo.svg';
import { hasTwoPanes } from './panes';
import { StoresMapInfoView } from './StoresMapInfoView';
import './StoresMapView.css';

declare module '../../../framework/pubsub' {
  interface AppEvents {
    /** The shopper wants to see on the map where he or she is. */
    'geo:change': [position?: GeoPoint];
  }
}

/** Where the map begins while nobody knows where the shopper is. */
const italy = { center: { latitude: 41.902783, longitude: 12.496366 }, zoom: 7 };

const townZoom = 10;
const streetZoom = 15;
const flightDuration = 500;

const pin: MarkerIcon = { url: storePicture, size: [40, 56], anchor: [20, 56] };
const favouritePin: MarkerIcon = { ...pin, url: favouritePicture };
const ownMark: MarkerIcon = { url: ownPicture, size: [15, 15] };

interface StoresMap {
  map: HTMLElement;
  card?: HTMLElement;
  /** While a card is there, or on its way, the map stays where it is. */
  isCovered: boolean;
  /** Stands in place of a map that couldn't be loaded. */
  failure?: HTMLElement;
  onClose(): void;
}

const storesMap = ({ map, card, isCovered, failure, onClose }: StoresMap) => html`
  ${map}
  <button
    class="map-view-overlay"
    aria-label=${__('Chiudi')}
    ?hidden=${!isCovered}
    @click=${onClose}
  ></button>
  ${card}
  ${failure}`;

interface StoresMapViewOptions extends BaseViewOptions {
  collection: Stores;
}

/** The stores on a map. A tap on one shows its card, and beside the map, if there is room, its page. */
export class StoresMapView extends AppView {
  declare collection: Stores;

  private mapElement = document.createElement('div');
  private map?: DeviceMap;
  private cluster?: MarkerCluster;
  private markers = new Map<Store, MapMarker>();
  private ownMarker?: MapMarker;
  private isInitialized = false;
  /** What the card is about, also while it is on its way. */
  private cardStore?: Store;
  private card?: StoresMapInfoView;
  private cardStatus: 'none' | 'opening' | 'open' | 'closing' = 'none';

  constructor(options: StoresMapViewOptions) {
    super(options);
    this.listenTo(this.collection, 'reset', this.onCollectionChanged);
    this.listenTo(this.collection, 'update', this.updateMarkers);
    this.listenTo(this.collection, 'change:favourite', this.onFavouriteStoreChange);
    this.listenTo(context.geolocation, 'change', this.showPosition);
    this.listenTo(pubsub, 'geo:change', this.onCenterOnPosition);
    this.listenTo(this.state, 'markers:close', this.closeCard);
    this.listenTo(this.state, 'activated', this.followPage);
  }

  addClass() {
    return 'map-view';
  }

  onRender() {
    const isCovered = this.cardStatus !== 'none';
    this.mapElement.inert = isCovered;
    const screen = storesMap({
      map: this.mapElement,
      card: this.card?.el,
      isCovered,
      failure: this.getSubView('failure')?.el,
      onClose: () => this.onClickOverlay(),
    });
    this.renderTemplate(screen);
  }

  onDestroy() {
    super.onDestroy();
    this.stopListening(); // a map that is gone can't follow its stores
    this.map?.remove();
  }

  /** Makes the map, once. Called when the view is in sight. */
  initializeMap() {
    if (this.isInitialized) return;
    this.isInitialized = true;
    setTimeout(() => this.createMap(), 200); // what the shopper has tapped moves first
  }

  /** Shows the card of a store that was chosen in the list. */
  openMarker(store: Store) {
    this.openCard(store);
  }

  /** Who insists on it, and has a connection, hears why there is none. */
  private async createMap(isInsisting = false) {
    const position = getPosition();
    const start = position ? { center: position, zoom: townZoom } : italy;
    const options = { tiles: env.MAP_TILES_URL, ...start };
    const creation = platform.maps!.create(this.mapElement, options);
    const map = await (isInsisting ? whileBusy(creation) : creation.catch(() => undefined));
    if (this.destroyed) return map?.remove();
    this.showFailure(!map);
    if (!map) return;

    this.map = map;
    this.cluster = map.addCluster(count => `${count} ${__('negozi')}`);
    this.addMarkers();
    this.showPosition();
    this.followSearch();
    this.followPage();
  }

  /** The code of the map may not have come. */
  private showFailure(hasFailed: boolean) {
    this.removeSubView('failure');
    if (hasFailed) {
      const text = __('Non siamo riusciti a caricare la mappa.');
      const retry = (isAsked: boolean) => this.createMap(isAsked && context.online);
      const failure = new RetryView({ text, retry });
      this.addSubView('failure', failure.render());
    }
    this.render();
  }

  private onCollectionChanged() {
    if (!this.updateMarkers()) return;
    this.closeCard();
    this.followSearch();
  }

  /** Shows where the search has found something, and after it the place from before. */
  private followSearch() {
    const { searched } = this.collection;
    if (!searched) return this.map!.goBack();
    this.map!.show(this.collection.map(store => store.get('geoPoint')!).filter(Boolean));
  }

  /** A store whose page is open has its card, also when a link has led there. */
  private followPage() {
    const page = this.state?.get('viewstack')?.getView();
    if (page) this.openCard(page.model as Store);
  }

  /** The map keeps the markers of stores that stay. Answers whether others have come or gone. */
  private updateMarkers() {
    if (!this.cluster) return false;
    const gone = [...this.markers].filter(([store]) => !this.collection.get(store.id));
    for (const [store] of gone) this.markers.delete(store);
    this.cluster.remove(gone.map(([, marker]) => marker));
    return this.addMarkers() || gone.length > 0;
  }

  /** Answers whether there was any to add. */
  private addMarkers() {
    const stores = this.collection.filter(
      store => store.has('geoPoint') && !this.markers.has(store),
    );
    const markers = this.cluster!.add(
      stores.map(store => ({
        place: store.get('geoPoint')!,
        icon: getIconFromStore(store),
        title: store.get('nameForWeb'),
        onTap: () => this.openCard(store, true),
      })),
    );
    for (const [index, store] of stores.entries()) this.markers.set(store, markers[index]!);
    return stores.length > 0;
  }

  private onFavouriteStoreChange(store: Store) {
    this.markers.get(store)?.setPicture(getIconFromStore(store));
  }

  private async openCard(store: Store, isTapped = false) {
    const isShown = store === this.cardStore && this.cardStatus !== 'closing';
    if (isShown || !this.markers.has(store)) return;
    this.removeCard(); // the list may have chosen the next store already
    this.cardStatus = 'opening';
    this.cardStore = store;
    this.render();
    try {
      if (isTapped && hasTwoPanes()) openStoreDetailPage(store, this.state);
      await this.map!.flyTo(store.get('geoPoint')!, streetZoom, flightDuration);
      if (this.cardStore !== store || this.destroyed) return; // closed on its way
      this.card = new StoresMapInfoView({ model: store });
      this.addSubView('storesMapInfoView', this.card.render());
      this.cardStatus = 'open';
      this.render();
    } catch (error) {
      this.removeCard(); // or the map would stay as it is for good
      reportError(error);
    }
  }

  private onClickOverlay() {
    if (this.cardStatus === 'open') this.leaveStore();
  }

  /** The page of the store, which may stand beside the map, goes with its card. */
  private leaveStore() {
    this.closeCard();
    this.state?.trigger('detail:close');
  }

  private closeCard() {
    if (this.cardStatus === 'opening') this.removeCard();
    if (this.cardStatus !== 'open') return;
    this.cardStatus = 'closing';
    const { card } = this;
    card!.hide(() => {
      if (card === this.card) this.removeCard();
    });
  }

  private removeCard() {
    this.removeSubView('storesMapInfoView');
    this.card = undefined;
    this.cardStore = undefined;
    this.cardStatus = 'none';
    this.render();
  }

  private onCenterOnPosition(position?: GeoPoint) {
    if (!position || !this.ownMarker) return;
    this.leaveStore();
    this.map!.flyTo(position, streetZoom, flightDuration);
  }

  /** The first position that comes makes the marker. */
  private showPosition() {
    const place = getPosition();
    if (!place || !this.map) return;
    if (this.ownMarker) this.ownMarker.moveTo(place);
    else
      this.ownMarker = this.map.addMarker({ place, icon: ownMark, title: __('La tua posizione') });
  }
}

/** Where the shopper is, if that is known and the map may show it. */
function getPosition(): GeoPoint | undefined {
  const position = context.geolocation.getLastKnownPosition();
  const isAllowed = context.settings.get('geo:enabled', true);
  return isAllowed && position.latitude !== null ? position : undefined;
}

function getIconFromStore(store: Store) {
  return store.isFavourite() ? favouritePin : pin;
}

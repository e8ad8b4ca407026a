import { html } from 'lit-html';
import { AppView, type BaseViewOptions } from '#framework';
import { openNativeMap } from '#shell';
import { openStoreDetailPage } from '../controllers/stores';
import type { Store } from '../models/Store';
import './StoresMapInfoView.css';

interface StoreCard {
  store: Store;
  onOpen(): void;
  onShowRoute(): void;
}

const storeCard = ({ store, onOpen, onShowRoute }: StoreCard) => {
  const { nameForWeb, address } = store.attributes;
  const distance = store.describeDistance();
  return html`
    <div class="card">
      <button class="name js-left-side" @click=${onOpen}>
        <b>${nameForWeb}</b>
        <span>(${address?.postalCode}) ${store.getStreet()}</span>
      </button>
      <button class="distance" ?hidden=${!distance} @click=${onShowRoute}>
        <i class="nvt-icon-locator"></i> ${distance}
      </button>
    </div>
    <div class="pulse"></div>`;
};

/** The card of a store, above its marker in the middle of the map. */
export class StoresMapInfoView extends AppView<Store> {
  constructor(options: BaseViewOptions<Store>) {
    super(options);
    this.listenTo(this.model, 'change', this.render);
    this.debounce('onClickInfoView');
  }

  addClass() {
    return 'map-info-view';
  }

  onRender() {
    const card = storeCard({
      store: this.model,
      onOpen: () => this.onClickInfoView(),
      onShowRoute: () => openNativeMap(this.model.get('geoPoint')),
    });
    this.renderTemplate(card);
  }

  /** Opens the page of the store, unless it stands beside the map. */
  onClickInfoView() {
    const page = this.state!.get('viewstack')!.getView();
    if (page?.model !== this.model) openStoreDetailPage(this.model, this.state);
  }

  /** Calls back when the card is out of sight. */
  hide(done: () => void) {
    this.el.classList.add('leaving');
    setTimeout(done, 700);
  }
}

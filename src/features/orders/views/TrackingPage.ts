/*
 * Draws how far a parcel has come: a tracking bar in one card, and the steps with their times in
 * another, with a button to the carrier's site where there is a web link. The constructor builds
 * the subviews, onRender hands the bar's element and the model to a plain template, and a tap
 * comes back through onClickBRTLink to openWebLink.
 */
import { html, nothing } from 'lit-html';
import { __, PageView, type PageViewOptions } from '#framework';
import { createAreaBar, report, toPlainText } from '#shell';
import type { Product } from '../../catalogue/models/Product';
import { isWebLink, openWebLink } from '../controllers/openWebLink';
import type { Tracking } from '../models/Trackings';
import { ConsignmentTrackingBarView } from './ConsignmentTrackingBarView';
import { trackingTime } from './trackingTime';
import './orderPage.css';
import './TrackingPage.css';

interface TrackingPageOptions extends PageViewOptions<Tracking> {
  model: Tracking;
  /** What is in the parcel. */
  product?: Product;
}

interface TrackingScreen {
  tracking: Tracking;
  bar: HTMLElement;
  onOpenCarrier(): void;
}

/**
 * Steps are drawn in the order the model gives them, since nothing here sorts. Without steps the
 * list stays empty.
 */
const trackingScreen = ({ tracking, bar, onOpenCarrier }: TrackingScreen) => html`
  <div class="card">${bar}</div>
  <section class="card">
    <header>
      <h2>${__('La tua spedizione')}</h2>
      ${
        isWebLink(tracking.getBRTLink())
          ? html`<button @click=${onOpenCarrier}>${__('Seguila sul sito')}</button>`
          : nothing
      }
    </header>
    <ol>
      ${tracking
        .get('steps')
        ?.map(step => html`<li>${toPlainText(step.originalStatus)} ${trackingTime(step)}</li>`)}
    </ol>
  </section>`;

/** The way of a parcel, the latest step first. */
export class TrackingPage extends PageView<Tracking> {
  declare model: Tracking;
  protected barColor = 'C0';
  private trackingBar: ConsignmentTrackingBarView;

  constructor(options: TrackingPageOptions) {
    super(options);
    const { model } = this;
    // With || an empty title also gives way to descr_art_long, not just a missing one.
    const center = options.product?.get('title') || model.get('descr_art_long');
    this.trackingBar = new ConsignmentTrackingBarView({ model, disableClick: true });
    this.addSubView(
      'navigationBar',
      createAreaBar(this, { center, addClass: 'tracking-page-bar' }),
    );
    // The template in onRender is what puts its element inside the first card.
    this.addSubView('trackingPage', this.trackingBar);
    report('screenView', { screenType: 'orders', screenName: 'tracking' });
  }

  addClass() {
    return 'order-page tracking-page overflow-scroll';
  }

  onRender() {
    const screen = trackingScreen({
      tracking: this.model,
      bar: this.trackingBar.render().el,
      onOpenCarrier: () => this.onClickBRTLink(),
    });
    this.renderTemplate(screen);
  }

  onClickBRTLink() {
    openWebLink(this.model.getBRTLink());
  }
}

import { AppView, type BaseView, type BaseViewOptions } from '../../framework';
import type { Banner, HomeBanners } from '../models/HomeBanners';
import { BannerView } from './BannerView';
import { loadWidget } from './widgets';

/** The banners come one after the other, so that each is drawn in frames of its own. In ms. */
const PAUSE = 150;

interface BannerColumnOptions extends BaseViewOptions {
  collection: HomeBanners;
}

/**
 * The banners of the home page, one below the other. Tells each whether it can be seen, and once when
 * all of it has been. Triggers "ready" when the last one stands.
 */
export class BannerColumn extends AppView {
  declare collection: HomeBanners;

  /** At the places of their banners in the list. */
  private widgets: (BaseView | undefined)[] = [];
  /** Of the newest list: an older one adds nothing more. */
  private build = 0;
  private observer?: IntersectionObserver;
  private inSight = new Set<BannerView>();
  private isShown = true;

  constructor(options: BannerColumnOptions) {
    super(options);
  }

  addClass() {
    return 'grid-banners-container';
  }

  /** Builds all anew. Meanwhile the page keeps its height, and with it the shopper's place. */
  async renderBanners() {
    this.build += 1;
    const { build } = this;
    this.el.style.minHeight = `${this.el.offsetHeight}px`;
    this.clear();
    this.observer = this.createObserver();

    const banners = [...this.collection.models];
    for (const banner of banners) loadWidget(banner.get('type')).catch(() => {}); // side by side
    for (const [index, banner] of banners.entries()) {
      if (banner.get('type') === 'flyer') continue;
      const widget = await this.createWidget(banner);
      await new Promise(resolve => setTimeout(resolve, PAUSE));
      if (!this.isShown) await new Promise(resolve => this.once('shown', resolve));
      if (build !== this.build) return widget?.destroy();
      if (widget) this.append(widget, index);
    }
    requestAnimationFrame(() => {
      if (build !== this.build) return;
      const { rows } = this.collection;
      this.el.style.minHeight = '';
      this.el.style.setProperty('--rows', String(rows));
      this.trigger('ready');
    });
  }

  /** The page is shown again, or the screen was turned. */
  refresh() {
    for (const widget of this.listBanners()) widget.refresh?.();
    this.forceVideosPlay();
  }

  forceVideosPlay() {
    for (const widget of this.listBanners()) widget.forceVideosPlay?.();
  }

  /** While another page covers this one, nothing on it moves, and no further banner is built. */
  setShown(isShown: boolean) {
    this.isShown = isShown;
    if (isShown) this.trigger('shown');
    for (const widget of this.inSight) widget.setInSight(isShown);
  }

  onDestroy() {
    this.build += 1;
    this.observer?.disconnect();
    super.onDestroy();
  }

  private listBanners() {
    return this.widgets.filter(widget => widget instanceof BannerView);
  }

  private clear() {
    this.observer?.disconnect();
    this.inSight.clear();
    this.widgets.forEach((_widget, index) => void this.removeSubView(`banner${index}`));
    this.widgets = [];
  }

  /** A banner that can't be built leaves the others alone. */
  private async createWidget(banner: Banner) {
    try {
      const Widget = await loadWidget(banner.get('type'));
      return new Widget({ state: this.state, model: banner, track: true });
    } catch (error) {
      reportError(error);
    }
  }

  private append(widget: BaseView, index: number) {
    this.widgets[index] = widget;
    this.addSubView(`banner${index}`, widget);
    this.el.append(widget.render().el);
    if (widget instanceof BannerView) this.observer!.observe(widget.el);
  }

  private createObserver() {
    const seen = new Set<Element>();
    const onChange = ({ target, isIntersecting, intersectionRatio }: IntersectionObserverEntry) => {
      const index = this.widgets.findIndex(widget => widget?.el === target);
      const widget = this.widgets[index];
      if (!(widget instanceof BannerView)) return;
      if (isIntersecting) this.inSight.add(widget);
      else this.inSight.delete(widget);
      widget.setInSight(isIntersecting && this.isShown);
      if (intersectionRatio < 1 || seen.has(target)) return;
      seen.add(target);
      widget.toAnalyticsOfPromotion('view', String(index + 1));
    };
    return new IntersectionObserver(entries => entries.forEach(onChange), {
      root: this.el.closest('.scroller'),
      threshold: [0, 1],
    });
  }
}

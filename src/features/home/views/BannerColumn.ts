import { AppView, type BaseView, type BaseViewOptions } from '#framework';
import type { Banner, HomeBanners } from '../models/HomeBanners';
import { BannerView } from './BannerView';
import { loadWidget } from './widgets';

/** The banners come one after the other, so that each is drawn in frames of its own. In ms. */
const PAUSE = 150;
/** The first banner asks for its picture before the others ask for their code. In ms. */
const HEAD_START = 2 * PAUSE;

type Widget = BaseView<Banner>;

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
  private widgets: (Widget | undefined)[] = [];
  /** From top to bottom: also those that the newest list no longer has, until another takes their place. */
  private standing: Widget[] = [];
  /** Of the newest list: an older one adds nothing more. */
  private build = 0;
  private observer?: IntersectionObserver;
  private seen = new WeakSet<Widget>();
  private inSight = new Set<BannerView>();
  private isShown = true;

  constructor(options: BannerColumnOptions) {
    super(options);
  }

  addClass() {
    return 'grid-banners-container';
  }

  /** Follows the list: what it tells as before stays as it is, everything else changes in its place. */
  async renderBanners() {
    this.build += 1;
    const { build } = this;
    this.observer ??= this.createObserver();

    const banners = [...this.collection.models];
    setTimeout(() => loadWidgets(banners), HEAD_START);
    this.widgets = this.findStanding(banners);
    for (const [index, widget] of this.widgets.entries()) {
      if (!(widget instanceof BannerView)) continue;
      if (widget.bannerSlotIndex) widget.bannerSlotIndex = String(index + 1);
      widget.renew?.();
    }
    for (const [index, banner] of banners.entries()) {
      if (banner.get('type') === 'flyer' || this.widgets[index]) continue;
      const widget = await this.createWidget(banner);
      await new Promise(resolve => setTimeout(resolve, PAUSE));
      if (!this.isShown) await new Promise(resolve => this.once('shown', resolve));
      if (build !== this.build) return widget?.destroy();
      if (widget) this.insert(widget, index);
    }
    for (const widget of [...this.standing]) if (this.isOutdated(widget)) this.discard(widget);
    requestAnimationFrame(() => {
      if (build !== this.build) return;
      this.el.style.setProperty('--rows', String(this.collection.rows));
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
    return this.standing.filter(widget => widget instanceof BannerView);
  }

  /** The widgets that can stay, at the places of their banners. None of them changes places. */
  private findStanding(banners: Banner[]) {
    let next = 0;
    return banners.map(({ source }) => {
      const index = this.standing.findIndex(
        ({ model }, place) => place >= next && model.source === source,
      );
      if (index === -1) return undefined;
      next = index + 1;
      return this.standing[index];
    });
  }

  private isOutdated(widget: Widget) {
    return !this.widgets.includes(widget);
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

  /** Puts it below the banner before it, in place of what the list no longer has there. */
  private insert(widget: Widget, index: number) {
    const previous = this.widgets.slice(0, index).findLast(Boolean);
    const place = previous ? this.standing.indexOf(previous) + 1 : 0;
    const next = this.standing[place];
    this.widgets[index] = widget;
    this.standing.splice(place, 0, widget);
    this.addSubView(widget.cid, widget);
    if (previous) previous.el.after(widget.render().el);
    else this.el.prepend(widget.render().el);
    if (widget instanceof BannerView) this.observer!.observe(widget.el);
    if (next && this.isOutdated(next)) this.discard(next);
  }

  private discard(widget: Widget) {
    this.observer!.unobserve(widget.el);
    if (widget instanceof BannerView) this.inSight.delete(widget);
    this.standing = this.standing.filter(other => other !== widget);
    this.removeSubView(widget.cid);
  }

  private createObserver() {
    const onChange = ({ target, isIntersecting, intersectionRatio }: IntersectionObserverEntry) => {
      const widget = this.listBanners().find(({ el }) => el === target);
      if (!widget) return;
      if (isIntersecting) this.inSight.add(widget);
      else this.inSight.delete(widget);
      widget.setInSight(isIntersecting && this.isShown);
      if (intersectionRatio < 1 || this.seen.has(widget) || this.isOutdated(widget)) return;
      this.seen.add(widget);
      widget.toAnalyticsOfPromotion('view', String(this.widgets.indexOf(widget) + 1));
    };
    return new IntersectionObserver(entries => entries.forEach(onChange), {
      root: this.el.closest('.scroller'),
      threshold: [0, 1],
    });
  }
}

/** Side by side. A banner whose code doesn't come tries again in its turn. */
function loadWidgets(banners: Banner[]) {
  for (const banner of banners) loadWidget(banner.get('type')).catch(() => {});
}

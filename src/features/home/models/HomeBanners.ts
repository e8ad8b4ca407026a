import { AppCollection, context, device } from '#framework';
import { Banner } from './Banner';
import type { BannerRecord } from './BannerAttributes';
import { bannerKinds } from './bannerKinds';

export { Banner, HeroComponent } from './Banner';
export type * from './BannerAttributes';

declare module '../../../shell/collections' {
  interface Collections {
    homeBanners?: HomeBanners;
  }
}

/** A list of banners, which the server sends sorted by kind: the app makes one column of it. */
export class Banners extends AppCollection<Banner> {
  /** The height of the grid. */
  declare rows: number;

  preinitialize() {
    this.model = Banner;
    this.rows = 0;
  }

  url(): string {
    throw new Error('Url method must be overridden');
  }

  params() {
    return { fields: 'FULL' };
  }

  parse(document: object): BannerRecord[] {
    const banners = listBanners(document);
    const shown = banners.filter(banner => hasOwnPlace(banner) || fitsGrid(banner));
    for (const banner of shown) {
      if (!hasOwnPlace(banner)) this.rows = Math.max(this.rows, getLastRow(banner) || 0);
    }
    this.collapseRawBanners(banners);
    return shown;
  }

  /** Moves the banners of the grid up into the rows that hold none. */
  collapseRawBanners(banners: BannerRecord[]) {
    for (const banner of banners) banner.row = Number(banner.row ?? Number.NaN);
    const placed = banners as (BannerRecord & { row: number })[];
    const isOn = (row: number) => (banner: BannerRecord & { row: number }) =>
      banner.row === row || (banner.row + 1 === row && getHeight(banner) === 2);
    const lastRow = Math.max(0, ...placed.map(({ row }) => row || 0));
    for (let row = 1; row <= lastRow; row++) {
      if (placed.some(isOn(row))) continue;
      const rowsBelow = placed.map(banner => banner.row).filter(other => other > row);
      if (rowsBelow.length === 0) return;
      const next = Math.min(...rowsBelow);
      for (const banner of placed.filter(isOn(next))) banner.row = row;
      this.rows = row;
    }
  }

  comparator(first: Banner, second: Banner) {
    return Math.sign(first.getPosition() - second.getPosition()) || 0;
  }

  /** Only the banners of the grid change places: all others stay where the retailer has them. */
  sort(options: { silent?: boolean } = {}) {
    const isPlaced = (banner: Banner) => !Number.isNaN(banner.getPosition());
    const placed = this.models.filter(isPlaced).sort(this.comparator);
    this.models = this.models.map(banner => (isPlaced(banner) ? placed.shift()! : banner));
    if (!options.silent) this.trigger('sort', this, options);
    return this;
  }
}

/** What the home page shows. */
export class HomeBanners extends Banners {
  url() {
    const screen = device.isTablet() ? 'tablet' : 'mobile';
    const draft = context.user?.isZelvaroUser() ? 'test' : '';
    const path = '/catalogs/mobileAppContentCatalog/Staged/homepage/fullcomponentlist';
    return `${this.composeBaseURL()}${path}?label=homepageapp${screen}${draft}-nvt`;
  }

  /** Names the products of the newest flyer. */
  getFlyerCanvasCode() {
    return this.find(banner => banner.get('type') === 'flyer')?.get('canvasCode') ?? null;
  }
}

function listBanners(document: object): BannerRecord[] {
  const read = (name: string) => readContainer(document, name);
  const wide: BannerRecord[] = [
    ...read('zelTimeLinePromotionComponents').map(banner => ({
      ...banner,
      column: 'A',
      compType: 'TIMELINE_COMPONENT',
      row: 1,
    })),
    ...read('nvtBannerCarouselComponents').map(banner => ({
      ...banner,
      column: 'A',
      compType: 'NVT_COMPONENT',
    })),
    ...read('zelMosaicTabComponents').map((banner, mosaicIndex) => ({
      ...banner,
      column: 'A',
      compType: 'MOSAIC_COMPONENT',
      mosaicIndex,
    })),
    ...read('zelCategoryComponents').map(banner => ({ ...banner })),
  ];
  // Of two with the same position the later one comes first.
  wide.reverse().sort((first, second) => Number(first.position) - Number(second.position) || 0);
  return [
    { compType: 'TAB_HERO_COMPONENT', tabHeroItems: read('zelTabHeroComponents'), column: 'A' },
    ...addTitles(wide),
    ...read('zelAppComponents').map(banner => ({ ...banner })),
  ];
}

/** The server wraps some of its lists in an object that has them under the same name. */
function readContainer(document: object, name: string): BannerRecord[] {
  const container = (document as Record<string, unknown> | undefined)?.[name];
  const list = Array.isArray(container)
    ? container
    : (container as Record<string, unknown> | undefined)?.[name];
  return Array.isArray(list) ? list : [];
}

/** Each row of mosaics or of products is headed once. */
function addTitles(banners: BannerRecord[]) {
  return banners.flatMap((banner, index) => {
    const kind = getKind(banner);
    const previous = banners[index - 1];
    if (!kind?.heading || (previous && getKind(previous) === kind)) return [banner];
    return [{ column: 'A', compType: 'TITLE', text: kind.heading }, banner];
  });
}

/** Stands in the column by itself, whatever the grid is like. */
function hasOwnPlace(banner: BannerRecord) {
  const kind = getKind(banner);
  if (kind === bannerKinds.flyer) return !!banner.canvasCode; // all that is needed of it
  return kind?.place === 'column';
}

/** Whether a banner of the grid has all that it can't be shown without. */
function fitsGrid(banner: BannerRecord) {
  if (!banner.column || !banner.row || !banner.size) return false;
  const needs = getKind(banner)?.needs;
  return !needs || !!banner[needs];
}

function getKind(banner: BannerRecord) {
  const type = Banner.getTypeFromJSON(banner);
  return type && bannerKinds[type];
}

function getHeight({ size }: BannerRecord) {
  return Banner.getBannerHeightFromSize(size);
}

function getLastRow(banner: BannerRecord) {
  return Number(banner.row) + (getHeight(banner) ?? Number.NaN) - 1;
}

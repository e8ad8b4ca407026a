/*
 * Draws blocks of up to three tiles, where a tile holds a picture or a film inside one button and
 * an eye in a second one. onRender turns the model's mosaicComponents into tiles, hands them to
 * the template once and then passes the films on to playFilms, which is called again whenever the
 * sight changes. Taps come back from the template to onTileTap and onEyeTap, which open a link or
 * a product and report it. The layout is a mere CSS class on the block, so the tiles themselves
 * know nothing of it.
 */
import { html } from 'lit-html';
import {
  AccessibilityAriaLabelsValuesEnum,
  getStaticAddress,
  openUrlOrAppActionUrl,
  report,
} from '#shell';
import type { MosaicBlock } from '../models/BannerAttributes';
import { BannerView, type BannerViewOptions } from './BannerView';
import { addPicture } from './bannerPicture';
import { createFilm, playFilms } from './film';
import './BannerMosaicView.css';
import './homeIcons.css';

type Layout = 'in-a-row' | 'large-right' | 'large-left' | 'alone';

interface Tile {
  number: 1 | 2 | 3;
  medium: HTMLElement;
  link?: string;
  /** Where the eye on the tile leads: to a product or, without one, to a link. */
  pinnedProduct?: string;
  pinnedLink?: string;
}

interface Block {
  layout?: Layout;
  tiles: Tile[];
}

interface Mosaic {
  blocks: Block[];
  title?: string;
  /** What a screen reader says of every tile. */
  label?: string;
  onTileTap(tile: Tile): void;
  onEyeTap(tile: Tile): void;
}

/**
 * Both aria labels fall through with ||, so an empty string counts as missing. The tile tries the
 * label, then the title, then the constant, while the eye starts at the title.
 */
const mosaic = ({ blocks, title, label, onTileTap, onEyeTap }: Mosaic) =>
  blocks.map(
    ({ layout, tiles }) => html`
      <div class="banner-mosaic-wrapper ${layout ?? ''}">
        ${tiles.map(
          tile => html`
            <div class="js-mosaic-slot mosaic-slot${tile.number}">
              <button
                class="open"
                aria-label=${label || title || AccessibilityAriaLabelsValuesEnum.BANNER_MOSAIC_VIEW}
                @click=${() => onTileTap(tile)}
              >
                ${tile.medium}
              </button>
              <button
                class="banner-mosaic-available-media-icon js-mosaic-eye-explore"
                aria-label=${title || AccessibilityAriaLabelsValuesEnum.BANNER_MOSAIC_VIEW}
                ?hidden=${!tile.pinnedProduct && !tile.pinnedLink}
                @click=${() => onEyeTap(tile)}
              >
                <i class="nvt-icon-explore"></i>
              </button>
            </div>`,
        )}
      </div>`,
  );

/** Pictures and films that inspire, three to a block. */
export class BannerMosaicView extends BannerView {
  constructor(options: BannerViewOptions) {
    super(options);
    this.debounce('onTileTap');
    this.debounce('onEyeTap');
  }

  addClass() {
    return 'banner-mosaic';
  }

  onRender(rendered: boolean) {
    // A later rendering keeps the first elements. Going on would create each picture and film anew
    // through createTiles.
    if (rendered) return;
    const content = mosaic({
      blocks: this.blocks.map(block => ({
        layout: chooseLayout(block),
        tiles: this.createTiles(block),
      })),
      title: this.model.get('title'),
      label: this.blocks[0]?.ariaLabel,
      // The arrows keep `this` and look the handler up on the view at the time of the tap.
      onTileTap: tile => this.onTileTap(tile),
      onEyeTap: tile => this.onEyeTap(tile),
    });
    this.renderTemplate(content);
    // Comes after renderTemplate, because playFilms is given this.el and the films have to be
    // inside it by then.
    playFilms(this.el, this.isInSight);
  }

  forceVideosPlay() {
    playFilms(this.el, this.isInSight);
  }

  onSightChange(isInSight: boolean) {
    playFilms(this.el, isInSight);
  }

  /** The first block stands for all. */
  describePromotion() {
    // Without blocks the empty object leaves image1 undefined, and the method returns undefined.
    // For '/medias/a.jpg' the creative name is '/a.jpg', slash included. A path without a slash
    // gives -1, which Math.max lifts to 0, so the whole path is kept.
    const { image1, uid = '' } = this.blocks[0] ?? {};
    if (!image1) return undefined;
    return {
      creativeName: image1.slice(Math.max(0, image1.lastIndexOf('/'))),
      promotionId: uid,
      promotionName: `${this.model.get('title') ?? ''}_${uid}`,
    };
  }

  onTileTap({ link }: Tile) {
    // A tile without a link still has its button, but a tap on it neither opens nor reports
    // anything.
    if (!link) return;
    this.openLink(link);
    this.toAnalyticsOfPromotion('click', this.bannerSlotIndex);
  }

  onEyeTap({ pinnedProduct, pinnedLink }: Tile) {
    // The product wins when both are set. The assertion on pinnedLink rests on the template, which
    // hides the eye when product and link are both missing.
    if (!pinnedProduct) return this.openLink(pinnedLink!);
    this.openProduct(pinnedProduct);
    report('wall-tap_eye', { data: { code: pinnedProduct } });
  }

  private get blocks() {
    return this.model.get('mosaicComponents') ?? [];
  }

  private openLink(link: string) {
    openUrlOrAppActionUrl(link, { state: this.state });
    report('wall-tap_eye', { data: { code: link } });
  }

  private createTiles(block: MosaicBlock): Tile[] {
    // A missing image drops its tile, yet the others keep their numbers: with image1 and image3
    // alone the slots are mosaic-slot1 and mosaic-slot3. The number also picks the link and the
    // pins, so it must not be renumbered.
    return ([1, 2, 3] as const).flatMap(number => {
      const path = block[`image${number}`];
      if (!path) return [];
      return {
        number,
        medium: this.createMedium(path),
        link: block[`linkImage${number}`],
        pinnedProduct: block[`productPinImage${number}`]?.code,
        pinnedLink: block[`linkPin${number}`],
      };
    });
  }

  private createMedium(path: string) {
    // The test looks at the very end of the path and minds the case: 'a/b.mp4' becomes a film,
    // while 'a/b.MP4' or 'a/b.mp4?x=1' becomes a picture.
    if (!/(bin|mp4|gif)$/.test(path)) return addPicture(this, path, 'cover');
    const film = createFilm(getStaticAddress(path), 'lazy');
    // What moves may also be a picture.
    film.onerror = () => film.replaceWith(addPicture(this, path, 'cover'));
    return film;
  }
}

/**
 * Picks the CSS class of a block. Type_2x3 with image1 alone gives 'alone' whatever the position
 * says, since that check comes first. With a second image, LEFT gives 'large-right', and a missing
 * or other position gives undefined, which the template turns into no extra class.
 */
function chooseLayout({ mosaicType, image1Position, image2, image3 }: MosaicBlock) {
  if (mosaicType === 'Type_1x3') return 'in-a-row';
  if (mosaicType !== 'Type_2x3') return undefined;
  if (!image2 && !image3) return 'alone';
  const layouts: { [Position in string]?: Layout } = { LEFT: 'large-right', RIGHT: 'large-left' };
  return layouts[image1Position ?? ''];
}

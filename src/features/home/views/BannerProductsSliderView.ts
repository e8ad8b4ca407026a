/*
 * Builds a carousel that starts with a category, goes on with up to two products and ends with a
 * slide leading to the whole category. The constructor gathers the products, onRender has
 * createSlide prepare their pictures and buttons, and the templates place these elements before
 * the carousel is built. From then on the snap index links everything: 0 is the category, and
 * products[snapIndex - 1] is the product in front. When the slides come to rest, onRest uses it
 * for the reports and for lifting the veil from the texts.
 */
import { html, nothing } from 'lit-html';
import type { Swiper } from 'swiper/types';
import { ButtonWishlistView, NvtCompareButtonView } from '#buttons';
import { __, type BaseView, context } from '#framework';
import {
  AccessibilityAriaLabelsValuesEnum,
  getColorFromCategoryId,
  getLvlFromCategoryCode,
  getParentCategoryId,
  report,
  richText,
} from '#shell';
import { openCategoryPage, openProductsPage } from '../../catalogue';
import { fetchCategories } from '../../catalogue/models/loadCategories';
import type { Product } from '../../catalogue/models/Product';
import type { BannerViewOptions } from './BannerView';
import { addPicture, addPictureAt, namePicture } from './bannerPicture';
import { CarouselBannerView } from './CarouselBannerView';
import { discoverSlide } from './discoverSlide';
import { energyLabel } from './energyLabel';
import { referencePrices } from './referencePrices';
import './BannerProductsSliderView.css';
import './offerTexts.css';

interface CategorySlides {
  title?: string;
  categoryCode?: string;
  picture: HTMLElement;
  products: ProductSlide[];
  onDiscover(): void;
}

interface ProductSlide {
  product: Product;
  /** Missing for a product without pictures. */
  picture?: HTMLElement;
  badge?: HTMLElement;
  energyIcon?: HTMLElement;
  heart: HTMLElement;
  compareButton: HTMLElement;
  onOpen(): void;
  onOpenEnergyLabel(): void;
}

const categorySlides = ({
  title,
  categoryCode,
  picture,
  products,
  onDiscover,
}: CategorySlides) => html`
  <div class="swiper">
    <div class="swiper-wrapper">
      <div class="swiper-slide category">${picture} <h2>${richText(title)}</h2></div>
      ${products.map(product => html`<div class="swiper-slide product">${slide(product)}</div>`)}
      <div class="swiper-slide">${discoverSlide({ title, categoryCode, onDiscover })}</div>
    </div>
  </div>`;

const slide = ({
  product,
  picture,
  badge,
  energyIcon,
  heart,
  compareButton,
  onOpen,
  onOpenEnergyLabel,
}: ProductSlide) => {
  const { title, chipLabel } = product.attributes;
  // The price is split before it is known whether there is one. The parts are shown only when
  // hasPrice() agrees, and otherwise writePrice() supplies the text.
  const [whole, decimals] = product.price.splitSellingPrice();
  return html`
    <div class="pictures">
      ${picture} ${badge ? html`<div class="badge-image">${badge}</div>` : nothing}
    </div>
    <div class="texts">
      <button class="title" @click=${onOpen}>${title}</button>
      ${chipLabel ? html`<p class="chip">${chipLabel} <i class="icon-heart"></i></p>` : nothing}
      <p class="price">
        ${
          product.hasPrice()
            ? html`<span>€ ${whole}<small>,${decimals}</small></span>`
            : html`<small>${product.writePrice()}</small>`
        }
        ${energyIcon ? energyLabel(energyIcon, onOpenEnergyLabel) : nothing}
      </p>
      ${referencePrices(product)}
      <div class="buttons">${heart} ${compareButton}</div>
    </div>`;
};

/** A category with two of its products. */
export class BannerProductsSliderView extends CarouselBannerView {
  private products: Product[];

  constructor(options: BannerViewOptions) {
    super(options);
    const { product1, product2 } = this.model;
    // Missing products leave no gap: if only product2 exists it moves to place 0 and is shown at
    // snap index 1. onRest counts on this closed order.
    this.products = [product1, product2].filter(product => product !== undefined);
    this.el.classList.toggle('products-slider-tablet', !this.isSmartphone);
    this.debounce('onProductTap');
    this.debounce('onEnergyLabelTap');
    this.debounce('onDiscoverTap');
  }

  addClass() {
    return 'banner-products-slider';
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    const { category, categoryImage, flagDarkText } = this.model.attributes;
    // A category without a parent id falls back to 'C0', which gives the class 'c0' and the colour
    // looked up for 'C0'.
    const color = getParentCategoryId(category?.code) ?? 'C0';
    this.el.classList.add(color.toLowerCase());
    this.el.classList.toggle('inverse-color', Boolean(flagDarkText));
    // An empty value removes the property from the element, so without a colour any value from the
    // stylesheets applies.
    this.el.style.setProperty('--category-color', getColorFromCategoryId(color) ?? '');
    const content = categorySlides({
      title: category?.name,
      categoryCode: category?.code,
      picture: addPicture(this, categoryImage, 'contain'),
      products: this.products.map(product => this.createSlide(product)),
      onDiscover: () => this.onDiscoverTap(),
    });
    this.renderTemplate(content);
    // The fraction in slidesPerView lets a strip of the following slide show: with 1.07 about 7
    // hundredths of its width, beside one full slide on a phone or two elsewhere.
    this.buildCarousel({
      speed: 400,
      spaceBetween: 8,
      slidesPerView: this.isSmartphone ? 1.07 : 2.07,
      watchSlidesProgress: true,
      on: {
        // Veils the other slides from the start, before any transition has ended. The slides come
        // from the event, so this.carousel need not be set yet.
        init: ({ slides }) => this.unveil(slides, 0),
        // transitionEnd fires once the movement is over, so reports and texts wait for the slide
        // that the shopper ends on.
        transitionEnd: swiper => this.onRest(swiper),
      },
    });
  }

  onProductTap(product: Product) {
    this.openProduct(product);
    // The index is where the carousel rests, not the place of the tapped product. On a tablet at
    // position 1 both products are unveiled, and a tap on the second reports index 1 with the
    // second one's code.
    report('esplora-tap', { data: this.describeSlide(this.getPosition(), product) });
  }

  onEnergyLabelTap(product: Product) {
    this.openProduct(product, { openEnergyEfficiencyPage: true });
  }

  /** The tree of categories may still be on its way. */
  onDiscoverTap() {
    const code = this.model.get('category')?.code;
    if (!code) return;
    // The level is derived from the code: in the tests 'C1201' opens the products page and 'C12'
    // the category page.
    const open = getLvlFromCategoryCode(code) === 'lvl3' ? openProductsPage : openCategoryPage;
    fetchCategories(context, () => open(code, this.state));
  }

  private createSlide(product: Product): ProductSlide {
    // Only the first picture and the first energy icon are used. Either may be undefined, and the
    // slide then goes without it.
    const [picture] = product.images.getProduct();
    const [energyIcon] = product.energyIconImages.getZoom();
    // The badge lies over the picture, so a product without a picture gets none even if it has a
    // thumbnailUrl.
    const badge = picture && product.get('thumbnailUrl');
    return {
      product,
      picture:
        picture &&
        namePicture(
          addPictureAt(this, picture.get('url'), 'contain'),
          AccessibilityAriaLabelsValuesEnum.BANNER_PRODUCTS_SLIDER_VIEW,
        ),
      badge: badge ? addPicture(this, badge, 'contain') : undefined,
      energyIcon: energyIcon && addPictureAt(this, energyIcon.get('url'), 'contain'),
      heart: this.addButton(new ButtonWishlistView({ model: product, label: __('Salva') })),
      compareButton: this.addButton(new NvtCompareButtonView({ model: product })),
      onOpen: () => this.onProductTap(product),
      onOpenEnergyLabel: () => this.onEnergyLabelTap(product),
    };
  }

  private addButton(button: BaseView) {
    // The cid is unique to each view, so the hearts and compare buttons of both products can be
    // registered side by side without replacing one another.
    this.addSubView(button.cid, button);
    return button.render().el;
  }

  /** The place at which the slides rest, from 0 for the category. */
  private getPosition() {
    // Gives 0 as long as the carousel or its swiper does not exist.
    return this.carousel?.swiper?.snapIndex ?? 0;
  }

  private onRest({ slides, snapIndex }: Swiper) {
    // With two products, snap index 1 gives the first and 2 the second. Index 0 looks up -1 and
    // index 3 looks past the end, so the category and the last slide both give undefined.
    const product = this.products[snapIndex - 1];
    // Going back to the category is not reported. With a single product, index 2 is the last slide
    // and is reported without an id.
    if (this.carousel?.wasSwiped && (snapIndex === 1 || snapIndex === 2)) {
      report('esplora-swipe', { data: this.describeSlide(snapIndex, product) });
    }
    // Not tied to wasSwiped: an impression goes out each time a product comes to rest in front,
    // also when it returns there.
    if (product) {
      const item = product.toAnalytics({ screenName: 'home' });
      // Positions count from 0 here, so the first product is handed over with 0.
      this.sendAnalyticsForBanners({ ...item, position: snapIndex - 1 });
    }
    this.unveil(slides, snapIndex);
  }

  private describeSlide(index: number, product?: Product) {
    return { index, category: this.model.get('category')?.name ?? '', id: product?.get('code') };
  }

  /** A product first shows its picture alone. Once it is in front, the texts come. */
  private unveil(slides: HTMLElement[], position: number) {
    // One slide is unveiled on a phone and two elsewhere. At position 1 of four slides a phone
    // veils 0, 2 and 3, while a tablet shows 1 and 2 and veils 0 and 3.
    const last = this.isSmartphone ? position : position + 1;
    slides.forEach((slide, index) => {
      slide.classList.toggle('veiled', index < position || index > last);
    });
  }
}

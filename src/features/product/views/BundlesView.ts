/*
 * Lays the product's bundles side by side with a bullet for each, and marks the one in view. Each
 * bundle has a BundleView kept as a subview under its code, so later renders reuse it. Scrolling
 * changes the current index and renders again, which moves the mark.
 */
import { html } from 'lit-html';
import { __, findSlideInView } from '#framework';
import type { Bundle } from '../../catalogue/models/Bundles';
import { BundleView } from './BundleView';
import { ProductSectionView } from './ProductSectionView';
import './BundlesView.css';

const bundleSlides = (slides: HTMLElement[], current: number, onScroll: () => void) => html`
  <h2>${__('Pacchetti consigliati')}</h2>
  <div class="slides" @scroll=${onScroll}>${slides}</div>
  <p class="bullets" aria-hidden="true" ?hidden=${slides.length < 2}>
    ${slides.map((_slide, index) => html`<i class=${index === current ? 'current' : ''}></i>`)}
  </p>`;

/** The bundles that the product is part of, one beside the other. */
export class BundlesView extends ProductSectionView {
  private current = 0;

  addClass() {
    return 'bundle-view';
  }

  onRender() {
    const { model } = this;
    const isSoldOut = model.stock() && !model.isInStock(); // and so is every bundle with it
    const slides = isSoldOut ? [] : model.bundles.map(bundle => this.getSlide(bundle).el);
    const content = bundleSlides(slides, this.current, () => this.onScroll());
    // Without slides the heading goes too, not just the row.
    this.renderTemplate(slides.length > 0 ? content : undefined);
  }

  private onScroll() {
    this.current = findSlideInView(this.el.querySelector('.slides')!);
    this.render();
  }

  private getSlide(model: Bundle) {
    const name = model.get('code');
    // Scrolling renders again and again, so a slide is made only the first time its code comes up.
    if (!this.views.has(name)) {
      const openProductCode = this.model.get('code');
      const slide = new BundleView({ model, openProductCode });
      this.addSubView(name, slide);
      slide.renderNow(); // at its full height, before anything stands below
    }
    return this.getSubView<BundleView>(name)!;
  }
}

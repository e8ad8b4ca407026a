/*
 * Lays the products of an order side by side in a strip that scrolls, with arrows and a count when
 * there is more than one. `current` is the shared state: scrolling sets it, and drawing uses it
 * for the count, the disabled arrows and the slide whose height the strip takes. The arrows only
 * scroll, so `current` follows from the scroll events they cause.
 */
import { html, nothing } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { __, AppView, type BaseViewOptions, findSlideInView } from '../../framework';
import type { Order } from '../models/Order';
import type { OrderEntry } from '../models/OrderEntries';
import { OrderEntryView } from './OrderEntryView';
import './OrderLinesView.css';

const orderLines = (view: OrderLinesView, lines: OrderEntryView[]) => html`
  ${lines.length > 1 ? pagination(view, lines.length) : nothing}
  <ul class="slides" @scroll=${view.onScroll}>
    ${repeat(
      lines,
      line => line.cid,
      line => html`<li>${line.el}</li>`,
    )}
  </ul>`;

const pagination = (view: OrderLinesView, count: number) => {
  const { current } = view;
  return html`
    <nav>
      <button
        class="tool-button"
        aria-label=${__('Prodotto precedente')}
        ?disabled=${current === 0}
        @click=${() => view.showLine(current - 1)}
      ><i class="icon-arrow-left"></i></button>
      <span aria-live="polite">${current + 1}/${count}</span>
      <button
        class="tool-button"
        aria-label=${__('Prodotto successivo')}
        ?disabled=${current === count - 1}
        @click=${() => view.showLine(current + 1)}
      ><i class="icon-arrow-right"></i></button>
    </nav>`;
};

/** What was ordered, one product beside the other. */
export class OrderLinesView extends AppView<Order> {
  declare model: Order;
  /** The place of the product in sight. */
  current = 0;
  /** Gives the slides the height of that product: others may have more to tell. */
  private height = new ResizeObserver(([line]) => {
    this.getSlides().style.height = `${(line!.target as HTMLElement).offsetHeight}px`;
  });

  constructor(options: BaseViewOptions<Order> & { model: Order }) {
    super(options);
    this.listenTo(this.model, 'change', this.render);
  }

  addClass() {
    return 'order-lines';
  }

  onRender() {
    const lines = this.model.entries.map(entry => this.getLine(entry));
    // With `current` at 4 and 3 lines left, this gives 2; with no lines, the inner result is -1
    // and is raised to 0.
    this.current = Math.max(0, Math.min(this.current, lines.length - 1)); // there may be fewer now
    this.renderTemplate(lines.length > 0 ? orderLines(this, lines) : nothing);
    // One slide is followed at a time, so the old one is let go before the next is observed.
    // Observing also reports the size at the start, which sets the height without a resize.
    this.height.disconnect();
    if (lines.length > 0) this.height.observe(this.getSlides().children[this.current]!);
  }

  onScroll() {
    const current = findSlideInView(this.getSlides());
    // Scroll events come in quick succession; only a change of slide is worth a drawing.
    if (current === this.current) return;
    this.current = current;
    this.render();
  }

  showLine(index: number) {
    const slides = this.getSlides();
    // Counts on slides as wide as the strip: index 2 at a width of 360 scrolls to 720.
    slides.scrollTo({ left: index * slides.clientWidth, behavior: 'smooth' });
  }

  onDestroy() {
    super.onDestroy();
    this.height.disconnect();
  }

  private getSlides() {
    return this.el.querySelector<HTMLElement>('.slides')!;
  }

  private getLine(model: OrderEntry) {
    const name = `entry-${model.get('entryNumber')}`;
    const known = this.getSubView<OrderEntryView>(name);
    // Lines are kept by entry number, so a redraw reuses the view and its element.
    if (known) return known;
    const line = new OrderEntryView({ state: this.state, model, order: this.model });
    this.addSubView(name, line);
    return line.render();
  }
}

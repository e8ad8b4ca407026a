/*
 * Shows the products of an order as slides in a scrolling list, with arrows and a counter once
 * there are two or more. The scroll position leads: an arrow merely scrolls, the scroll handler
 * finds the slide in view, and a new place is stored and drawn. Each render also points the resize
 * observer at the current slide, whose height the list takes on.
 */
import { html, nothing } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { __, AppView, type BaseViewOptions, findSlideInView } from '#framework';
import type { Order } from '../models/Order';
import type { OrderEntry } from '../models/OrderEntries';
import { OrderEntryView } from './OrderEntryView';
import './OrderLinesView.css';

interface OrderLines {
  lines: HTMLElement[];
  /** The place of the one in sight. */
  current: number;
  onScroll(): void;
  onShow(place: number): void;
}

/**
 * The element of a line is its own key, so each list item keeps its line when others come or go.
 */
const orderLines = (shown: OrderLines) => html`
  ${shown.lines.length > 1 ? pagination(shown) : nothing}
  <ul class="slides" @scroll=${shown.onScroll}>
    ${repeat(
      shown.lines,
      line => line,
      line => html`<li>${line}</li>`,
    )}
  </ul>`;

const pagination = ({ lines, current, onShow }: OrderLines) => html`
  <nav>
    <button
      class="tool-button"
      aria-label=${__('Prodotto precedente')}
      ?disabled=${current === 0}
      @click=${() => onShow(current - 1)}
    ><i class="icon-arrow-left"></i></button>
    <span aria-live="polite">${current + 1}/${lines.length}</span>
    <button
      class="tool-button"
      aria-label=${__('Prodotto successivo')}
      ?disabled=${current === lines.length - 1}
      @click=${() => onShow(current + 1)}
    ><i class="icon-arrow-right"></i></button>
  </nav>`;

/** What was ordered, one product beside the other. */
export class OrderLinesView extends AppView<Order> {
  declare model: Order;
  /** The place of the product in sight. */
  private current = 0;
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
    const lines = this.model.entries.map(entry => this.getLine(entry).el);
    // With place 1 in sight and one line left, min(1, 0) gives 0. Without lines the upper bound is
    // -1, which max lifts to 0.
    this.current = Math.max(0, Math.min(this.current, lines.length - 1)); // there may be fewer now
    const slides = orderLines({
      lines,
      current: this.current,
      onScroll: () => this.onScroll(),
      onShow: place => this.showLine(place),
    });
    this.renderTemplate(lines.length > 0 ? slides : nothing);
    // The slide observed before must be let go first, or its changes would still set the height of
    // the list. Without lines there is no list to look for, hence the check.
    this.height.disconnect();
    if (lines.length > 0) this.height.observe(this.getSlides().children[this.current]!);
  }

  private onScroll() {
    const current = findSlideInView(this.getSlides());
    // Scrolling fires many events; those that stay on the same slide cause no render.
    if (current === this.current) return;
    this.current = current;
    this.render();
  }

  /**
   * Leaves the current place alone, since the scroll events that follow set it. With slides 400 px
   * wide, index 2 scrolls to 800.
   */
  private showLine(index: number) {
    const slides = this.getSlides();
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
    if (known) return known;
    const line = new OrderEntryView({ state: this.state, model, order: this.model });
    this.addSubView(name, line);
    return line.render();
  }
}

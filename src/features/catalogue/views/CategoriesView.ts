/*
 * Draws a tile for each child of the tree's root and opens the category page when one is tapped.
 * The view asks for the tree itself and draws again once it arrives, so it may be created before
 * there is any data.
 */
import { html } from 'lit-html';
import { AppView, type BaseViewOptions, context } from '#framework';
import { getColorFromCategoryId } from '#shell';
import { openCategoryPage } from '../controllers/categories';
import type { Category } from '../models/Category';
import { fetchCategories } from '../models/loadCategories';
import './CategoriesView.css';

type OnTap = (category: Category, tile: HTMLElement) => void;

const tile = (category: Category, onTap: OnTap) => {
  const picture = category.get('picture');
  return html`
    <button
      class="tile"
      style="--category-color: ${getColorFromCategoryId(category.get('id'))}"
      @click=${(event: Event) => onTap(category, event.currentTarget as HTMLElement)}
    >
      ${picture ? html`<img src=${picture} alt="">` : ''}
      <span class="name">${category.get('name')}</span>
      <span class="reveal"></span>
    </button>`;
};

/** The first-level categories. */
export class CategoriesView extends AppView {
  constructor(options?: BaseViewOptions) {
    super(options);
    fetchCategories(context, () => {}); // the start of the app may not have come to it yet
    // This relies on the line above, which creates the collection at once if there is none.
    this.listenTo(context.collections.categories, 'sync', this.render);
    this.debounce('onClickItem');
  }

  addClass() {
    return 'categories-view';
  }

  onRender() {
    // Until the tree has come there is no root, and the view stays empty.
    const [root] = context.collections.categories.models;
    const onTap: OnTap = (category, element) => this.onClickItem(category, element);
    const tiles = root?.subCategories.map(category => tile(category, onTap));
    this.renderTemplate(tiles);
  }

  /** The colour of the category spreads from its tile, and its page comes in over it. */
  onClickItem(category: Category, tile: HTMLElement) {
    tile.classList.add('opening');
    // The page waits half a second for the colour to spread; the class goes 300 ms later, so the
    // tile is back to normal when the shopper returns.
    setTimeout(() => openCategoryPage(category.get('id'), this.state), 500);
    setTimeout(() => tile.classList.remove('opening'), 800);
  }
}

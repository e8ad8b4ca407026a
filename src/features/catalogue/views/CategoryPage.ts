/*
 * Shows the subcategories of one first-level category as rows, of which at most one is open, and
 * leads from their entries to product lists. A tap on a row closes it, opens it or, if it has no
 * subcategories, goes straight to its products. The openCategory field holds which row is open,
 * and each change of it is followed by a render that draws the rows from it. A row that should be
 * open at first is tapped by the first render itself, after the closed rows are drawn, because
 * opening measures their positions.
 */
import { html } from 'lit-html';
import { __, PageView, type PageViewOptions } from '#framework';
import { createPageBar, getColorFromCategoryId, report } from '#shell';
import { openProductList } from '../controllers/openProductList';
import type { Category } from '../models/Category';
import './CategoryPage.css';
import './categoryBar.css';

interface CategoryPageOptions extends PageViewOptions<Category> {
  /** One of the first level. */
  model: Category;
  /** The row that is open at first. */
  subCategory?: Category;
}

interface CategoryScreen {
  categories: Category[];
  openCategory?: Category;
  onTapRow(category: Category): void;
  onTapEntry(category: Category): void;
}

const categoryScreen = ({ categories, openCategory, onTapRow, onTapEntry }: CategoryScreen) =>
  categories.map((category, index) => {
    const name = category.get('name');
    // Compares by identity, so openCategory must be the very object from the list; expandCategory
    // sees to that by looking it up by its code.
    const isOpen = category === openCategory;
    return html`
      <section class=${isOpen ? 'open' : ''} style="--index: ${index}">
        <button
          class="row"
          data-category-code=${category.id}
          aria-expanded=${isOpen}
          @click=${() => onTapRow(category)}
        >
          ${name} <i class="icon-arrow-right"></i>
        </button>
        <ul ?hidden=${!isOpen}>
          ${entry(`${__('tuttoInCategoria')} ${name}`, () => onTapEntry(category))}
          ${category.subCategories.map(child => entry(child.get('name'), () => onTapEntry(child)))}
        </ul>
      </section>`;
  });

const entry = (name: string, onTap: () => void) => html`
  <li><button @click=${onTap}>${name} <i class="icon-arrow-right"></i></button></li>`;

/** The branches of a first-level category as rows. An open row takes the place of the others. */
export class CategoryPage extends PageView<Category> {
  declare options: CategoryPageOptions;

  /**
   * Field initialisers run after super() has returned, so the model is already set here.
   */
  protected barColor = this.model.get('id');
  private openCategory?: Category;

  constructor(options: CategoryPageOptions) {
    super(options);
    const id = this.model.get('id');
    const bar = createPageBar(this, {
      hasSearch: true,
      addClass: 'category-bar',
      center: this.model.get('name'),
      categoryColor: id,
    });
    this.addSubView('navigationBar', bar);
    this.state?.set({ categoryId: id.toLowerCase() });
    this.el.style.setProperty('--category-color', getColorFromCategoryId(id)!);
    this.debounce('onTapEntry');
    reportCategory(this.model);
  }

  addClass() {
    return 'category-page overflow-scroll';
  }

  get listName() {
    return 'category';
  }

  onRender(rendered: boolean) {
    const screen = categoryScreen({
      categories: this.model.subCategories.models,
      openCategory: this.openCategory,
      onTapRow: category => this.onTapRow(category),
      onTapEntry: category => this.onTapEntry(category),
    });
    this.renderTemplate(screen);
    // Opening a row below renders again from within this first render. That inner call has to stop
    // here: tapping the same row a second time would close it.
    if (rendered) return;

    const { subCategory } = this.options;
    // A subcategory without children of its own opens no row but leads on to its product list.
    if (subCategory) this.onTapRow(subCategory);
    else this.el.classList.add('rising');
  }

  onTapRow(category: Category) {
    if (category === this.openCategory) {
      this.openCategory = undefined;
      this.render();
    } else if (category.hasSubCategories()) {
      this.expandCategory(category.get('id'));
      reportCategory(category);
    } else {
      this.onTapEntry(category);
    }
  }

  /** Opens the row of a second-level category, if there is one. */
  expandCategory(code: string) {
    const category = this.model.subCategories.get(code);
    if (!category) return;
    this.openCategory = category;
    // Has to come before the render, while the rows still stand where they were when the shopper
    // tapped.
    this.measureWayUp(category);
    this.render();
  }

  onTapEntry(category: Category) {
    const id = category.get('id');
    const categoryName = category.get('name');
    const screenName = category.get('url');
    // With lvl 2 and id 'X1' the fixed filter is { 'categories.2': ['X1'] }. The colour is that of
    // the page's category, not of the tapped one.
    openProductList(
      {
        fixedFilters: { [`categories.${category.get('lvl')}`]: [id] },
        ruleContexts: [category.get('pk')],
      },
      {
        state: this.state,
        title: categoryName,
        categoryColor: this.model.get('id'),
        analyticsScreenName: screenName,
        analyticsList: 'categoryList',
      },
    );
    report('screenView', { screenType: 'productList', screenName, id, categoryName });
    report('select_content', {
      content_type: 'main_menu',
      item_id: 'main_click_menu',
      select_menu: categoryName,
    });
  }

  /** An open row moves up to the place of the first one. */
  private measureWayUp(category: Category) {
    // Relies on the sections being the first child elements, in the order of the collection.
    const row = this.el.children[this.model.subCategories.indexOf(category)] as HTMLElement;
    const first = this.el.firstElementChild as HTMLElement;
    // A row at 340 and a first row at 20, with 100 scrolled away, give 340 - 20 - 100 = 220, so
    // --way-up becomes -220px.
    const way = row.offsetTop - first.offsetTop - this.el.scrollTop;
    this.el.style.setProperty('--way-up', `${-way}px`);
  }
}

function reportCategory(category: Category) {
  report('screenView', {
    screenType: 'category',
    screenName: category.get('url'),
    id: category.get('id'),
    description: category.get('name'),
  });
}

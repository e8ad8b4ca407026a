import type { ProductPageOptions } from '../../catalogue';
import type { Product } from '../../catalogue/models/Product';
import { type BaseView, env } from '../../framework';
import { createPageBar, getColorFromCategoryId, PageViewWithAriaHiddenHandler } from '../../shell';
import { ProductGalleryView } from './ProductGalleryView';
import { ProductPriceView } from './ProductPriceView';
import type { ProductSectionOptions } from './ProductSectionView';
import { ProductTitleView } from './ProductTitleView';
import './ProductPage.css';

/** The parts of the page, in the order in which they are built. */
const sections = {
  title: options => new ProductTitleView(options),
  gallery: options => new ProductGalleryView(options),
  price: options => new ProductPriceView(options),
} satisfies Record<string, (options: ProductSectionOptions) => BaseView>;

type SectionName = keyof typeof sections;

/** Where they stand: a phone has one column, a tablet two that scroll by themselves. */
const layouts: Record<'small' | 'large', SectionName[][]> = {
  small: [['title', 'gallery', 'price']],
  large: [['title', 'gallery', 'price'], []],
};

/** What a list knows already stands when the page comes in. */
const firstSections: SectionName[] = ['title', 'gallery', 'price'];

/** Everything about a product. */
export class ProductPage extends PageViewWithAriaHiddenHandler<Product> {
  declare options: ProductPageOptions;
  declare model: Product;

  private layout: 'small' | 'large';
  private primaryColor: string;
  private columns: HTMLElement[];

  constructor(options: ProductPageOptions) {
    super(options);
    this.layout = options.layout ?? (this.isTablet ? 'large' : 'small');
    const categoryColor = this.model.getMainCategoryId() ?? 'C0';
    const classNameByCategory = `${categoryColor.toLowerCase()}-category-color`;
    this.primaryColor = getColorFromCategoryId(categoryColor) ?? env.CATEGORIES_COLORS.C0!;
    this.el.classList.add(classNameByCategory);
    this.el.classList.toggle('large', this.layout === 'large');

    const bar = createPageBar(this, {
      hasSearch: true,
      addClass: `product-page-navigation-bar category-bar ${classNameByCategory}`,
      center: this.model.getCategoryName(),
      categoryColor,
    });
    this.addSubView('navigationBar', bar);
    this.columns = layouts[this.layout].map(() => document.createElement('div'));
    for (const column of this.columns) column.className = 'column overflow-scroll';
  }

  addClass() {
    return 'product-page';
  }

  onPush() {
    this.el.append(...this.columns);
    this.showSections(firstSections);
  }

  /** The rest comes at once when the product is there, or won't come: so nothing jumps. */
  async onRender(rendered: boolean) {
    if (rendered) return;
    if (this.model.isFetching()) await this.waitForProduct();
    if (!this.destroyed) this.showSections(Object.keys(sections) as SectionName[]);
  }

  onBeforeActivate(isPush: boolean, animated: boolean) {
    super.onBeforeActivate(isPush, animated);
    this.state?.trigger('navigationbar:color', this.primaryColor);
  }

  private waitForProduct() {
    return new Promise(resolve => this.listenToOnce(this.model, 'sync error', resolve));
  }

  /** Makes those that are missing, and puts each in its place. */
  private showSections(names: SectionName[]) {
    const { model, state } = this;
    for (const name of names) {
      if (!this.views.has(name)) this.addSubView(name, sections[name]({ model, state }).render());
    }
    layouts[this.layout].forEach((column, index) => {
      const views = column.flatMap(name => this.views.get(name)?.el ?? []);
      this.columns[index]!.replaceChildren(...views);
    });
  }
}

import { AppModel, context, LocalCacheCollection, type LocalCacheOptions } from '#framework';
import { getLvlFromCategoryCode, slugify } from '#shell';
import type { CategoryLevel } from '../../../shell/categories';
import { getPictureAddress } from './Images';

declare module '../../../framework/context' {
  interface Context {
    /** Every category below the root by its code, such as "C1201". */
    categoriesIndex: Map<string, Category>;
    /** And by its path on the web site, such as "/computer-e-tablet/computer-portatili". */
    categoriesIndexByUrl: Map<string, Category>;
  }
}

declare module '../../../shell/collections' {
  interface Collections {
    /** Holds one category, the root of the tree. */
    categories: Categories;
  }
}

/** A category as the server tells it, with all that is below it. */
export interface CategoryRecord {
  id: string;
  name: string;
  /** What the app calls it, where the name on the web site is too long. */
  titleApp?: string;
  /** Its key on the server. */
  pk: string;
  picture?: { url: string };
  subcategories?: CategoryRecord[] | null;
}

interface CategoryAttributes {
  /** One character for the root, then two, three and five for the levels below it. */
  id: string;
  name: string;
  pk: string;
  lvl: CategoryLevel;
  /** The address of its picture. */
  picture: string | null;
  /** The names above it, below the root: "/Computer e Tablet/Computer Portatili". */
  parents: string;
  /** The path on the web site, which also names its screen for the trackers. */
  url: string;
  /** The top of the tree, unless it is that itself. */
  root?: Category;
}

type BranchOptions = LocalCacheOptions & Partial<Pick<CategoryAttributes, 'parents' | 'root'>>;

/** A branch of the catalogue. */
export class Category extends AppModel<CategoryAttributes> {
  declare subCategories: Categories;

  parse(record: CategoryRecord, { parents = '', root }: BranchOptions = {}) {
    const { id, pk, picture, subcategories } = record;
    const name = record.titleApp || record.name;
    const url = root ? this.toAnalyticsUrl(parents, name) : '';
    if (root) {
      context.categoriesIndex.set(id, this);
      context.categoriesIndexByUrl.set(url, this);
    }
    const path = root ? `${parents}/${name}` : '';
    this.setSubCategories(this.parseSubcategories(subcategories ?? [], path, root));
    return {
      id,
      name,
      pk,
      lvl: getLvlFromCategoryCode(id),
      picture: getPictureAddress(picture?.url),
      parents,
      url,
      root,
    };
  }

  /** Nobody could open a branch without a code, so it is left out. */
  parseSubcategories(records: CategoryRecord[], parents = '', root: Category = this) {
    const branches = records.filter(record => record?.id);
    return new Categories(branches, { parse: true, parents, root });
  }

  /** Agreed name. */
  getSubCategories() {
    return this.subCategories;
  }

  setSubCategories(categories: Categories) {
    this.subCategories = categories;
    return this;
  }

  hasSubCategories() {
    return this.subCategories.length > 0;
  }

  /** Agreed name. */
  getRootCategory() {
    return this.get('root');
  }

  /** The path of a name below other names. */
  toAnalyticsUrl(parents = this.get('parents'), name = this.get('name')) {
    const names = [...parents.split('/').slice(1), name];
    return names.map(name => `/${slugify(name)}`).join('');
  }

  toString() {
    return this.get('name');
  }
}

/** The tree of categories, or the branches of one of them. */
export class Categories extends LocalCacheCollection<Category> {
  preinitialize() {
    this.model = Category;
  }

  constructor(records?: CategoryRecord[], options?: BranchOptions) {
    super(records, { defaultAssetsPath: 'assets/data/categories.json', ...options });
  }

  url() {
    return `${this.composeBaseURL()}/catalogs/tvkProductCatalog/Staged/categories/C`;
  }

  params() {
    return { fields: 'FULL' };
  }

  /** Anything but a tree leaves the present one, without which there is no catalogue. */
  isReadable(answer: unknown) {
    const { id, subcategories } = (answer ?? {}) as Partial<CategoryRecord>;
    return Boolean(id) && Array.isArray(subcategories);
  }

  /** Finds a category at any level. */
  findCategory(code: string) {
    return context.categoriesIndex.get(code);
  }
}

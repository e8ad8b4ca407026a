import { AppModel, context, LocalCacheCollection, type LocalCacheOptions } from '../../framework';
import { getLvlFromCategoryCode } from '../../shell';
import type { CategoryLevel } from '../../shell/categories';
import { getPictureAddress } from './Images';

declare module '../../framework/context' {
  interface Context {
    /** Every category below the root by its code, such as "C1201". */
    categoriesIndex: Map<string, Category>;
    /** And by its path on the web site, such as "/computer-e-tablet/computer-portatili". */
    categoriesIndexByUrl: Map<string, Category>;
  }
}

declare module '../../shell/collections' {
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
  subcategories?: CategoryRecord[];
}

interface CategoryAttributes {
  /** One character for the root, then two, three and five for the levels below it. */
  id: string;
  name: string;
  pk: string;
  lvl: CategoryLevel;
  /** The address of its picture. */
  picture: string | null;
  /** The path on the web site. */
  url: string;
}

interface BranchOptions extends LocalCacheOptions {
  /** The path of the category above. The root has none. */
  parentUrl?: string;
}

/** A branch of the catalogue. */
export class Category extends AppModel<CategoryAttributes> {
  declare subCategories: Categories;

  parse(record: CategoryRecord, { parentUrl }: BranchOptions = {}) {
    const { id, pk, picture, subcategories } = record;
    const name = record.titleApp || record.name;
    const isRoot = parentUrl === undefined;
    const url = isRoot ? '' : `${parentUrl}/${slugify(name)}`;
    if (!isRoot) {
      context.categoriesIndex.set(id, this);
      context.categoriesIndexByUrl.set(url, this);
    }
    this.subCategories = new Categories(subcategories, { parse: true, parentUrl: url });
    return {
      id,
      name,
      pk,
      lvl: getLvlFromCategoryCode(id),
      picture: getPictureAddress(picture?.url),
      url,
    };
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

  /** Finds a category at any level. */
  findCategory(code: string) {
    return context.categoriesIndex.get(code);
  }
}

/** "Reti e Connettività" gives "reti-e-connettivita". */
function slugify(name: string) {
  const letters = name.normalize('NFD').replace(/\p{Mark}/gu, '');
  return letters
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '');
}

/*
 * Shows ListView in five settings: a large grid, an endless list that can be refreshed, a list
 * whose requests fail by turns, grouped rows and a horizontal strip. The product lists share
 * createProducts for their data and ProductsList for their rows. Loading is simulated with timers,
 * and the callback given to onLoadMore or onRefresh is called once the collection has changed.
 */
import { html } from 'lit-html';
import {
  AppCollection,
  BaseView,
  Collection,
  ListItemView,
  type ListItemViewOptions,
  ListView,
  Model,
} from '#framework';
import { PullToRefreshView } from '#shell';
import type { ListSelection } from '../framework/viewkit/listviews/ListView';
import type { Example } from './Example';
import './ListViewExample.css';

const kinds = ['Telefono', 'Tablet', 'Portatile', 'Cuffia', 'Fotocamera', 'Monitor', 'Orologio'];

/**
 * Steps of 15 degrees spread 24 hues around the colour circle, from 0 to 345, without a repeat.
 */
const pictures = Array.from({ length: 24 }, (_, index) => {
  const hue = index * 15;
  return `data:image/svg+xml,${encodeURIComponent(`
    <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40">
      <rect width="40" height="40" fill="hsl(${hue} 60% 90%)"/>
      <rect x="12" y="6" width="16" height="28" rx="3" fill="hsl(${hue} 50% 45%)"/>
    </svg>`)}`;
});

/**
 * Builds products from their number alone, so the same range gives the same products again. Number
 * 20, for example, is "Orologio 21" (20 % 7 = 6) at € 899,99, since 20 * 7919 % 1500 = 880 and 19
 * is added. The models have no id, so adding them to a collection appends them and doesn't merge
 * them.
 */
const createProducts = (count: number, start = 0) =>
  Array.from({ length: count }, (_, index) => {
    const number = start + index;
    return new Model({
      name: `${kinds[number % kinds.length]} ${number + 1}`,
      price: `€ ${19 + ((number * 7919) % 1500)},99`,
      picture: pictures[number % pictures.length],
    });
  });

class ProductView extends ListItemView {
  onRender() {
    const { name, price, picture } = this.model.attributes;
    this.renderTemplate(html`<img src=${picture} alt=""><b>${name}</b><span>${price}</span>`);
  }
}

class ProductsList extends ListView {
  getListItemViewAtIndexWithOptions(_index: number, options: ListItemViewOptions) {
    return new ProductView(options);
  }
}

/** Ten thousand products, two to four side by side: a tap changes how many. */
class ProductGrid extends ProductsList {
  constructor() {
    super({
      collection: new Collection(createProducts(10_000)),
      itemClass: 'example-card',
      itemHeight: 260,
      itemsPerRow: 2,
    });
  }

  onSelectItem(_selection: ListSelection, done: () => void) {
    const { itemsPerRow } = this.options;
    // Goes from 2 to 3 to 4 and back to 2.
    this.setItemsPerRow(itemsPerRow < 4 ? itemsPerRow + 1 : 2);
    done();
  }
}

class TitleView extends BaseView {
  onRender() {
    this.renderTemplate(html`<h1 class="example-title">Novità</h1>`);
  }
}

/** Asks for twenty products at a time, and for the first ones again when it is pulled. */
class EndlessList extends ProductsList {
  constructor() {
    super({
      headerView: new TitleView(),
      collection: new Collection(createProducts(20)),
      itemClass: 'example-row',
      itemHeight: 72,
      infinite: true,
      pullToRefresh: true,
      pullToRefreshWithOverscroll: true,
      pullToRefreshContent: new PullToRefreshView(),
    });
  }

  onLoadMore(done: () => void) {
    setTimeout(() => {
      // The length is read when the timer fires, so numbering continues from what the list holds
      // then: with 20 products present, the next one is number 21.
      this.collection.add(createProducts(20, this.collection.length));
      done();
    }, 500);
  }

  onRefresh(done: () => void) {
    setTimeout(() => {
      // Starts again from the first product, dropping the ones loaded since.
      this.collection.reset(createProducts(20));
      done();
    }, 1500);
  }
}

/** Every second answer gets lost on its way. */
class UnreliableProducts extends AppCollection {
  private isLost = false;

  /**
   * Replaces Backbone's request, so fetch ends up here and gets its answer from a timer.
   */
  sync(_method: string, _collection: object, options: object) {
    const { success, error } = options as { success(products: Model[]): void; error(): void };
    // Flipped before it is read: the first request fails, the second succeeds, and so on.
    this.isLost = !this.isLost;
    // The length is read inside the function, so it counts the products present when the answer
    // arrives.
    const answer = this.isLost ? error : () => success(createProducts(20, this.length));
    setTimeout(answer, 500);
    return undefined as never; // Backbone's types ask for a request.
  }
}

class UnreliableList extends ProductsList {
  /**
   * Narrows the type without creating a field. A real field could be initialised after super
   * returns and overwrite the collection set there.
   */
  declare collection: UnreliableProducts;

  constructor() {
    const collection = new UnreliableProducts();
    super({ collection, itemClass: 'example-row', itemHeight: 72, infinite: true });
    // This is the collection's first request and thus a lost one, so the list starts with a
    // failure.
    collection.fetch();
  }

  onLoadMore(done: () => void) {
    // The wrapper keeps any arguments of loadMore's callback from reaching done.
    this.collection.loadMore(() => done());
  }
}

const cities = {
  Lazio: ['Frosinone', 'Latina', 'Roma'],
  Lombardia: ['Bergamo', 'Brescia', 'Como', 'Milano', 'Monza', 'Pavia', 'Varese'],
  Sicilia: ['Catania', 'Messina', 'Palermo', 'Siracusa'],
  Toscana: ['Firenze', 'Livorno', 'Lucca', 'Pisa', 'Siena'],
};

class City extends Model {
  toString() {
    return this.id;
  }
}

export const gridExample: Example = {
  title: 'ListView: grid',
  create: () => new ProductGrid(),
};

export const endlessListExample: Example = {
  title: 'ListView: more and again',
  create: () => new EndlessList(),
};

export const unreliableListExample: Example = {
  title: 'ListView: lost answers',
  create: () => new UnreliableList(),
};

export const groupsExample: Example = {
  title: 'ListView: groups',
  // Flattening region by region keeps the cities of a region adjacent, giving 3 + 7 + 4 + 5 = 19
  // rows. The region is stored on each city because groupBy refers to that attribute.
  create: () =>
    new ListView({
      collection: new Collection(
        Object.entries(cities).flatMap(([region, names]) =>
          names.map(id => new City({ id, region })),
        ),
      ),
      itemClass: 'example-row',
      itemHeight: 72,
      groupBy: 'region',
      groupHeight: 40,
    }),
};

export const stripExample: Example = {
  title: 'ListView: sideways',
  create: () =>
    new ProductsList({
      collection: new Collection(createProducts(30)),
      orientation: 'horizontal',
      itemClass: 'example-card',
      itemWidth: 180,
    }),
};

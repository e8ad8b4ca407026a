import { AppCollection, type Backbone, type Model } from '#framework';

declare module 'backbone' {
  interface AddOptions {
    parse?: boolean;
  }
}

/** A list that updates in place what it is given again, so that nobody has to draw it anew. */
export class MergingCollection<Item extends Model> extends AppCollection<Item> {
  add(records: object[], options?: Backbone.AddOptions): Item[];
  add(record: object, options?: Backbone.AddOptions): Item;
  add(records: object, options?: Backbone.AddOptions): Item | Item[] {
    return super.add(records, { merge: true, ...options });
  }
}

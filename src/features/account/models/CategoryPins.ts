/*
 * A collection of CategoryPin models that takes its parent through requireUser.
 */
import { AppCollection, AppModel } from '#framework';
import { type OwnedOptions, requireUser } from './requireUser';
import type { User } from './User';

export class CategoryPin extends AppModel {}

/** Categories that the shopper keeps at hand. */
export class CategoryPins extends AppCollection<CategoryPin> {
  /**
   * `declare` creates no field, so nothing resets the parent that preinitialize sets during the
   * base constructor.
   */
  declare parent: User;

  preinitialize(_records?: object[], { parent }: OwnedOptions = {}) {
    this.parent = requireUser(parent, 'CategoryPins');
    this.model = CategoryPin;
  }
}

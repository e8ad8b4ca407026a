import { Model } from '../backbone';
import type { ViewStack } from '../viewstack/ViewStack';
import type { NavigationView } from './navigations/NavigationView';

export interface StateAttributes {
  /** The stack that the context's pages are pushed on. */
  viewstack?: ViewStack;
  /** The bar area that follows this stack. */
  navigation?: NavigationView;
  /** True for the state of a navigation dialog. */
  modal?: boolean;
  /** The stack that the dialog itself stands on. */
  dialogs?: ViewStack;
  /** On a tablet the first page stays beside the later ones, which have less room. */
  masterDetails?: boolean;
  /** The first-level category that colours the pages. */
  categoryId?: string;
}

/**
 * What the views of one navigation context share: the root of the app, a tab, a dialog.
 * They also talk over it: "activated", "deactivated", "reopened" (another tab was open),
 * "clearStack", "close", "navigationbar:color".
 */
export class State extends Model<StateAttributes> {}

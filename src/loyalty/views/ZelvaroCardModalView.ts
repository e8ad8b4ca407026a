import { context } from '../../framework';
import { PageModalView, type Place, report } from '../../shell';
import type { ZelvaroCard } from '../models/ZelvaroCard';
import { ZelvaroCardCodeInsertionPage } from './ZelvaroCardCodeInsertionPage';

/** Brings a shopper to a loyalty card. Triggers "close". */
export class ZelvaroCardModalView extends PageModalView {
  /** Links a card that the shopper has at home. The one given here is read anew. */
  static requestCardAssociation(model: ZelvaroCard) {
    const createPage = (place: Place) => new ZelvaroCardCodeInsertionPage({ ...place, model });
    context.viewstack.pushView(new ZelvaroCardModalView({ createPage }), { animated: true });
    report('screenView', { screenType: 'zelvaro card', screenName: 'associate' });
  }
}

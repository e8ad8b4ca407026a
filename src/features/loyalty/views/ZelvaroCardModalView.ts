import { context } from '#framework';
import { PageModalView, type PageModalViewOptions, report } from '#shell';
import { PersonalInfoPage } from '../../profile';
import { addDistrict } from '../../profile/models/tidyPlace';
import type { ZelvaroCard } from '../models/ZelvaroCard';
import { FormRequestZelvaroCardView } from './FormRequestZelvaroCardView';
import { ZelvaroCardCodeInsertionPage } from './ZelvaroCardCodeInsertionPage';

declare module '../../../shell/screens' {
  interface Screens {
    /** Asks for the number of a loyalty card, to link it with the shopper. */
    requestCardAssociation(card: ZelvaroCard): void;
  }
}

/** Brings the shopper to a loyalty card. Triggers "close". */
export class ZelvaroCardModalView extends PageModalView {
  /** Links a card that the shopper has at home. The one given here is read anew. */
  static requestCardAssociation(model: ZelvaroCard) {
    report('screenView', { screenType: 'zelvaro card', screenName: 'associate' });
    show(place => new ZelvaroCardCodeInsertionPage({ ...place, model }));
  }

  /** Asks the retailer for a new card, with what the profile knows of the shopper. */
  static requestCard() {
    const originalModel = context.user!;
    const user = originalModel.clone();
    const model = user.zelvaroCard;
    // The form offers the provinces by their letters.
    model.set({ ...user.toZelvaroCardData(), province: addDistrict(user.attributes).district });
    report('screenView', { screenType: 'zelvaro card', screenName: 'request' });
    show(
      place =>
        new PersonalInfoPage({
          ...place,
          model,
          originalModel,
          isModal: true,
          showInterestAreas: true,
          showPrivacyAreas: true,
          showBottomSaveButton: true,
          requestZelvaroCard: FormRequestZelvaroCardView,
        }),
    );
  }

  constructor(options: PageModalViewOptions) {
    super(options);
    this.once('pop', () => this.trigger('close'));
  }
}

function show(createPage: PageModalViewOptions['createPage']) {
  context.viewstack.pushView(new ZelvaroCardModalView({ createPage }), { animated: true });
}

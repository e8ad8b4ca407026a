import { context } from '#framework';
import { BeforePayPage, type BeforePayPageOptions } from './BeforePayPage';
import { FormCompleteProfileView } from './FormCompleteProfileView';

/** Completes a profile before a payment by wallet. Triggers "complete". Agreed name. */
export class CompleteProfileAndPayPage extends BeforePayPage {
  constructor(options: BeforePayPageOptions) {
    const { state } = options;
    super(options, new FormCompleteProfileView({ state, model: context.user }), 'complete');
  }
}

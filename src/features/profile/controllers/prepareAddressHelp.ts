import { context } from '#framework';
import { floatView } from '#shell';
import { SuggestionComponentView } from '../views/SuggestionComponentView';

/** For screens that ask for an address: what suggests places, and what explains a refused one. */
export function prepareAddressHelp() {
  context.suggestionComponent ??= floatView(new SuggestionComponentView());
  // Without a connection its first text would come too late.
  import('../../../shell/views/InfoBannerView').catch(() => {});
}

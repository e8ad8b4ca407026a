import { type BaseView, context } from '../../framework';
import { InfoBannerView } from '../views/InfoBannerView';
import { SuggestionComponentView } from '../views/SuggestionComponentView';

/** Above pages and dialogs, below notices. */
const layer = 19_000;

/** Makes what lies over every screen that asks for an address, once for the whole run. */
export function createFloatingViews() {
  context.suggestionComponent ??= float(new SuggestionComponentView());
  context.InfoBanner ??= float(new InfoBannerView());
}

/** No stack closes it. */
function float<View extends BaseView>(view: View) {
  context.viewstack.el.append(view.setZindex(layer).el);
  return view;
}

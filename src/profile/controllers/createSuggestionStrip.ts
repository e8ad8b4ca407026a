import { context } from '../../framework';
import { floatView } from '../../shell';
import { SuggestionComponentView } from '../views/SuggestionComponentView';

/** Every screen that asks for an address shares the strip above the keyboard. */
export function createSuggestionStrip() {
  context.suggestionComponent ??= floatView(new SuggestionComponentView());
}

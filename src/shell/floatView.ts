import { type BaseView, context } from '#framework';

/** Above pages and dialogs, below notices. */
const layer = 19_000;

/** Lays a view over every screen for the rest of the run: no stack closes it. */
export function floatView<View extends BaseView>(view: View) {
  context.viewstack.el.append(view.setZindex(layer).el);
  return view;
}

import type { BaseView } from '#framework';

/** A part of the view kit, ready to play with. The tests of that part open the same example. */
export interface Example {
  title: string;
  create(): BaseView;
}

/** Something that no screen of the app leads to at present. The running app opens it at `/#example/<title>`. */
export interface ScreenExample {
  title: string;
  open(): void;
}

/** Shows an example alone on the page and gives its view. */
export function mount(example: Example) {
  const view = example.create();
  document.body.replaceChildren(view.el);
  view.render();
  return view;
}

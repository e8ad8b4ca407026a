import { html } from 'lit-html';
import { BaseView, context, ViewStack } from '#framework';
import { NotificationCenterView } from '#shell';
import './PagesExample.css';

/** The root of the app as dialogs and notices need it, with a button for each action. */
export class RootStackView extends BaseView {
  constructor(private actions: Record<string, () => void>) {
    super();
  }

  onRender() {
    const page = new BaseView();
    page.el.className = 'example-page';
    page.el.style.paddingTop = '160px'; // below the notices
    this.renderTemplate(
      Object.entries(this.actions).map(
        ([name, action]) => html`<button @click=${action}>${name}</button>`,
      ),
      page.el,
    );
    context.viewstack = new ViewStack({ el: this.el })
      .pushView(new NotificationCenterView())
      .pushView(page);
  }

  onDestroy() {
    super.onDestroy();
    context.viewstack.destroy();
  }
}

/*
 * Shows a RateView for each of five rates, one of them given as a string, and one more with `edit`
 * on, each beside its name.
 */
import { html } from 'lit-html';
import { BaseView } from '#framework';
import { RateView } from '../framework/viewkit/RateView';
import type { Example } from './Example';
import './RateViewExample.css';

class RatesView extends BaseView {
  addClass() {
    return 'rate-view-example';
  }

  onRender() {
    for (const rate of [0, 2, 3.5, '4.7', 5]) this.addSubView(`${rate}`, new RateView({ rate }));
    this.addSubView('edit', new RateView({ rate: 3, edit: true }));
    // Comes after the additions, because the rows are built from what `views` holds now.
    const rows = [...this.views].map(([name, view]) => html`<p>${view.render().el} ${name}</p>`);
    this.renderTemplate(rows);
  }
}

export const rateViewExample: Example = {
  title: 'RateView',
  create: () => new RatesView(),
};

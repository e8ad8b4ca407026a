/*
 * Places a picture of the back of a card and a short hint above the form for its number. The form
 * does the linking; this view repeats its "associated" event for the page around it.
 */
import { html } from 'lit-html';
import { __, AppView, type BaseViewOptions } from '#framework';
import type { ZelvaroCard } from '../models/ZelvaroCard';
import { FormZelvaroCard } from './FormZelvaroCard';
import './ZelvaroCardCodeInsertionView.css';

/** Shows where a card has its number, and asks for it. Triggers "associated". */
export class ZelvaroCardCodeInsertionView extends AppView<ZelvaroCard> {
  private form: FormZelvaroCard;

  constructor(options: BaseViewOptions<ZelvaroCard>) {
    super(options);
    this.form = new FormZelvaroCard({ model: this.model });
    this.addSubView('form', this.form);
    this.listenTo(this.form, 'associated', () => this.trigger('associated'));
  }

  addClass() {
    return 'zelvaro-card-code-insertion';
  }

  onRender(rendered: boolean) {
    // Drawn once, so a later render leaves the form and what was typed in it alone.
    if (rendered) return;
    const content = html`
      <div class="back-of-card" aria-hidden="true"><i></i><span>2 980001 234567</span></div>
      <p>${__('Trovi il numero sotto il codice a barre della tua carta.')}</p>
      ${this.form.render().el}`;
    this.renderTemplate(content);
  }
}

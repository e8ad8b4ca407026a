import { html } from 'lit-html';
import { __, AppView, context } from '#framework';
import '../../../shell/views/emptyScreen.css';

const emptyCart = (onTap: () => void) => html`
  <i class="icon-cart"></i>
  <h2>${__('Il tuo carrello è vuoto')}</h2>
  <p>${__('Continua i tuoi acquisti e scegli tra consegna a domicilio o in negozio.')}</p>
  <button class="main-action" @click=${onTap}>${__('Continua con i tuoi acquisti')}</button>`;

/** Stands in place of an empty cart, and leads back into the shop. */
export class CartEmptyView extends AppView {
  addClass() {
    return 'cart-empty empty-screen';
  }

  onRender() {
    this.renderTemplate(emptyCart(() => this.onClickGoTo()));
  }

  /** Agreed name. */
  show() {
    this.el.hidden = false;
  }

  /** Agreed name. */
  hide() {
    this.el.hidden = true;
  }

  onClickGoTo() {
    context.page.navigate('search', { trigger: true });
  }
}

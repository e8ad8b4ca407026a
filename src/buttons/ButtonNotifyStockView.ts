import { html, nothing } from 'lit-html';
import { __, type BaseViewOptions } from '#framework';
import { screens } from '#shell';
import type { Product } from '../features/catalogue/models/Product';
import { ButtonView } from './ButtonView';
import './ButtonNotifyStockView.css';

export interface ButtonNotifyStockViewOptions extends BaseViewOptions<Product> {
  model: Product;
  /** A big button says what it does, any other one only has its icon. */
  type?: 'big' | 'small';
  label?: string;
}

/** Offers a message to whoever waits for a product that is sold out. */
export class ButtonNotifyStockView extends ButtonView<Product, ButtonNotifyStockViewOptions> {
  declare model: Product;

  addClass() {
    return 'button-notify-stock';
  }

  registerNotification() {
    screens.requestMailForStockNotification?.(this.model);
  }

  onRender() {
    const { type, label } = this.options;
    const isBig = type === 'big';
    this.el.classList.toggle('button-notify-stock-big', isBig);
    this.el.ariaLabel = label || __('Notifica disponibilità');
    const content = html`
      ${isBig ? html`<span class="notify-stock-label">${label}</span>` : nothing}
      <i class="nvt-icon-mail" aria-hidden="true"></i>`;
    this.renderTemplate(content);
  }

  protected onTap() {
    this.registerNotification();
  }
}

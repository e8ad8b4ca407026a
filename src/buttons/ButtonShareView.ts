import { html, nothing } from 'lit-html';
import type { BaseViewOptions, Model } from '#framework';
import { platform, type SharedContent } from '#platform';
import { AccessibilityAriaLabelsValuesEnum, coverApp } from '#shell';
import { ButtonView } from './ButtonView';
import './ButtonShareView.css';

export interface ButtonShareViewOptions extends BaseViewOptions, Omit<SharedContent, 'files'> {
  /** Stands beside the icon. */
  label?: string;
  /** One address or several. */
  files?: string | string[];
}

/** Sends a product, an offer or a store to somebody. */
export class ButtonShareView extends ButtonView<Model, ButtonShareViewOptions> {
  addClass() {
    return 'button-share';
  }

  onRender() {
    const { label } = this.options;
    this.el.ariaLabel = AccessibilityAriaLabelsValuesEnum.SHARE_PRODUCT;
    const content = html`
      <i class="nvt-icon-share" aria-hidden="true"></i>
      ${label ? html`<span class="button-share-label">${label}</span>` : nothing}`;
    this.renderTemplate(content);
  }

  /** Whether it was sent or not is the shopper's own business. */
  protected onTap() {
    const { message, subject, files, url, chooserTitle } = this.options;
    const sharing = platform.shareSheet?.open({
      message,
      subject,
      files: [files ?? []].flat(),
      url,
      chooserTitle,
    });
    if (sharing) coverApp(sharing).catch(() => {});
  }
}

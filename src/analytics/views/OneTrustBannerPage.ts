/*
 * Shows the cookie notice with texts taken from the banner data in its options, and turns three
 * taps into actions. The template calls back into the page: accepting saves the consent and
 * announces the end on pubsub, while the other two buttons open further pages.
 */
import { html, render } from 'lit-html';
import { PageView, type PageViewOptions, pubsub } from '../../framework';
import type { BannerData } from '../../platform';
import { createPageBar, richText } from '../../shell';
import { openCookiePolicy } from '../controllers/cookiePolicy';
import { openPreferenceCenterPage, saveConsent } from '../models/onetrust';
import './OneTrustBannerPage.css';

interface OneTrustBannerPageOptions extends PageViewOptions {
  bannerData: BannerData;
  layout?: string;
}

/**
 * The handlers look up the page's methods at the tap, not while drawing.
 */
const banner = (data: BannerData, page: OneTrustBannerPage) => html`
  <p>
    ${richText(data.AlertNoticeText)}
    <button type="button" class="link" @click=${() => page.onPolicy()}>${data.BannerLinkText}</button>.
  </p>
  <div class="buttons">
    <button type="button" class="other-action" @click=${() => page.onMoreInfo()}>
      ${data.AlertMoreInfoText}
    </button>
    <button type="button" class="main-action" @click=${() => page.onAccept()}>
      ${data.AlertAllowCookiesText}
    </button>
  </div>`;

/** Says what cookies are for, and takes a quick answer. */
export class OneTrustBannerPage extends PageView {
  /**
   * Only narrows the type: a real field could overwrite with undefined what the parent constructor
   * has stored.
   */
  declare options: OneTrustBannerPageOptions;

  protected barColor = 'C0';

  constructor(options: OneTrustBannerPageOptions) {
    super(options);
    const { layout } = options;
    this.addSubView('navigationBar', createPageBar(this, { layout, center: 'Cookie Policy' }));
    this.debounce('onAccept');
    this.debounce('onMoreInfo');
  }

  addClass() {
    return 'one-trust-banner-page overflow-scroll';
  }

  onRender() {
    render(banner(this.options.bannerData, this), this.el);
  }

  onAccept() {
    saveConsent('BANNER_ALLOW_ALL');
    // The page doesn't remove itself here; it leaves the closing to whoever listens.
    pubsub.trigger('onetrustmodalclose');
  }

  onMoreInfo() {
    openPreferenceCenterPage();
  }

  onPolicy() {
    openCookiePolicy(this.state!, this);
  }
}

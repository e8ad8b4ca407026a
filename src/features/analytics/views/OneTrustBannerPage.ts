/*
 * Shows the cookie notice with a link to the policy and two buttons. Accepting saves the consent
 * and then triggers "onetrustmodalclose", the event on which `OneTrustModalView` closes itself.
 * The other button opens the preference center and triggers nothing here, so the question still
 * counts as unanswered.
 */
import { html } from 'lit-html';
import { PageView, type PageViewOptions, pubsub } from '#framework';
import type { BannerData } from '#platform';
import { createPageBar, richText } from '#shell';
import { openCookiePolicy } from '../controllers/cookiePolicy';
import { openPreferenceCenterPage, saveConsent } from '../models/onetrust';
import './OneTrustBannerPage.css';

interface OneTrustBannerPageOptions extends PageViewOptions {
  bannerData: BannerData;
  layout?: string;
}

interface CookieQuestion {
  texts: BannerData;
  onReadPolicy(): void;
  onChoose(): void;
  onAccept(): void;
}

const cookieQuestion = ({ texts, onReadPolicy, onChoose, onAccept }: CookieQuestion) => html`
  <p>
    ${richText(texts.AlertNoticeText)}
    <button type="button" class="link" @click=${onReadPolicy}>${texts.BannerLinkText}</button>.
  </p>
  <div class="buttons">
    <button type="button" class="other-action" @click=${onChoose}>${texts.AlertMoreInfoText}</button>
    <button type="button" class="main-action" @click=${onAccept}>
      ${texts.AlertAllowCookiesText}
    </button>
  </div>`;

/** Says what cookies are for, and takes a quick answer. */
export class OneTrustBannerPage extends PageView {
  /**
   * `declare` only narrows the type. A real field would be initialized after `super` and could
   * wipe the options stored there.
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
    const question = cookieQuestion({
      texts: this.options.bannerData,
      // The policy opens from the page's state, which must be there by the time of the tap.
      onReadPolicy: () => openCookiePolicy(this.state!, this),
      onChoose: () => this.onMoreInfo(),
      // The arrow keeps `this` and looks the method up at the tap, not at the rendering.
      onAccept: () => this.onAccept(),
    });
    this.renderTemplate(question);
  }

  onAccept() {
    // The answer is handed over before the event, so whoever hears the event comes after the
    // saving has been started.
    saveConsent('BANNER_ALLOW_ALL');
    pubsub.trigger('onetrustmodalclose');
  }

  onMoreInfo() {
    openPreferenceCenterPage();
  }
}

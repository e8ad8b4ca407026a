import { openUrlOrAppActionUrl } from '../../links';
import { screens } from '../../screens';
import { getStaticAddress } from '../../staticContent';
import { StaticLandingPage, type StaticLandingPageOptions } from './StaticLandingPage';

export interface StaticPageOptions extends StaticLandingPageOptions {
  /** The consent banner that opened the page. */
  oneTrustBannerPageRef?: { onMoreInfo(): void };
}

/** A page of the CMS that informs: the terms of sale, the privacy notice, the cookies ... */
export class StaticPage extends StaticLandingPage {
  declare options: StaticPageOptions;

  constructor(options: StaticPageOptions) {
    super(options);
    this.debounce('onClickCustomizeButton');
    this.addEvents({ 'click .manage-cookie-cta': 'onClickCustomizeButton' });
  }

  addClass() {
    return `static-page privacy-informative overflow-scroll ${this.isTablet ? 'tablet' : ''}`;
  }

  /** Leads to the preference centre: it may lie below this page, or behind the question about cookies. */
  onClickCustomizeButton() {
    const { oneTrustBannerPageRef } = this.options;
    if (document.querySelector('.one-trust-preference-center-page')) this.close();
    else if (oneTrustBannerPageRef) oneTrustBannerPageRef.onMoreInfo();
    else screens.askAboutCookies?.();
  }

  protected prepareContent(content: DocumentFragment) {
    for (const picture of content.querySelectorAll('img')) {
      const source = picture.getAttribute('src');
      if (source && !/^data:|http/.test(source)) picture.src = getStaticAddress(source);
    }
    super.prepareContent(content);
  }

  protected followLink(link: HTMLElement) {
    const { navigate } = link.dataset;
    if (navigate) openUrlOrAppActionUrl(navigate, { state: this.state });
    else super.followLink(link);
  }
}

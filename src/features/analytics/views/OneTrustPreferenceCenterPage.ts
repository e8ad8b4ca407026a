/*
 * Puts a bar, the logo, a heading and the form with the cookie groups on one page. The page only
 * arranges them: choices are taken and saved within the form and its rows.
 */
import { html } from 'lit-html';
import { ImageView, PageView, type PageViewOptions } from '#framework';
import type { BannerData, PreferenceCenterData } from '#platform';
import { createPageBar } from '#shell';
import {
  type GroupConsent,
  OneTrustPreferenceCenterFormView,
} from './OneTrustPreferenceCenterFormView';
import './OneTrustPreferenceCenterPage.css';

interface OneTrustPreferenceCenterPageOptions extends PageViewOptions {
  bannerData: BannerData;
  groupData: PreferenceCenterData;
  groupConsent: GroupConsent[];
}

/** Lets the shopper agree to each kind of cookies by itself. */
export class OneTrustPreferenceCenterPage extends PageView {
  declare options: OneTrustPreferenceCenterPageOptions;

  protected barColor = 'C0';
  private logo: ImageView;
  private form: OneTrustPreferenceCenterFormView;

  constructor(options: OneTrustPreferenceCenterPageOptions) {
    super(options);
    const { bannerData, groupConsent, groupData } = options;
    const { state } = this;
    this.addSubView('navigationBar', createPageBar(this, { center: 'Cookie Policy' }));
    this.logo = new ImageView({ src: bannerData.OptanonLogo, size: 'contain' });
    this.addSubView('logoView', this.logo);
    // The form passes this state on to its rows, which need it to open the cookie policy.
    this.form = new OneTrustPreferenceCenterFormView({ state, groupData, groupConsent });
    this.addSubView('formView', this.form);
  }

  addClass() {
    return 'one-trust-preference-center-page overflow-scroll';
  }

  onRender(rendered: boolean) {
    // Logo and form are views of their own that are placed here once. Without this return, another
    // rendering of the page would render both again.
    if (rendered) return;
    const { MainText } = this.options.groupData;
    // Both must be rendered here, as the template only receives their finished elements.
    const [logo, form] = [this.logo.render().el, this.form.render().el];
    this.renderTemplate(html`<div class="logo">${logo}</div><h1>${MainText}</h1>${form}`);
  }
}

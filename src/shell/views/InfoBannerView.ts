import { html, nothing } from 'lit-html';
import { __, BaseView, device, type Model, pubsub, type State } from '#framework';
import { openOutside, openUrlOrAppActionUrl } from '../links';
import { cleanHtml } from '../utils/cleanHtml';
import './InfoBannerView.css';

declare module '../../framework/context' {
  interface Context {
    /** Made for the first text. */
    InfoBanner?: InfoBannerView;
  }
}

declare module '../../framework/pubsub' {
  interface AppEvents {
    /** Show and hide the banner, as `showInfoBanner` and `hideInfoBanner` do. */
    'form-address-input:infoClicked': [request: BannerRequest];
    'form-address-input:hideInfoBanner': [];
    /** The shopper wants to correct the marked fields. */
    'suggestion-component:linkClick': [];
    /** The shopper stands by the number of the house. */
    'suggestion-component:ignoreClick': [];
    /** The shopper stands by an address of a list. */
    'suggestion-component:ignore-click-list': [address: Model | undefined];
  }
}

export interface BannerRequest {
  /** Markup. The classes in `actions` make its words into buttons. */
  text: string;
  /** An "alert" stays until it is answered. Other texts go by themselves. */
  type: 'info' | 'alert' | 'info-grey' | 'other';
  /** What the text is about. */
  model?: Model;
  /** The view that asks: only it should act on the answer. */
  source?: Element;
  state?: State;
}

const allowedTags = ['br', 'b', 'u', 'span', 'a'];

const duration = 5000;

const icons: Partial<Record<BannerRequest['type'], string>> = {
  info: 'icon-question',
  alert: 'icon-alert',
  'info-grey': 'icon-info',
};

interface Banner {
  type: BannerRequest['type'];
  text: Node;
}

const banner = ({ type, text }: Banner) => html`
  <div class="box ${type} ${type === 'alert' ? 'js-link-click' : ''}">
    ${icons[type] ? html`<i class=${icons[type]}></i>` : nothing}
    <p>${text}</p>
    ${
      type === 'alert'
        ? nothing
        : html`
            <button type="button" class="tool-button close" aria-label=${__('Chiudi')}>
              <i class="icon-close"></i>
            </button>`
    }
  </div>`;

/** What a tap on the words of a class means. */
const actions: Record<string, (banner: InfoBannerView, element: Element) => void> = {
  'js-link-click': () => pubsub.trigger('suggestion-component:linkClick'),
  'js-ignore-click': () => pubsub.trigger('suggestion-component:ignoreClick'),
  'js-ignore-click-list': ({ model }) =>
    pubsub.trigger('suggestion-component:ignore-click-list', model),
  'js-external-link-click': ({ request }, link) => {
    const address = link.getAttribute('href') ?? '';
    if (device.isIos()) openOutside(address);
    else openUrlOrAppActionUrl(address, { state: request?.state });
  },
};

/** A short text over the screen, with words that answer it. */
export class InfoBannerView extends BaseView {
  /** What the last text with a record was about. */
  declare model: Model;

  request?: BannerRequest;
  private isVisible = false;
  private hideTimer = 0;

  preinitialize() {
    super.preinitialize();
    this.events = { 'click .box': 'onClick', 'keydown [role=button]': 'onKeyDown' };
  }

  addClass() {
    return 'info-banner';
  }

  /** Whether the last text came from a view inside this element. */
  serves(element: Element) {
    return element.contains(this.request?.source ?? null);
  }

  /** One text at a time, unless the next one is an alert. */
  async show(request: BannerRequest) {
    if (request.model) this.model = request.model;
    if (this.isVisible && request.type !== 'alert') return;
    this.hide();
    this.isVisible = true;
    this.request = request;
    const text = await cleanHtml(request.text, allowedTags);
    if (!this.isVisible || this.request !== request) return;

    for (const words of text.querySelectorAll('[class^=js-]:not(a)')) {
      words.setAttribute('role', 'button');
      words.setAttribute('tabindex', '0');
    }
    this.el.style.top = `${this.getTop(request)}%`;
    this.alignWith(request.source?.closest('.ui-page') ?? document.body);
    this.el.ariaLive = request.type === 'alert' ? 'assertive' : 'polite';
    this.renderTemplate(banner({ type: request.type, text }));
    if (request.type !== 'alert') this.hideTimer = window.setTimeout(() => this.hide(), duration);
  }

  hide() {
    if (!this.isVisible) return;
    this.isVisible = false;
    clearTimeout(this.hideTimer);
    this.renderTemplate(nothing);
  }

  /** A tablet shows pages beside each other, or a form in a drawer over them. */
  private alignWith(page: Element) {
    const { left, width } = page.getBoundingClientRect();
    Object.assign(this.el.style, { left: `${left}px`, width: `${width}px` });
  }

  /** In percent of the screen's height. */
  private getTop({ type }: BannerRequest) {
    if (this.isTablet && type.startsWith('info')) return 4;
    return this.isAndroid ? 10 : 15;
  }

  onClick(event: Event) {
    const element = (event.target as Element).closest('.close, [class*=js-]');
    if (!element) return;
    event.preventDefault();
    this.hide();
    const action = [...element.classList].find(name => name in actions);
    if (action) actions[action]!(this, element);
  }

  onKeyDown(event: KeyboardEvent) {
    if (event.key === 'Enter' || event.key === ' ') this.onClick(event);
  }
}

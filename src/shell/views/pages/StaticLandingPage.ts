import { context, PageView, type PageViewOptions } from '#framework';
import { openUrlOrAppActionUrl } from '../../links';
import type { StaticPageModel } from '../../models/StaticPages';
import { cleanHtml } from '../../utils/cleanHtml';
import { whileBusy } from '../../whileBusy';
import { createPageBar } from '../createPageBar';
import { createRetry } from './createRetry';
import './serverTexts.css';

export interface StaticLandingPageOptions extends PageViewOptions<StaticPageModel> {
  /** Names the page in the CMS. */
  key: string;
  /** Until the title from the CMS arrives. */
  title?: string;
  /** In the layouts "large" and "modal" the page can be closed, in any other one can go back. */
  layout?: string;
  /** A class for the bar. */
  classNameByCategory?: string;
  /** The code of the category whose colour the bar takes. */
  primaryColor?: string;
  /** Shows the links, but follows none. */
  disableLink?: boolean;
}

/** A page of the CMS that a banner leads to. */
export class StaticLandingPage extends PageView<StaticPageModel> {
  declare options: StaticLandingPageOptions;

  protected barColor = this.options.primaryColor ?? 'C0';
  private title = document.createElement('span');

  preinitialize() {
    super.preinitialize();
    this.events = { 'click .js-eve-link': 'onClickLink', 'keydown .js-eve-link': 'onKeyDown' };
  }

  constructor(options: StaticLandingPageOptions) {
    super(options);
    const { title = '', layout, classNameByCategory = '', disableLink = false } = options;
    this.el.classList.toggle('no-link', disableLink);
    this.title.className = 'title';
    this.title.textContent = title;
    const bar = createPageBar(this, {
      layout,
      addClass: `static-page-bar ${classNameByCategory}`,
      center: this.title,
    });
    this.addSubView('navigationBar', bar);
    this.debounce('onClickLink');

    this.load();
    this.listenTo(this.model, 'change', this.render);
  }

  addClass() {
    return `static-page static-landing-page overflow-scroll ${this.isTablet ? 'tablet' : ''}`;
  }

  get listName() {
    return 'static';
  }

  async onRender() {
    const { title = '', text } = this.model.attributes;
    if (!text?.trim()) return;
    const content = await cleanHtml(text);
    this.prepareContent(content);
    this.el.replaceChildren(content);
    this.title.textContent = title;
  }

  onClickLink(event: Event) {
    event.preventDefault();
    event.stopPropagation();
    if (!this.options.disableLink) this.followLink(event.currentTarget as HTMLElement);
  }

  /** As for a real link. */
  onKeyDown({ key, currentTarget }: KeyboardEvent) {
    if (key === 'Enter') (currentTarget as HTMLElement).click();
  }

  protected prepareContent(content: DocumentFragment) {
    for (const link of content.querySelectorAll('a')) replaceLink(link);
    for (const area of content.querySelectorAll('area')) {
      markLink(area, area);
      area.removeAttribute('href');
    }
  }

  protected followLink({ dataset }: HTMLElement) {
    const key = this.options.key.replace(/^\//, '');
    const link = dataset.href!.replace(/^\/+/, '');
    // The web site's address without a page stands for the page at hand.
    const address = link.replace(/(^|\/)online\/(?=$|[?#])/, `$&${key}`);
    openUrlOrAppActionUrl(address, { state: this.state });
  }

  private async load() {
    const loading = new Promise<void>(resolve => {
      this.model = context.collections.staticPages.getPage(this.options.key, resolve);
    });
    await whileBusy(loading);
    this.removeSubView('retry');
    if (!this.model.has('text')) this.showRetry();
  }

  private showRetry() {
    const retry = createRetry(() => this.load());
    this.addSubView('retry', retry);
    this.el.replaceChildren(retry.render().el);
  }
}

/** The browser would leave the app for a real link. */
function replaceLink(link: HTMLAnchorElement) {
  const replacement = document.createElement('span');
  markLink(replacement, link);
  replacement.classList.toggle('button', link.classList.contains('button'));
  replacement.append(...link.childNodes);
  link.replaceWith(replacement);
}

/** Lets the page follow the link of another element. */
function markLink(element: HTMLElement, link: HTMLElement) {
  element.classList.add('eve-link', 'js-eve-link');
  element.role = 'link';
  element.tabIndex = 0;
  element.dataset.href = link.getAttribute('href') ?? '';
  element.dataset.navigate = link.dataset.navigate ?? '';
}

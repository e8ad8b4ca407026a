import { AppCollection, AppModel } from '#framework';
import { paths } from '../../../config/paths';

interface StaticPageAttributes {
  /** Such as "infoprivacyios". */
  key: string;
  title?: string;
  /** Markup. */
  text?: string;
}

/** A page that the retailer writes in the CMS. */
export class StaticPageModel extends AppModel<StaticPageAttributes> {
  preinitialize() {
    this.idAttribute = 'key';
  }

  url() {
    // The keys of landing pages begin with "/".
    const key = this.get('key').replace(/^\/+/, '');
    return `${this.composeBaseURL()}${paths.pages}/${encodeURIComponent(key)}`;
  }
}

/** The CMS pages that were opened since the start. */
export class StaticPages extends AppCollection<StaticPageModel> {
  preinitialize() {
    this.model = StaticPageModel;
  }

  /** Gives the page at once; its title and text follow. Calls back when they have, or can't. */
  getPage(key: string, done: () => void) {
    const page = this.get(key) ?? this.add({ key });
    if (page.has('text')) done();
    else page.fetch({ success: () => done(), error: () => done() });
    return page;
  }
}

/*
 * Shows one chip for each saved search of the current user and hides itself when there are none.
 * setCollection is the centre: it swaps the collection it listens to and draws again, at the
 * start, on login or fetch, and on logout. Single additions and removals then touch just their own
 * chip, while a reset rebuilds them all.
 */
import { html } from 'lit-html';
import { __, AppView, type BaseViewOptions, context, pubsub } from '#framework';
import type { SavedSearch, SavedSearches } from '../../catalogue/models/SavedSearches';
import { SavedSearchView } from './SavedSearchView';
import './BannerSavedSearchesView.css';

const strip = () => html`
  <h2>${__('Ricerche salvate')}</h2>
  <div class="js-list"></div>`;

/** The searches that the shopper has saved, each a tap away. */
export class BannerSavedSearchesView extends AppView {
  private searches?: SavedSearches;

  constructor(options: BaseViewOptions) {
    super(options);
    this.el.hidden = true;
    this.setCollection(context.user?.savedSearches);
    const followUser = () => this.setCollection(context.user?.savedSearches);
    this.listenTo(pubsub, 'login user:fetch', followUser);
    this.listenTo(pubsub, 'logout', () => this.setCollection());
  }

  addClass() {
    return 'banner-saved-searches';
  }

  setCollection(searches?: SavedSearches) {
    // A repeated fetch of the same user brings the same collection. Stopping here spares the chips
    // and keeps the listeners from being added twice.
    if (searches === this.searches) return;
    if (this.searches) this.stopListening(this.searches);
    this.searches = searches;
    if (searches) {
      this.listenTo(searches, 'add', this.onAdd);
      this.listenTo(searches, 'remove', this.onRemove);
      this.listenTo(searches, 'reset', this.onReset);
    }
    // Also runs without a collection, as after logout: renderCollection then removes the old chips
    // and hides the strip.
    this.render();
  }

  show() {
    // The class is independent of the hidden attribute, so showing the strip again does not reveal
    // one that is empty.
    this.el.classList.remove('hide');
  }

  hide() {
    this.el.classList.add('hide');
  }

  onRender(rendered: boolean) {
    // The frame is drawn once, while the chips are rebuilt at every rendering.
    if (!rendered) this.renderTemplate(strip());
    this.renderCollection();
  }

  renderCollection() {
    // The names are copied first, because the loop removes the very views it walks through.
    for (const name of [...this.views.keys()]) this.removeSubView(name);
    this.searches?.each(search => this.addChip(search));
    this.updateVisibility();
  }

  onAdd(search: SavedSearch) {
    if (!this.rendered) return; // the first drawing shows it
    this.addChip(search);
    this.updateVisibility();
  }

  onRemove(search: SavedSearch) {
    // Must be the same key that addChip uses, or the chip would stay.
    this.removeSubView(String(search.id));
    this.updateVisibility();
  }

  onReset() {
    if (this.rendered) this.renderCollection();
  }

  /** The newest search comes first. */
  private addChip(model: SavedSearch) {
    const chip = new SavedSearchView({ state: this.state, model });
    this.addSubView(String(model.id), chip);
    // Each chip goes in front of the earlier ones, so a collection of A, B, C reads C, B, A, and a
    // later D comes before them all.
    this.el.querySelector('.js-list')!.prepend(chip.render().el);
  }

  private updateVisibility() {
    this.el.hidden = !this.searches?.length;
  }
}

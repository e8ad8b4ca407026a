import { isCalledOff } from '../../ask';
import type { Model } from '../../backbone';
import type { FetchOptions } from '../../models/AppCollection';
import { __ } from '../../translate';
import { RetryView } from '../RetryView';
import type { ListView } from './ListView';

/** Asks for the further items of a list, and says at its end when these or all could not be loaded. */
export class ListLoader<Item extends Model> {
  readonly el = document.createElement('div');
  private isLoadingMore = false;
  /** How many items there were when more were last asked for. */
  private lengthAtRequest = 0;

  constructor(private list: ListView<Item>) {
    this.el.className = 'listview-failure';
  }

  hasFailed() {
    return this.list.getSubView('failure') !== undefined;
  }

  loadMore() {
    const { list } = this;
    if (this.isLoadingMore || !list.onLoadMore || !list.shouldLoadMore()) return;
    this.isLoadingMore = true;
    this.lengthAtRequest = list.getItemsCount();
    list.onLoadMore(() => {
      this.isLoadingMore = false;
    });
  }

  /** For a list that may be too short to scroll. One that hasn't grown would ask for ever. */
  loadMoreIfGrown() {
    if (this.list.getItemsCount() > this.lengthAtRequest) this.loadMore();
  }

  /** The list begins anew. */
  reset() {
    this.lengthAtRequest = 0;
  }

  /** A fetch of the list's collection has failed. */
  onFailed(answer: { statusText?: string } | undefined, { loadMore }: FetchOptions) {
    if (isCalledOff(answer)) return; // a newer one has taken its place
    if (loadMore) this.showFailure(() => this.loadMore());
    else if (this.list.getItemsCount() === 0) this.showFailure(() => this.list.reload());
  }

  showFailure(retry: () => void) {
    const text = this.list.getItemsCount()
      ? __("Non siamo riusciti a caricare il resto dell'elenco.")
      : __("Non siamo riusciti a caricare l'elenco.");
    const failure = new RetryView({ text, retry });
    this.list.replaceSubView('failure', failure);
    this.el.append(failure.render().el);
  }

  hideFailure() {
    this.list.removeSubView('failure');
  }
}

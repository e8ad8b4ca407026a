/*
 * Saves the query and filters of a product list to the account of the signed-in shopper. A tap
 * leads through sign-in, then a prompt for a name if there is no model yet, then the request, and
 * ends in `tell`, which shows the outcome for a while. `isSaving`, `outcome` and the model
 * determine what the bar shows, so a change to them needs a `render` to be seen.
 */
import { html } from 'lit-html';
import { __, AppView, ask, type BaseViewOptions, context } from '#framework';
import { openSignIn } from '#shell';
import { SavedSearch } from '../models/SavedSearches';
import type { SearchProducts } from '../models/SearchProducts';
import './SaveSearchView.css';

/** The model is the saved search that the list was opened from, if it was. */
interface SaveSearchViewOptions extends BaseViewOptions<SavedSearch> {
  /** What the search has found. */
  collection: SearchProducts;
  /** How long the outcome is told, in milliseconds. */
  animationDuration?: number;
}

type Outcome = 'success' | 'error';

interface SaveSearchBar {
  buttonText: string;
  outcome?: Outcome;
  onSave(): void;
}

/**
 * The status paragraph stays in place even when empty, because screen readers announce text that
 * changes inside an existing live region.
 */
const saveSearchBar = ({ buttonText, outcome, onSave }: SaveSearchBar) => html`
  <p>${__('Salva ricerca in ')}<i class="icon-zelvaro"></i> MY ZELVARO</p>
  <button class="other-action js-save" @click=${onSave}>${buttonText}</button>
  <p class="outcome ${outcome}" role="status">
    ${outcome === 'success' ? __('Ricerca salvata!') : ''}
    ${outcome === 'error' ? __('Si è verificato un errore') : ''}
  </p>`;

/**
 * Keeps the search of a list in the shopper's account, or changes the one that is kept there.
 * Agreed names.
 */
export class SaveSearchView extends AppView<SavedSearch> {
  declare options: SaveSearchViewOptions;
  declare collection: SearchProducts;

  private isSaving = false;
  private outcome?: Outcome;
  private timer = 0;

  constructor(options: SaveSearchViewOptions) {
    super({ animationDuration: 2000, ...options });
  }

  addClass() {
    return 'save-search';
  }

  show() {
    this.el.classList.remove('hide');
  }

  hide() {
    this.el.classList.add('hide');
  }

  onRender() {
    const text = this.model ? __('Modifica') : __('Salva');
    const bar = saveSearchBar({
      buttonText: this.isSaving ? __('Salvando') : text,
      outcome: this.outcome,
      onSave: () => this.onSave(),
    });
    this.renderTemplate(bar);
  }

  onDestroy() {
    super.onDestroy();
    clearTimeout(this.timer);
  }

  onSave() {
    // From the start of `save` until `tell`, further taps do nothing.
    if (this.isSaving) return;
    openSignIn(async isSignedIn => {
      if (!isSignedIn) return;
      const search = this.model ?? (await this.nameSearch());
      if (search) this.save(search);
    });
  }

  /** Nothing when the shopper thinks better of it. */
  private nameSearch() {
    return new Promise<SavedSearch | undefined>(resolve => {
      context.dialogs.prompt(
        __('Dai un nome alla tua ricerca:'),
        ({ buttonIndex, input1: title }) =>
          resolve(buttonIndex === 2 ? new SavedSearch({ title }) : undefined),
        '',
        [__('Annulla'), __('Salva')],
        this.collection.getLastQuery().toLowerCase(),
      );
    });
  }

  private async save(search: SavedSearch) {
    this.isSaving = true;
    this.render();
    try {
      const { savedSearches } = context.user!;
      // A new search belongs to no collection yet and needs its address from here: without an id
      // it is posted there, with id 7 it is put to that id.
      search.urlRoot = savedSearches.url();
      await ask(handlers => search.save(this.collection.getQueryAndFilters(), handlers));
      // Comes after the answer, so a search that failed to save doesn't enter the list.
      savedSearches.add(search);
      this.model = search;
      this.tell('success');
    } catch {
      // Without a model the button reads "Salva" again, and the next tap asks for a name.
      this.model = undefined!;
      this.tell('error');
    }
  }

  private tell(outcome: Outcome) {
    this.isSaving = false;
    this.outcome = outcome;
    this.render();
    // The timer of an earlier outcome would wipe this one too soon: after an error at 0 ms and a
    // success at 1500, the success would vanish at 2000 instead of 3500.
    clearTimeout(this.timer);
    this.timer = window.setTimeout(() => {
      this.outcome = undefined;
      this.render();
    }, this.options.animationDuration);
  }
}

/*
 * Draws one saved search as two buttons. The title opens the product list with the stored query,
 * filters and sort order; the cross asks for a confirmation and then destroys the model. Both read
 * the model when they are tapped, so they use its attributes of that moment, while the title shown
 * is that of the last drawing.
 */
import { html } from 'lit-html';
import { __, AppView, ask, type BaseViewOptions } from '#framework';
import { askFirst, whileBusy } from '#shell';
import { openProductList } from '../../catalogue';
import type { SavedSearch } from '../../catalogue/models/SavedSearches';

interface Chip {
  title: string;
  onOpen(): void;
  onRemove(): void;
}

const chip = ({ title, onOpen, onRemove }: Chip) => html`
  <button class="title" @click=${onOpen}>${title}</button>
  <button class="tool-button js-remove" aria-label=${__('Elimina la ricerca %s', title)} @click=${onRemove}>
    <i class="icon-close"></i>
  </button>`;

/** A saved search in the strip: a tap repeats it, the cross deletes it. */
export class SavedSearchView extends AppView<SavedSearch> {
  constructor(options: BaseViewOptions<SavedSearch>) {
    super(options);
    this.debounce('openSearch');
  }

  addClass() {
    return 'item';
  }

  onRender() {
    const title = String(this.model);
    // Looks the method up at the tap, and so goes through the debounce set in the constructor.
    const onOpen = () => this.openSearch();
    this.renderTemplate(chip({ title, onOpen, onRemove: () => this.askToRemove() }));
  }

  openSearch() {
    const { query, filters, fixedFilters, sort, title } = this.model.attributes;
    openProductList(
      { query, filters, fixedFilters, sort },
      {
        state: this.state,
        title: title!,
        savedSearch: this.model,
        saveSearch: true,
        swipeBack: true,
      },
    );
  }

  /**
   * The click handler doesn't wait for this promise. After a refusal no request goes out and the
   * chip stays.
   */
  private async askToRemove() {
    const { query, title } = this.model.attributes;
    const isConfirmed = await askFirst({
      title: __(`Eliminare la ricerca "${query || title}"`),
      message: __('Sicuro di voler eliminare la ricerca?'),
    });
    // It stays in the strip until the server has deleted it.
    if (isConfirmed) whileBusy(ask(options => this.model.destroy({ ...options, wait: true })));
  }
}

/*
 * Shows an address that was not recognised and offers three ways on: take a suggestion, begin a
 * new address or keep what was typed. Each way closes the page first and then triggers an event on
 * pubsub whose name starts with the screen that asked. That screen does the saving. The address is
 * shared, not copied, so a picked suggestion is already in it when the event arrives.
 */
import { html } from 'lit-html';
import { __, type Model, PageView, type PageViewOptions, pubsub } from '#framework';
import { createPageBar } from '#shell';
import type { AddressSuggestion } from '../models/EgonAddresses';
import './addressIcons.css';
import './EgonAddressesSuggestionsPage.css';

/** The screen that has asked. */
type Asker = 'suggestion-page' | 'full-user-data-page' | 'checkout-page';

/** The last argument is always the address in question: a screen acts on its own alone. */
type Choices = {
  /**
   * Spells out an event name for each asker, such as "checkout-page:saveCurrentAddress", so a
   * mistyped name fails to compile.
   */
  [Choice in `${Asker}:saveSuggestionAddress` | `${Asker}:saveCurrentAddress`]: [address: Model];
} & {
  [Choice in `${Asker}:newAddress`]: [options: { fromCheckout: true } | undefined, address: Model];
};

/**
 * Merges these events into the interface that pubsub is typed with, so triggers and listeners are
 * checked against the same arguments.
 */
declare module '../../../framework/pubsub' {
  interface AppEvents extends Choices {}
}

interface EgonAddressesSuggestionsPageOptions extends PageViewOptions {
  /** The address as it was typed: anything with the attributes of an `Address`. */
  model: Model;
  suggestions?: AddressSuggestion[];
  customTrigger?: Asker;
  /** "large" in the dialog of a tablet. */
  layout?: string;
}

interface Choice {
  typed: string;
  suggestions: AddressSuggestion[];
  onPick(suggestion: AddressSuggestion): void;
  onCreate(): void;
  onKeep(): void;
}

/**
 * With no suggestions the advice changes and the list stays empty, but both buttons below remain.
 */
const choice = ({ typed, suggestions, onPick, onCreate, onKeep }: Choice) => html`
  <p class="typed">${typed}</p>
  <p class="advice">${
    suggestions.length > 0
      ? __(
          'Puoi selezionare un indirizzo tra questi suggeriti sotto, aggiungerne uno nuovo, oppure proseguire con quello da te inserito.',
        )
      : html`
          ${__('L’indirizzo non sembra corretto.')}<br>
          ${__('Puoi crearne uno nuovo o proseguire con quello da te inserito.')}`
  }</p>
  <ul>
    ${suggestions.map(suggestion => {
      const { street, civic, zipCode, city, department } = suggestion;
      return html`
        <li>
          <button @click=${() => onPick(suggestion)}>
            <i class="icon-house"></i>
            <span>${street}, ${civic}<br>${zipCode}, ${city} (${department})</span>
          </button>
        </li>`;
    })}
  </ul>
  <button class="main-action" @click=${onCreate}>
    <i class="icon-house"></i> ${__('Crea un nuovo indirizzo')}
  </button>
  <button class="link" @click=${onKeep}>${__('Prosegui con quello inserito')}</button>`;

/** Asks what to do with an address that nobody knows. Saves nothing itself. */
export class EgonAddressesSuggestionsPage extends PageView {
  declare options: EgonAddressesSuggestionsPageOptions;
  declare model: Model;

  constructor(options: EgonAddressesSuggestionsPageOptions) {
    // The default stands before the caller's options, so a screen that names itself replaces it.
    super({ customTrigger: 'suggestion-page', ...options } as PageViewOptions);
    const { layout } = options;
    const bar = createPageBar(this, { center: __('Indirizzo non riconosciuto'), layout });
    this.addSubView('navigationBar', bar);
  }

  addClass() {
    return 'unrecognised-address-page overflow-scroll';
  }

  onRender(rendered: boolean) {
    // Drawn once only. Later renderings leave the typed address as it was, even when the model has
    // changed.
    if (rendered) return;
    const { customTrigger, suggestions = [] } = this.options;
    const { streetName, streetNumber, postalCode, town, district } = this.model.attributes;
    // Missing parts become empty text; otherwise the word "undefined" would be shown.
    const content = choice({
      typed: `${streetName ?? ''}, ${streetNumber ?? ''} ${postalCode ?? ''}, ${town ?? ''} (${district ?? ''})`,
      suggestions,
      onPick: suggestion => this.pick(suggestion),
      onCreate: () => {
        this.close();
        // Only the checkout gets options. For the others undefined still holds the first place, so
        // the address stays the second argument.
        const options =
          customTrigger === 'checkout-page' ? ({ fromCheckout: true } as const) : undefined;
        pubsub.trigger(`${customTrigger!}:newAddress`, options, this.model);
      },
      onKeep: () => {
        this.close();
        pubsub.trigger(`${customTrigger!}:saveCurrentAddress`, this.model);
      },
    });
    this.renderTemplate(content);
  }

  private pick({ city, street, civic, zipCode }: AddressSuggestion) {
    const place = { town: city, streetName: street, streetNumber: civic, postalCode: zipCode };
    // Overwrites the typed town, street, number and postal code before the event, because the
    // listener gets this same model and no suggestion.
    this.model.set(place);
    this.close();
    pubsub.trigger(`${this.options.customTrigger!}:saveSuggestionAddress`, this.model);
  }
}

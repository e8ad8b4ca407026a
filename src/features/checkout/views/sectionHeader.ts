import { html } from 'lit-html';
import { __ } from '#framework';

interface SectionHeader {
  title: string;
  onEdit(): void;
}

/** The title of a section of the checkout, and the way to change what it shows. */
export const sectionHeader = ({ title, onEdit }: SectionHeader) => html`
  <header>
    <h2>${title}</h2>
    <button class="tool-button edit" aria-label=${`${__('Modifica')}: ${title}`} @click=${onEdit}>
      <i class="icon-edit"></i>
    </button>
  </header>`;

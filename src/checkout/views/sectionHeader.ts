import { html, nothing } from 'lit-html';
import { __ } from '../../framework';

interface SectionHeader {
  title: string;
  /** Without it nothing can be changed here. */
  onEdit?(): void;
}

/** The title of a section of the checkout. */
export const sectionHeader = ({ title, onEdit }: SectionHeader) => html`
  <header>
    <h2>${title}</h2>
    ${onEdit ? editButton(title, onEdit) : nothing}
  </header>`;

const editButton = (title: string, onEdit: () => void) => html`
  <button class="tool-button edit" aria-label=${`${__('Modifica')}: ${title}`} @click=${onEdit}>
    <i class="icon-edit"></i>
  </button>`;

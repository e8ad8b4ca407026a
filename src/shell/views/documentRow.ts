import { html, type TemplateResult } from 'lit-html';
import './documentRow.css';

interface DocumentRow {
  name: string | TemplateResult;
  /** Tells what a tap does. */
  icon: 'icon-download' | 'icon-external-link';
  onTap(): void;
}

/** A document that one can open. */
export const documentRow = ({ name, icon, onTap }: DocumentRow) => html`
  <button class="document-row" @click=${onTap}>
    <i class="icon-document"></i> <span>${name}</span> <i class=${icon}></i>
  </button>`;

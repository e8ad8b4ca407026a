import { html, nothing } from 'lit-html';
import { __ } from '#framework';
import './menuRow.css';

export interface MenuRow {
  name: string;
  icon?: string;
  onTap(): void;
}

/** A row of a `<ul class="menu-rows">` that leads to a page. */
export const menuRow = ({ name, icon, onTap }: MenuRow) => html`
  <li>
    <button @click=${onTap}>
      ${icon ? html`<i class=${icon}></i>` : nothing}
      <span>${__(name)}</span>
      <i class="icon-arrow-right"></i>
    </button>
  </li>`;

import { html } from 'lit-html';
import { richText } from '#shell';
import './introduction.css';
import './pictureBanner.css';

export interface Introduction {
  picture?: HTMLElement;
  title?: string;
  isDark: boolean;
  shareButton?: HTMLElement;
  /** Missing where it leads nowhere. */
  onTap?(): void;
}

/** A picture with a title, as a part of a banner. */
export const introduction = ({ picture, title, isDark, shareButton, onTap }: Introduction) => html`
  <div class="picture-banner introduction ${isDark ? 'inverse-color' : title && 'light-title'}">
    ${picture}
    <div class="texts">
      <h2>${onTap ? html`<button @click=${onTap}>${richText(title)}</button>` : richText(title)}</h2>
    </div>
    ${shareButton}
  </div>`;

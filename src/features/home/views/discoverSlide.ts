import { html } from 'lit-html';
import { __ } from '#framework';
import { getColorFromCategoryId, getParentCategoryId, richText } from '#shell';
import './discoverSlide.css';

interface DiscoverSlide {
  title?: string;
  /** Of the category that colours it. */
  categoryCode?: string;
  onDiscover(): void;
}

/** Comes after some products, and leads to all of them. */
export const discoverSlide = ({ title, categoryCode, onDiscover }: DiscoverSlide) => {
  const category = getParentCategoryId(categoryCode) ?? 'C0';
  return html`
    <div
      class="discover-slide ${category.toLowerCase()}"
      style="--category-color: ${getColorFromCategoryId(category) ?? ''}"
    >
      <h3>${richText(title)}</h3>
      <p>${__('vieni a scoprire tutte le offerte')}</p>
      <button class="main-action" @click=${onDiscover}>${__('Scopri')}</button>
    </div>`;
};

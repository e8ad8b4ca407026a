import { html } from 'lit-html';
import { device, type TextField } from '#framework';
import './fieldButton.css';

/** A button inside a field, which explains it. */
export const fieldButton = (name: string, sign: string, label: string, onTap: () => void) => {
  const onClick = (event: Event) => {
    event.preventDefault();
    onTap();
  };
  return html`
    <button type="button" class="field-button ${name}" aria-label=${label} @click=${onClick}>
      ${sign}
    </button>`;
};

/** On a tablet it stands where the field ends in the position in which the tablet was held. */
export function placeFieldButton({ el, isTablet, isAndroid }: TextField) {
  if (!isTablet) return;
  const isLandscape = device.getViewport().orientation === 'landscape';
  const [wide, narrow] = isAndroid ? ['85%', '77%'] : ['89%', '81%'];
  el.querySelector<HTMLElement>('.info-button')!.style.marginLeft = isLandscape ? wide! : narrow!;
}

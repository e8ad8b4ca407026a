/*
 * Builds the markup of a quantity between a minus and a plus button. It keeps no count: the caller
 * changes the quantity in the callbacks and draws again.
 */
import { html, type TemplateResult } from 'lit-html';
import { __ } from '#framework';
import './stepper.css';

interface Stepper {
  /** What it counts, for screen readers. */
  label: string;
  quantity: number | string | TemplateResult;
  /**
   * The caller sets the limits; each flag disables only its own button.
   */
  canSubtract: boolean;
  canAdd: boolean;
  onSubtract(): void;
  onAdd(): void;
}

/** A number with a button on each side. */
export const stepper = ({
  label,
  quantity,
  canSubtract,
  canAdd,
  onSubtract,
  onAdd,
}: Stepper) => html`
  <div class="stepper" role="group" aria-label=${label}>
    <button aria-label=${__('Uno in meno')} ?disabled=${!canSubtract} @click=${onSubtract}>
      <i class="icon-minus"></i>
    </button>
    <output>${quantity}</output>
    <button aria-label=${__('Uno in più')} ?disabled=${!canAdd} @click=${onAdd}>
      <i class="icon-plus"></i>
    </button>
  </div>`;

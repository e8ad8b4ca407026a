/*
 * Draws a parcel's state as a bar whose marker is placed by classes on the element. The text comes
 * from the model's status_data, the place from its internal_status_id, which getStage turns into
 * class names. The template is drawn at once, the classes follow when the timer fires. That timer
 * is shared by onRender, which replaces it, and onDestroy, which drops it.
 */
import { html } from 'lit-html';
import { AppView, type BaseViewOptions } from '#framework';
import { toPlainText } from '#shell';
import type { Tracking, TrackingStep } from '../models/Trackings';
import { trackingTime } from './trackingTime';
import './ConsignmentTrackingBarView.css';

interface ConsignmentTrackingBarViewOptions extends BaseViewOptions<Tracking> {
  model: Tracking;
  /** Only shows where the parcel is. */
  disableClick?: boolean;
}

/** How long the bar rests before it moves, in ms: by then the page stands. */
const REST = 400;

const trackingBar = (step: TrackingStep) => html`
    <span class="track">
      <span><span class="marker"><i class="icon-package"></i></span></span>
      <i class="icon-store"></i>
    </span>
    <span class="stage">${toPlainText(step.originalStatus)} ${trackingTime(step)}</span>`;

/** How far a parcel has come. Triggers "open" for who wants to know all its steps. */
export class ConsignmentTrackingBarView extends AppView<Tracking> {
  declare options: ConsignmentTrackingBarViewOptions;
  declare model: Tracking;
  private restTimer = 0;

  constructor(options: ConsignmentTrackingBarViewOptions) {
    super(options);
    this.debounce('onClick');
  }

  addClass() {
    return 'consignment-tracking-bar';
  }

  onRender() {
    const { model } = this;
    const bar = trackingBar(model.get('status_data'));
    this.renderTemplate(
      this.options.disableClick
        ? html`<div>${bar}</div>`
        : html`<button @click=${() => this.onClick()}>${bar}</button>`,
    );
    // Another render within 400 ms replaces the pending move, so the classes change once. The id
    // is read when the timer fires, not when the bar is drawn.
    clearTimeout(this.restTimer);
    this.restTimer = window.setTimeout(() => {
      this.el.classList.remove('start', 'middle', 'end', 'failed');
      this.el.classList.add(...getStage(model.get('internal_status_id')));
    }, REST);
  }

  onClick() {
    this.trigger('open');
  }

  onDestroy() {
    super.onDestroy();
    clearTimeout(this.restTimer);
  }
}

/**
 * Id '8' gives end, '25' gives end and failed, and an unlisted one such as '5' gives middle. A
 * missing id counts as start.
 */
function getStage(id?: string) {
  if (!id || id === '0' || id === '1') return ['start'];
  if (id === '8') return ['end'];
  return ['9', '25', '26', '27', '28'].includes(id) ? ['end', 'failed'] : ['middle'];
}

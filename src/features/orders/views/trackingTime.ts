import { html } from 'lit-html';
import type { TrackingStep } from '../models/Trackings';

/** When a step of a parcel was taken. */
export const trackingTime = ({ day_formated, time_formated }: TrackingStep) => html`
  <small>${day_formated} <span>${time_formated}</span></small>`;

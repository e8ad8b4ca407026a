/*
 * Draws a spinner in the style of the platform and keeps its movement in step with a status. The
 * markup is the same in both statuses: a class on the element tells them apart, so a change of
 * status needs no new rendering.
 */
import { html, svg } from 'lit-html';
import { BaseView, type BaseViewOptions } from '#framework';
import './PullToRefreshView.css';

export interface PullToRefreshViewOptions extends BaseViewOptions {
  status?: 'pulling' | 'refreshing';
}

const bars = Array.from({ length: 12 }, (_, index) => index);

/**
 * Bar 3 is turned by 90 degrees and has a delay of -0.75 s. A negative delay starts an animation
 * part of the way through, so the bars are out of step from the first moment.
 */
const appleSpinner = html`
  <svg viewBox="0 0 100 100" width="40" height="40" aria-hidden="true">
    ${bars.map(
      index => svg`
        <rect
          x="46.5" y="10" width="7" height="20" rx="5"
          transform="rotate(${index * 30} 50 50)"
          style="animation-delay: ${index / 12 - 1}s"
        />`,
    )}
  </svg>`;

const androidSpinner = html`
  <svg viewBox="0 0 100 100" width="30" height="30" aria-hidden="true">
    <circle cx="50" cy="50" r="40" />
    <circle class="arc" cx="50" cy="50" r="40" />
  </svg>`;

/** The spinner above a list that is pulled down. It turns only while the list refreshes. */
export class PullToRefreshView extends BaseView {
  static readonly STATUS_PULLING = 'pulling';
  static readonly STATUS_REFRESHING = 'refreshing';

  declare options: PullToRefreshViewOptions;

  constructor(options: PullToRefreshViewOptions = {}) {
    super(options);
    this.setDefaultOptions({ status: PullToRefreshView.STATUS_PULLING });
    // The defaults must be set before this, or a missing status would arrive as undefined.
    this.changeStatus(this.options.status);
  }

  addClass() {
    return 'pull-to-refresh-loading';
  }

  onRender() {
    this.renderTemplate(this.isAndroid ? androidSpinner : appleSpinner);
  }

  onEnterStatus(_previous: unknown, status: unknown) {
    this.el.classList.toggle('refreshing', status === PullToRefreshView.STATUS_REFRESHING);
  }

  onRefreshStart() {
    this.changeStatus(PullToRefreshView.STATUS_REFRESHING);
  }

  /**
   * A failed refresh stops the spinner just as a successful one does.
   */
  onRefreshComplete(_success: boolean) {
    this.changeStatus(PullToRefreshView.STATUS_PULLING);
  }
}

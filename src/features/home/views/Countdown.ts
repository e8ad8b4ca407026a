/*
 * Draws the time an offer has left, with a bar for the share that has passed. Rendering puts the
 * nodes in place once; `setRunning` then starts or stops an interval whose ticks write straight
 * into them. Text and bar are worked out from the clock each time, so a pause costs no accuracy.
 * While time is left, the text stays empty until the first tick, one second after the start.
 */
import { html } from 'lit-html';
import { __, AppView, type BaseViewOptions } from '#framework';
import './homeIcons.css';

interface CountdownOptions extends BaseViewOptions {
  /** In a form that a browser reads: "12/31/2026 23:59:59" or "2026-12-31T23:59:59". */
  start: string;
  end: string;
}

/**
 * From the largest to the smallest: `splitTime` hands each unit what the one before has left over.
 * Seconds have no name, which keeps them out of the spoken label.
 */
const units = [
  { seconds: 86_400, sign: 'g', name: 'giorni' },
  { seconds: 3600, sign: 'h', name: 'ore' },
  { seconds: 60, sign: 'm', name: 'minuti' },
  { seconds: 1, sign: 's' },
];

/** Tells how long an offer still lasts. The bar fills up as its time passes. */
export class Countdown extends AppView {
  declare options: CountdownOptions;

  private start: number;
  private end: number;
  private timer = 0;

  constructor(options: CountdownOptions) {
    super(options);
    this.start = Date.parse(options.start);
    // An end that cannot be parsed gives NaN and becomes 0, a moment long past, so the offer
    // counts as over.
    this.end = Date.parse(options.end) || 0;
  }

  addClass() {
    return 'countdown';
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    const content = html`
      <p><i class="icon-countdown"></i> <span aria-hidden="true">${__('Scade tra')}&nbsp;</span><b class="time"></b></p>
      <div class="bar"><div class="fill"><i class="icon-zelvaro"></i></div></div>`;
    this.renderTemplate(content);
    if (this.getSecondsLeft() > 0) this.showShare();
    else this.time.textContent = '0s';
  }

  /** It counts only while somebody sees it. */
  setRunning(isRunning: boolean) {
    // Stopping first means that a second call with `true` leaves one interval and not two.
    clearInterval(this.timer);
    if (!isRunning || this.getSecondsLeft() === 0) return;
    this.timer = window.setInterval(() => this.tick(), 1000);
  }

  onDestroy() {
    super.onDestroy();
    clearInterval(this.timer);
  }

  private get time() {
    return this.el.querySelector('.time')!;
  }

  private tick() {
    const left = this.getSecondsLeft();
    const parts = splitTime(left);
    // With no time left there are no parts, and the empty text gives way to "0s".
    this.time.textContent = parts.map(({ count, sign }) => count + sign).join(' ') || '0s';
    this.showShare();
    if (left === 0) clearInterval(this.timer);
    if (this.el.ariaLabel) return;
    // Once: a screen reader would not stop talking.
    const texts = parts.flatMap(({ count, name }) => (name ? `${count} ${__(name)} ` : []));
    this.el.ariaLabel = `${__('Scade tra')} ${texts.join('')}`;
    this.el.role = 'timer';
    this.el.tabIndex = 0;
  }

  private getSecondsLeft() {
    // Whole seconds, rounded down and held at 0 once the end has passed.
    return Math.max(0, Math.floor((this.end - Date.now()) / 1000));
  }

  private showShare() {
    // From 9:55 to 10:05, at 10:00, this is 300,000 / 600,000 = 0.5, so the bar is 50% wide. The
    // clamp below keeps it between 0% and 100% before the start and after the end.
    const share = (Date.now() - this.start) / (this.end - this.start);
    const percent = Math.round(Math.min(1, Math.max(0, share)) * 100);
    this.el.querySelector<HTMLElement>('.fill')!.style.width = `${percent}%`;
  }
}

/** Without the units of which there are none. */
function splitTime(seconds: number) {
  // 86,405 seconds become 1 day, 0 hours, 0 minutes and 5 seconds; the zeros are dropped, which
  // leaves "1g 5s".
  let left = seconds;
  const parts = units.map(unit => {
    const count = Math.floor(left / unit.seconds);
    left %= unit.seconds;
    return { ...unit, count };
  });
  return parts.filter(({ count }) => count > 0);
}

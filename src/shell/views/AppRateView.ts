import { RateView, type RateViewOptions } from '#framework';

/** The stars of a rating as the app shows them: each also tells by its text how full it is. */
export class AppRateView extends RateView {
  constructor(options: Partial<RateViewOptions> = {}) {
    super({ chars: { empty: '0', half: '1', full: '2' }, ...options });
  }
}

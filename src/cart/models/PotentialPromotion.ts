import { AppModel } from '../../framework';

/** A promotion that a product could take, as the notice about it shows it. */
export class PotentialPromotion extends AppModel<{
  title?: string;
  /** Markup. */
  description: string;
}> {}

import { type AppModel, type Context, context, type Next, pubsub } from '../framework';
import { hasAdvertisingConsent, later } from '../shell';

/** Who the shopper is, as far as a tracker may know. */
interface Identity {
  /** Digests of the user's id and e-mail address. */
  id: string;
  email: string;
  customerId: string;
}

type Track = (name: string, payload: object) => void;

/** They hear of every event, in this order. */
export const trackers: Track[] = [
  later('analytics', 'Analytics'),
  later('analytics', 'MeasurementProtocolService'),
  later('analytics', 'GA4F'),
];

/** They follow, but only with the shopper's consent to advertising. */
export const advertisingTrackers: Track[] = [
  later('analytics', 'FacebookAnalytics'),
  later('analytics', 'Airship'),
];

/** They learn who the shopper is, with the same consent, and without it that it is nobody. */
export const identityKeepers: ((identity?: Identity) => void)[] = [
  later('analytics', 'Analytics'),
  later('analytics', 'MeasurementProtocolService'),
  later('analytics', 'Airship'),
  later('analytics', 'GA4F'),
];

export function wireTrackers(_context: Context, next: Next) {
  pubsub.on('analytics', (payload, name) => {
    const receivers = hasAdvertisingConsent() ? [...trackers, ...advertisingTrackers] : trackers;
    for (const track of receivers) track(name, payload);
  });
  next();
}

export async function shareIdentity() {
  const { user } = context;
  const identity = user && hasAdvertisingConsent() ? await describe(user) : undefined;
  if (identity && (context.user !== user || !hasAdvertisingConsent())) return; // gone meanwhile
  for (const tell of identityKeepers) tell(identity);
}

async function describe(user: AppModel): Promise<Identity> {
  const { digest } = await import('../account/models/digests'); // shoppers who aren't signed in do without it
  return {
    id: digest(user.get('uid')),
    email: digest(user.get('email')),
    customerId: user.get('customerId'),
  };
}

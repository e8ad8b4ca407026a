import { context, encodeSegment } from '#framework';
import { Discount, type DiscountAttributes } from '../../loyalty/models/Discount';
import { unwrapGameAnswer } from '../../loyalty/models/unwrapGameAnswer';

export interface GameAttributes extends DiscountAttributes {
  type: 'shake' | 'promoscanner' | null;
  /** Whether the play has won. */
  active: boolean;
  info: string;
  /** What the service says of the prize, or why there is none. */
  info_1?: string;
  info_2?: string;
  cardNumber?: string;
  /** The code that was scanned. */
  promocode?: string;
}

type Callback = (failure?: unknown) => void;

/** One play of a game, and what it has won. */
export class Game extends Discount<GameAttributes> {
  static readonly GAME_TYPE_SHAKE = 'shake';
  static readonly GAME_TYPE_PROMOSCANNER = 'promoscanner';

  /** A shake sends them all. */
  defaults() {
    return {
      type: null,
      active: false,
      sconto_tipo: '' as const,
      sconto_1: '',
      sconto_2: '',
      info: '',
    };
  }

  url() {
    const email = context.user?.get('email');
    if (!email) return '';
    return `${this.composeBaseURL()}/users/${encodeSegment(email)}/games/${this.get('type')}/active`;
  }

  sync(method: string, game: this, options: Parameters<typeof unwrapGameAnswer>[0]) {
    return super.sync(method, game, unwrapGameAnswer(options));
  }

  parse(play: { active?: unknown }) {
    return super.parse({ ...play, active: readFlag(play.active) });
  }

  isActive() {
    return Boolean(this.get('active'));
  }

  isShake() {
    return this.get('type') === Game.GAME_TYPE_SHAKE;
  }

  isPromoscanner() {
    return this.get('type') === Game.GAME_TYPE_PROMOSCANNER;
  }

  playShake(cardNumber: string, callback: Callback) {
    this.play({ type: Game.GAME_TYPE_SHAKE, cardNumber }, callback);
  }

  playPromoscanner(promocode: string, cardNumber: string, callback: Callback) {
    this.clear();
    this.play({ type: Game.GAME_TYPE_PROMOSCANNER, promocode, cardNumber }, callback);
  }

  private play(request: Partial<GameAttributes>, callback: Callback) {
    this.save(request, {
      success: () => callback(),
      error: (_game, failure) => callback(failure),
    });
  }
}

/** The service may write "false" as a text. */
function readFlag(value: unknown) {
  try {
    return JSON.parse(String(value));
  } catch {
    return value;
  }
}

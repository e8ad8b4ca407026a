import { __, call, context, pubsub } from '#framework';
import { platform } from '#platform';
import { BarcodeScannerModal, openPage, whileBusy } from '#shell';
import { Game } from '../models/Game';
import { ActivatedGamePage } from '../views/ActivatedGamePage';
import { checkPlayer } from './loyaltyClub';

export function playShake() {
  return play((game, card, done) => game.playShake(card, done));
}

export async function playPromoscanner() {
  const code = await scanCode();
  if (code) await play((game, card, done) => game.playPromoscanner(code, card, done));
}

/** Nothing when the shopper cancelled, or when the dialog has told that no code can be read. */
function scanCode() {
  if (!platform.scanner) return 'barcode'; // as in a plain web page
  return new Promise<string | undefined>(resolve => {
    const buttons = { cancel: __('Annulla') };
    BarcodeScannerModal.showModal({ buttons }, (_failure, text) => resolve(text));
  });
}

async function play(send: (game: Game, cardNumber: string, done: () => void) => void) {
  // The game may have stayed open while its player signed out.
  if (!context.user && !(await checkPlayer())) return;
  const cardNumber = String(context.user!.zelvaroCard.id);
  const game = new Game();
  const isPlayed = await whileBusy(call(done => send(game, cardNumber, done)).then(() => true));
  if (!isPlayed) return;
  if (game.isActive()) {
    openPage(place => new ActivatedGamePage({ ...place, model: game }));
  } else {
    const text = game.get('info_1') || __('Siamo spiacenti, ma il gioco non è attivo.');
    pubsub.trigger('notify', text, { showIcon: false });
  }
}

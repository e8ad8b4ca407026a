import { __, ask, context, type State } from '#framework';
import { coverApp, openSignIn, whileBusy } from '#shell';
import { getUser } from '../../account/models/getUser';
import { openBesideMenu } from '../../profile';
import { PromotionsPage } from '../views/PromotionsPage';

/** Said to whoever has none. */
const needsCard = {
  game: 'Per poter partecipare al gioco devi avere una Zelvaro Card associata al tuo utente. Richiedine una direttamente dalla tua area personale.',
  promotions:
    'Le promo sono per chi ha una Zelvaro Card associata al proprio utente. Richiedine una direttamente dalla tua area personale.',
};

/**
 * Whether a shopper holds a loyalty card: games and promotions are for them. Others may sign in
 * first, and hear where one asks for a card.
 */
export async function ensureZelvaroCard(purpose: keyof typeof needsCard = 'game') {
  const isSignedIn = await new Promise<boolean>(resolve => openSignIn(resolve));
  const user = isSignedIn && (await whileBusy(readCardHolder()));
  if (!user) return false;
  if (!user.haveZelvaroCard()) offerCard(needsCard[purpose]);
  return user.haveZelvaroCard();
}

async function readCardHolder() {
  const user = await getUser();
  const network = 'user:zelvarocard';
  // Who has signed out meanwhile has none.
  if (user) await ask(handlers => user.zelvaroCard.fetch({ network, ...handlers }));
  return user;
}

/** Shows the personal promotions of a card holder. */
export async function openPromotionsPage({
  state = context.tabs.getActiveState(),
}: {
  state?: State;
} = {}) {
  if (!(await ensureZelvaroCard('promotions'))) return;
  const { promotions: collection } = context.user!;
  openBesideMenu(place => new PromotionsPage({ ...place, collection }), state!);
  // The page itself says when this fails.
  coverApp(ask(handlers => collection.fetch({ network: 'promotions', ...handlers }))).catch(
    () => {},
  );
}

function offerCard(reason: string) {
  context.dialogs.confirm(
    __(reason),
    buttonIndex => {
      if (buttonIndex === 2) context.page.navigate('user/card', { trigger: true });
    },
    'Zelvaro Card',
    [__('Annulla'), __('Richiedi')],
  );
}

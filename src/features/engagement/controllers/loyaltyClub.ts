import type { State } from '#framework';
import { loadCode } from '#shell';

const loadClub = () => loadCode(() => import('../../loyalty'));

/** Only holders of the loyalty card play. Others may sign in first, or hear how one gets a card. */
export async function checkPlayer() {
  const club = await loadClub();
  return Boolean(await club?.ensureZelvaroCard());
}

export async function openPromotionsPage(options?: { state?: State }) {
  const club = await loadClub();
  club?.openPromotionsPage(options);
}

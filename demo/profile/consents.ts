/*
 * Stores the privacy choices of each shopper and lets them be read and replaced. The map is
 * exported, so other modules can share the same state.
 */
import { Hono } from 'hono';
import type { PrivacyAttributes } from '../../src/features/profile/models/Privacy';
import { ShopperMap } from '../ShopperMap.ts';

/**
 * Every name is optional, and each value may also be a plain boolean.
 */
type Consents = { [Name in keyof PrivacyAttributes]?: PrivacyAttributes[Name] | boolean };

/** What each shopper has decided. A new one has been asked for little. */
export const consents = new ShopperMap((username): Consents => {
  if (username !== 'giulia@example.com') return {};
  return {
    flagComunicationFlag: true,
    flagComunicationEmailFlag: true,
    flagComunicationAutoOperatorFlag: false,
    flagComunicationHumanOperatorFlag: false,
    flagComunicationFaxFlag: false,
    flagTraditionalMailFlag: true,
    flagComunicationSmsMmsFlag: false,
    flagProfilationFlag: true,
    flagCessionThirdPartFlag: false,
  };
});

export const updatePrivacy = new Hono()
  .get('/update-privacy', context => context.json(consents.get(context.var.shopper)))
  .post('/update-privacy', async context => {
    const { shopper } = context.var;
    const decided: Consents = await context.req.json();
    // Replaces the whole record without merging: a flag left out of the request is gone
    // afterwards.
    consents.set(shopper, decided);
    return context.json(decided);
  });

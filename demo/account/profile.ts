/*
 * Answers for the profile of the shopper in the request's context, and for what hangs on the
 * account: picture, app preferences and used coupons. Changes go straight into the shared account
 * records. Pictures stay in memory as whole responses under their names, while the account keeps
 * only the path, which the separate picture route looks up again.
 */
import { Hono } from 'hono';
import { paths } from '../../config/paths.ts';
import { fail } from '../errors.ts';
import { say } from '../messages.ts';
import { listUsedCoupons } from '../orders/orders.ts';
import { type Account, accounts, type Profile } from './accounts.ts';
import { portrait } from './portrait.ts';

/** Below the web site, by name. */
const pictures = new Map([
  ['giulia', new Response(portrait, { headers: { 'Content-Type': 'image/svg+xml' } })],
]);
const picturesPath = '/online/_ui/shoppers';

export const profile = new Hono()
  .get('/profile', context => {
    const { shopper } = context.var;
    const account = accounts.get(shopper)!;
    if (account.isBanned) return fail(context, 403, 'ForbiddenError', 'Account sospeso');
    return context.json(describe(shopper, account));
  })
  .post('/update-profile', async context => {
    const { shopper } = context.var;
    const account = accounts.get(shopper)!;
    const { customerId, profilePicture, taxCode } = account.profile;
    const changes: Profile = await context.req.json();
    // Compared with the stored code first, because `isTaken` searches the shopper's own account as
    // well: sending an unchanged code would otherwise be refused.
    if (changes.taxCode !== taxCode && isTaken(changes.taxCode)) {
      const message = 'Questo codice fiscale appartiene a un altro account';
      return fail(context, 400, 'ValidationError', message, 'taxCode');
    }
    // The order decides who wins: fields in the request replace stored ones, fields it leaves out
    // keep their value, and the customer id and picture come last so that this route can't change
    // them.
    account.profile = { ...account.profile, ...changes, customerId, profilePicture };
    const answer = say('I tuoi dati sono stati salvati');
    return context.json({ ...describe(shopper, account), ...answer });
  })
  .post('/addProfileImage', async context => {
    const { picture }: { picture: string } = await context.req.json();
    if (!/^data:image\/(jpeg|png|webp);base64,/.test(picture)) {
      return fail(context, 400, 'ValidationError', 'Scegli una foto');
    }
    const name = crypto.randomUUID();
    // `fetch` decodes the data URL and yields a response with its media type as Content-Type,
    // ready to be served later. The pattern above makes sure that only such URLs get here.
    pictures.set(name, await fetch(picture));
    accounts.get(context.var.shopper)!.profile.profilePicture = `${picturesPath}/${name}`;
    return context.json({ message: 'La tua foto è stata salvata' });
  })
  .get('/getmobileappinfo', context => {
    return context.json({ info: accounts.get(context.var.shopper)!.preferences });
  })
  .post('/setmobileappinfo', async context => {
    const { info }: { info: string } = await context.req.json();
    accounts.get(context.var.shopper)!.preferences = info;
    return context.json({ info });
  })
  .get(`/${paths.oneTimeCoupons}`, context => {
    const coupons = listUsedCoupons(context.var.shopper);
    return context.json({ coupons: coupons.map(({ code }) => ({ code })) });
  })
  // Its order has told so before.
  .post(`/${paths.oneTimeCoupons}`, async context => context.json(await context.req.json()));

export const profilePictures = new Hono().get(`${picturesPath}/:name`, context => {
  // A response body can be read only once, so each request gets a clone and the stored one stays
  // unread.
  return pictures.get(context.req.param('name'))?.clone() ?? context.notFound();
});

/**
 * A missing or empty code is never taken, so many accounts can go without one.
 */
function isTaken(taxCode?: string | null) {
  return taxCode && [...accounts.values()].some(account => account?.profile.taxCode === taxCode);
}

function describe(username: string, { profile }: Account): Profile {
  return { ...profile, uid: username, email: username };
}

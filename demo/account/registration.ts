/*
 * Creates accounts, either from the sign-up form or from the identity behind a social token, and
 * files them under the email address. A form is checked completely before anything is stored. A
 * social account is stored at once, even if `findGap` still reports something about it, and the
 * last route can then add the date of birth that it lacks.
 */
import { format, isValid, parse, parseISO } from 'date-fns';
import { Hono } from 'hono';
import type { SignupAttributes } from '../../src/features/account/models/Signup';
import { fail } from '../errors.ts';
import { consents } from '../profile/consents.ts';
import { accounts, createAccount, findGap, isOldEnough } from './accounts.ts';
import { findIdentity } from './identities.ts';
import { sendMail } from './mail.ts';

export const registration = new Hono()
  .post('/users', async context => {
    const form: SignupAttributes = await context.req.json();
    const refuse = (subject: keyof SignupAttributes, message: string) =>
      fail(context, 400, 'ValidationError', message, subject);

    const email = form.email.toLowerCase();
    // Names made of spaces only count as missing. Either gap is reported on the first name.
    const isNamed = form.firstName.trim() && form.lastName.trim();
    if (!isNamed) return refuse('firstName', 'Inserisci nome e cognome');
    if (accounts.get(email)) return refuse('email', 'Esiste già un account con questo indirizzo');
    if (form.pwd.length < 8) return refuse('pwd', 'La password deve avere almeno 8 caratteri');
    if (form.pwd !== form.checkPwd) return refuse('checkPwd', 'Le due password sono diverse');
    // Who pays with the phone's wallet is of age.
    if (!form.isApplePay && !isOldEnough(form.birthDate ?? '')) {
      return refuse('birthDate', 'Puoi registrarti a partire dai 16 anni');
    }

    const { firstName, lastName, phone, birthDate, taxCode } = form;
    const profile = { firstName, lastName, phone, birthDate, taxCode };
    accounts.set(email, createAccount(profile, { password: form.pwd }));
    // The form says 'enabled' for a consent that is given; any other value, or none, is stored as
    // false.
    consents.set(email, {
      flagProfilationFlag: form.flagProfilation === 'enabled',
      flagCessionThirdPartFlag: form.flagCessionThirdPart === 'enabled',
    });
    sendMail(email, `Ciao ${firstName}, benvenuto in Zelvaro! Il tuo account è pronto.`);
    return context.json({ uid: email }, 201);
  })
  .post('/socialregistration', async context => {
    const { token }: { token: string } = await context.req.json();
    const identity = findIdentity(token);
    if (!identity) return fail(context, 400, 'InvalidTokenError', 'Accesso non riuscito');

    const { email, firstName, lastName, birthDate } = identity;
    const known = accounts.get(email);
    // An account that exists is kept as it is, and the names from the identity serve only a new
    // one.
    const account = known ?? createAccount({ firstName, lastName, birthDate });
    accounts.set(email, account);
    // Checked after the account is stored, because the route that completes it finds it by its
    // email address. `newUser` tells whether this very request has created it.
    const gap = findGap(email, account);
    if (gap) return context.json({ ...gap, newUser: !known });
    return context.json({ successfulLogin: true, email, info: email });
  })
  // Completes an account that lacks the date of birth. Who is too young gets an empty answer.
  .post('/users/anonymous/profileUpdate', async context => {
    const { email, birthday }: { email: string; birthday: string } = await context.req.json();
    const account = accounts.get(email);
    const date = parse(birthday, 'dd/MM/yyyy', new Date());
    // A date can be added once but not replaced here. `parse` gives an invalid date for days that
    // don't exist, such as 31/02/2000, and those are refused as well.
    if (!account || account.profile.birthDate || !isValid(date)) {
      return fail(context, 400, 'ValidationError', 'La data di nascita non può essere salvata');
    }
    // Stored with the year first: 05/03/2001 becomes 2001-03-05. Someone too young leaves at the
    // next line, before the account is touched.
    const birthDate = format(date, 'yyyy-MM-dd');
    if (!isOldEnough(birthDate)) return context.body(null);
    account.profile.birthDate = birthDate;
    return context.json({ email, birthDate: parseISO(birthDate) });
  });

/*
 * Two ways to replace the password of the shopper in the request's context, who has to be set
 * there before these routes run. One makes up a new password and mails it, the other takes the
 * shopper's own choice after checking it. Both write to the shared account record, so the next
 * sign-in already compares against the new value.
 */
import { Hono } from 'hono';
import { fail } from '../errors.ts';
import { accounts } from './accounts.ts';
import { sendMail } from './mail.ts';

interface PasswordChange {
  currentPassword: string;
  newPassword: string;
  checkNewPassword: string;
}

export const passwords = new Hono()
  .post('/forgotten-password', context => {
    const { shopper } = context.var;
    const account = accounts.get(shopper);
    if (!account) return fail(context, 404, 'UnknownIdentifierError', 'Indirizzo sconosciuto');
    account.password = `Nuova-${crypto.randomUUID().slice(0, 8)}`;
    // The sign-in in token.ts turns away accounts with this flag even when the password is right,
    // so the mailed one would not work if it stayed set.
    account.hasOldPassword = false;
    const text = `la tua nuova password è ${account.password}. Puoi cambiarla nel tuo profilo.`;
    sendMail(shopper, text);
    return context.json({ message: `Abbiamo inviato una mail a ${shopper}` });
  })
  .post('/update-password', async context => {
    const change: PasswordChange = await context.req.json();
    const { currentPassword, newPassword, checkNewPassword } = change;
    const account = accounts.get(context.var.shopper)!;
    const refuse = (subject: keyof PasswordChange, message: string) =>
      fail(context, 400, 'ValidationError', message, subject);

    // The first check that fails answers, with the field it concerns: seven characters are too
    // short, whether or not the repetition matches. The account changes only after all four have
    // passed.
    if (currentPassword !== account.password) {
      return refuse('currentPassword', 'La vecchia password non è corretta');
    }
    if (newPassword.length < 8) return refuse('newPassword', 'La password è troppo corta');
    if (newPassword !== checkNewPassword) {
      return refuse('checkNewPassword', 'Le due password sono diverse');
    }
    if (newPassword === currentPassword) {
      return refuse('newPassword', 'Scegli una password diversa da quella attuale');
    }
    account.password = newPassword;
    return context.json({ message: 'La tua password è stata modificata' });
  });

/*
 * Takes a shopper's return of a parcel through two calls. The first checks that the parcel may go
 * back for the given reason and stores a request with a fresh code on it. The second must quote
 * that code, and marks the request as sent once the mode and the details are in order. The request
 * lives on the parcel itself, where listSteps reads it.
 */
import { Hono } from 'hono';
import { fail } from '../errors.ts';
import { say } from '../messages.ts';
import {
  findReturnObstacle,
  isExchangeable,
  isWithdrawable,
  listReturnModes,
  returnReasons,
} from './afterSale.ts';
import { getAge } from './order.ts';
import { findOrder } from './orders.ts';

interface Request {
  orderCode?: string;
  /** The number of the parcel. */
  lineNumber?: number;
  selfReturnReason?: string;
}

/**
 * The reason inherited here isn't read by /update, which judges by the one kept on the parcel.
 */
interface Completion extends Request {
  returnType?: string;
  returnSelfMethod?: string;
  selfReturnRequestCode?: string;
  description?: string;
  attachments?: { filename: string; contentType: string; file: string | null }[];
}

const largestFile = 10 * 1024 * 1024;

/** A return is asked for first, and sent when the shopper has told all that it needs. */
export const returns = new Hono()
  .post('/create', async context => {
    const { selfReturnReason: reason = '', ...request }: Request = await context.req.json();
    const { order, parcel } = findParcel(context.var.shopper, request);
    if (!parcel) return fail(context, 404, 'UnknownIdentifierError', 'Il prodotto non esiste');

    const isWithdrawal = reason === 'RETHINKING';
    const isKnown = returnReasons.some(({ code }) => code === reason);
    const obstacle = findReturnObstacle(order, parcel);
    if (obstacle || !isKnown || (isWithdrawal && !isWithdrawable(order, parcel))) {
      return fail(context, 400, 'ReturnError', obstacle ?? 'Questo motivo non è più possibile');
    }
    // Replaces any request the parcel already had, so an older code no longer matches in /update.
    parcel.return = { code: crypto.randomUUID(), reason };
    return context.json({
      isWithdrawal,
      isSelfExchangeable: isExchangeable(parcel),
      selfReturnModes: listReturnModes(parcel),
      selfReturnRequest: { code: parcel.return.code },
    });
  })
  .patch('/update', async context => {
    const completion: Completion = await context.req.json();
    const { order, parcel } = findParcel(context.var.shopper, completion);
    const request = parcel?.return;
    if (!request || request.code !== completion.selfReturnRequestCode) {
      return fail(context, 404, 'UnknownIdentifierError', 'La richiesta di reso non esiste');
    }
    const mode = listReturnModes(parcel).find(({ code }) => code === completion.returnSelfMethod);
    const fault = mode
      ? findFault(completion, request.reason)
      : 'Scegli come restituire il prodotto.';
    if (fault) return context.json(say(fault, 'ERROR'));
    // Whoever didn't hear the answer sends it again.
    const isExchange = completion.returnType === 'EXCHANGE';
    // Only the first completion counts: a repeat keeps its age, mode and choice. A request sent at
    // 100 hours makes listSteps show the arrival in the warehouse at 172. The mode exists by now,
    // since a missing one has already given a fault.
    request.sent ??= { at: getAge(order), mode: mode!.code, isExchange };
    return context.json(say('Abbiamo ricevuto la tua richiesta di reso. Ti scriviamo via e-mail.'));
  });

/**
 * Without an order the parcel is undefined too, so a caller that tests the parcel first may then
 * use the order unchecked.
 */
function findParcel(shopper: string, { orderCode, lineNumber }: Request) {
  const order = findOrder(shopper, orderCode)!;
  return { order, parcel: order?.parcels.find(({ sequence }) => sequence === lineNumber) };
}

/** What is missing, or too much. */
function findFault({ returnType = '', description, attachments = [] }: Completion, reason: string) {
  if (reason === 'RETHINKING') {
    return returnType === 'WITHDRAWAL' ? undefined : 'Un recesso viene sempre rimborsato.';
  }
  if (!['RETURN', 'EXCHANGE'].includes(returnType)) return 'Scegli fra rimborso e sostituzione.';
  if (!description) return 'Descrivi il difetto del prodotto.';
  // A description is enough here; the reasons that get past this line need one to ten files.
  if (reason === 'NOT_WORKING_PRODUCT') return undefined;
  if (attachments.length === 0) return 'Allega almeno una foto del prodotto.';
  if (attachments.length > 10) return 'Allega al massimo 10 file.';
  // Four Base64 characters hold three bytes, and padding can add two to the estimate: a file of
  // exactly 10485760 bytes has 13981016 characters, which count as 10485762. A null or empty file
  // fails as well.
  const isWhole = attachments.every(({ file }) => file && (file.length * 3) / 4 <= largestFile + 2);
  return isWhole ? undefined : 'Uno dei file allegati è vuoto o troppo grande.';
}

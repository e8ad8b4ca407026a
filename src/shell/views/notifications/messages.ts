import { __n, isCalledOff } from '#framework';
import type { CheckoutError } from '../../analytics';

interface Message {
  type?: string;
  message?: string;
}

/** What the server answers, with its messages in one of several places. */
export interface ServerAnswer extends Message {
  errors?: Message[];
  messages?: Message[] | { messages?: Message[] };
}

/** An `Error`, the server's error record, or a request that failed. */
export interface Failure extends ServerAnswer {
  /** What the app itself tells of it. */
  details?: string;
  responseJSON?: ServerAnswer & { fallenCheckoutGA4EventDTO?: CheckoutError };
  responseText?: string;
  /** 0 for a request without an answer. */
  status?: number;
  statusText?: string;
}

/** The text of the first message that the server sent. */
export function parseJSON(answer?: ServerAnswer | null) {
  if (!answer) return 'UnknownError';
  const { message, errors, messages, type } = answer;
  if (message) return message;
  if (errors || messages) return getFirstMessage(answer)?.message ?? '';
  return type || 'UnknownError';
}

/** The type of that message. */
export function getTypeMessage(answer?: Failure): string | undefined {
  if (!answer) return undefined;
  return answer.type || getFirstMessage(answer)?.type || getTypeMessage(answer.responseJSON);
}

/** The first message of a body that may be JSON, or else the body itself. */
export function parseXHR(text: string) {
  try {
    return parseJSON(JSON.parse(text));
  } catch {
    return text;
  }
}

/** What to tell the shopper about a failure, in Italian as far as the table "errors" goes. */
export function explainFailure(failure: Failure) {
  if (failure.details) return __n('errors', failure.details);
  const text = getFailureText(failure);
  // Without an answer there are only the browser's words, and a web page comes from a gateway.
  const isMeantForShopper = failure.status !== 0 && !/^\s*<(!doctype|html)/i.test(text);
  if (text && isMeantForShopper) return __n('errors', text);

  const isInTable = (key?: string) => key && __n('errors', key) !== key;
  const key = [failure.message, failure.statusText].find(isInTable) ?? 'UnknownError';
  return __n('errors', key);
}

/** Has a failure tell what else the shopper must know: the next notice would take its place. */
export function addDetails(reason: unknown, text: string) {
  if (isCalledOff(reason)) return reason; // nobody is told of it
  const failure = (typeof reason === 'string' ? { message: reason } : reason) as Failure;
  return Object.assign(failure, { details: `${explainFailure(failure)}\n${text}` });
}

function getFailureText(failure: Failure) {
  const { errors, messages, message, responseJSON, responseText } = failure;
  if (errors || messages) return parseJSON(failure);
  if (message) return message;
  if (responseJSON) return parseJSON(responseJSON);
  return responseText ? parseXHR(responseText) : '';
}

function getFirstMessage({ errors, messages }: ServerAnswer) {
  const list = errors ?? (Array.isArray(messages) ? messages : messages?.messages);
  return list?.[0];
}

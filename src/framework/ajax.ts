import { $ } from './backbone';
import { __n } from './translate';

/** The server's own error record when it sent one, else an error with a message. */
export interface AjaxError {
  /** 0 without an answer. */
  status: number;
  message?: string;
  /** From the commerce server. */
  errors?: ServerError[];
  /** From the token endpoint, such as "invalid_grant". */
  error?: string;
}

export interface ServerError {
  type: string;
  message: string;
  /** The field of a form that it is about. */
  subject?: string;
}

/** How long the app waits for an answer, in ms. */
export const REQUEST_TIME = 25_000;

export type AjaxCallback<Answer> = (error: AjaxError | null, answer?: Answer) => void;

/**
 * Sends a JSON request that belongs to no model: a POST with data, a GET without. The request that
 * it answers can be filed under a channel of `Network`.
 */
export function ajax<Answer>(url: string, callback: AjaxCallback<Answer>): JQuery.jqXHR;
export function ajax<Answer>(
  url: string,
  data: JQuery.PlainObject | string | null,
  callback: AjaxCallback<Answer>,
): JQuery.jqXHR;
export function ajax<Answer>(
  url: string,
  data: JQuery.PlainObject | string | null,
  options: JQuery.AjaxSettings,
  callback: AjaxCallback<Answer>,
): JQuery.jqXHR;
export function ajax(url: string, ...rest: unknown[]) {
  if (!url) throw new Error('Url not defined for ajax request');
  const callback = rest.pop() as AjaxCallback<unknown>;
  const [data, options] = rest as [JQuery.PlainObject?, JQuery.AjaxSettings?];
  return $.ajax({
    dataType: 'json',
    type: data ? 'POST' : 'GET',
    data,
    ...options,
    url,
    success: answer => callback(null, answer),
    error: (request, _status, reason) => callback(readError(request, reason)),
  });
}

/** Sets defaults for every later request of the app, those of the models included. */
ajax.setup = (defaults: JQuery.AjaxSettings) => {
  $.ajaxSetup(defaults);
};

function readError({ responseJSON, responseText, status }: JQuery.jqXHR, reason: string) {
  const isRecord = typeof responseJSON === 'object' && responseJSON !== null;
  const error = isRecord ? responseJSON : new Error(responseText || reason || explain(status));
  return Object.assign(error, { status });
}

function explain(status: number) {
  return __n('errors', status === 0 ? 'Internet disconnected' : 'Unknonwn error');
}

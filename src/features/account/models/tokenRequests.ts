import { __n, type AjaxCallback, ajax, readRecord } from '#framework';
import { type HttpClient, platform } from '#platform';

export interface TokenAnswer {
  access_token: string;
  refresh_token?: string;
  expires_in: number;
}

export type TokenFields = Record<string, string | undefined>;

/**
 * Asks the server for a token. A phone sends it through its own HTTP client, which shows the
 * server the app's certificate; a browser's request is answered, for a channel of `Network`.
 */
export function sendTokenRequest(
  url: string,
  fields: TokenFields,
  callback: AjaxCallback<TokenAnswer>,
) {
  if (!platform.httpClient) return ajax(url, fields, callback);
  post(platform.httpClient, `${url}&sver=t`, fields, callback);
}

async function post(
  client: HttpClient,
  url: string,
  fields: TokenFields,
  callback: AjaxCallback<TokenAnswer>,
) {
  const { status, text } = await client.post(url, fields, { Authorization: 'OAuth2: token' });
  const body = readRecord<TokenAnswer>(text);
  if (body && status >= 200 && status < 300) return callback(null, body);
  callback(Object.assign(body ?? new Error(text || __n('errors', 'UnknownError')), { status }));
}

/** Lets the phone's HTTP client prove that it speaks for the app. */
export async function installClientCertificate() {
  if (!platform.httpClient) return;
  try {
    const file = await fetch('certificates/client1-crt-key.p12');
    if (file.ok) await platform.httpClient.setClientCertificate(await file.arrayBuffer(), '');
  } catch {
    // The server decides about an app without one.
  }
}

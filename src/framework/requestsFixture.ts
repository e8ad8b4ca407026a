import { $ } from './backbone';

export interface HeldRequest {
  method: string;
  url: string;
  data?: string;
  /** Answers with a JSON body, or with a plain text. The status 0 is a lost connection. */
  answer(body?: unknown, status?: number): void;
}

/**
 * Keeps the app's JSON requests from leaving, so that a test answers them itself:
 *
 *     const requests = holdRequests();
 *     new Stores().fetch();
 *     requests.shift()!.answer([{ code: 'MI01' }]);
 */
export function holdRequests() {
  const requests: HeldRequest[] = [];
  $.ajaxTransport('json', ({ type, url, data }) => ({
    send(_headers, complete) {
      requests.push({
        method: type!,
        url: url!,
        data: data as string | undefined,
        answer(body, status = 200) {
          const text = typeof body === 'string' ? body : JSON.stringify(body);
          complete(status, '' as JQuery.Ajax.TextStatus, { text });
        },
      });
    },
    abort() {},
  }));
  return requests;
}

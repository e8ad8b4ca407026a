import { env } from '#framework';

/** Stands in for a picture that is missing. */
export const NO_PICTURE = 'assets/img/placeholder-empty.png';

/** The host that was drawn for each path: a picture that comes from one host is cached once. */
const hosts = new Map<string, string>();

/** The host of a picture or file of the server. The path itself is left to the caller to append. */
export function getStaticUrl(path?: string) {
  if (!env.STATIC_IMAGES) return env.API_URL;
  const known = path && hosts.get(path);
  if (known) return known;

  const host = env.STATIC_URLS[Math.floor(Math.random() * env.STATIC_URLS.length)]!;
  if (path) hosts.set(path, host);
  return host;
}

/** The whole address, whether or not the path begins with "/". */
export function getStaticAddress(path: string) {
  return `${getStaticUrl(path)}/${path.replace(/^\/+/, '')}`;
}

/** An address on the commerce server. */
export function getServerUrl(path = '') {
  return env.API_URL + path;
}

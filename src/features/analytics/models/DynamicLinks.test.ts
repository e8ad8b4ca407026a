/*
 * Checks what reaches window.handleOpenURL from three sources: a universal link, the link that
 * started the app, and one that arrives later.
 */
import { expect, test, vi } from 'vitest';
import { env } from '#framework';
import { type IncomingLink, recordPlatform } from '#platform';
import { DynamicLinks } from './DynamicLinks';

const site = 'https://www.zelvaro.example';

test.each([
  [`${site}/online/product/TV1`, `${site}/dynamiclink/online/product/TV1`],
  [`${site}/dynamiclink/online/tv`, `${site}/dynamiclink/online/tv`],
])('the link %s that starts the app leads to routes of its own', async (deepLink, expected) => {
  Object.assign(env, { WEB_SITE_URL: `${site}/online`, DYNAMIC_LINK_DOMAIN: 'zel.example' });
  const handleOpenURL = vi.fn();
  Object.assign(window, { handleOpenURL });
  let tell = (_link?: IncomingLink) => {};
  recordPlatform({
    dynamicLinks: {
      getDynamicLink: async () => ({ deepLink }),
      onDynamicLink: listener => {
        tell = listener;
      },
    },
    universalLinks: { route: (_patterns, onMatch) => onMatch({ $link: { url: `${site}/tv` } }) },
  });
  new DynamicLinks();
  // The first link comes out of a promise, so its call isn't there yet when the constructor
  // returns.
  await vi.waitFor(() => expect(handleOpenURL).toHaveBeenLastCalledWith(expected));
  tell({ deepLink });
  tell({});
  // The universal link leads, since its match is reported inside the constructor. The later link
  // stays unmarked, and the empty payload adds no call.
  expect(handleOpenURL.mock.calls).toEqual([[`${site}/tv`], [expected], [deepLink]]);
});

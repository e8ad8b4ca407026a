import { extname } from 'node:path';
import type { Plugin } from 'vite';

/** How a page asks for each kind of file in the way in which it is used later. */
const links: Record<string, Record<string, string>> = {
  '.js': { rel: 'modulepreload' },
  '.css': { rel: 'preload', as: 'style', crossorigin: '' },
  '.svg': { rel: 'preload', as: 'image', crossorigin: '' },
};

/** Lets the page itself ask for the app's code and icons, before the loader has arrived to do so. */
export function preloadApp(): Plugin {
  return {
    name: 'preload-app',
    transformIndexHtml: {
      order: 'post',
      handler(_html, { bundle = {} }) {
        const isNeeded = (file: string) => /\/(main|icons)-[^/]*\.(js|css|svg)$/.test(file);
        return Object.keys(bundle)
          .filter(isNeeded)
          .map(file => ({ tag: 'link', attrs: { ...links[extname(file)], href: `./${file}` } }));
      },
    },
  };
}

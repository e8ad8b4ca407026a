import { extname } from 'node:path';
import type { Plugin } from 'vite';

/** How a page asks for each kind of file in the way in which it is used later. */
const links: Record<string, Record<string, string>> = {
  '.js': { rel: 'modulepreload' },
  '.css': { rel: 'preload', as: 'style', crossorigin: '' },
  '.svg': { rel: 'preload', as: 'image', crossorigin: '' },
};

/** At the top of a file: browsers that know it compile all functions while the file loads. */
const compileHint = '//# allFunctionsCalledOnLoad';

/**
 * Lets the page itself ask for the app's code and icons, before the loader has arrived to do so. The
 * code is compiled meanwhile: one function after the other, when they are called, takes longer.
 */
export function preloadApp(): Plugin {
  return {
    name: 'preload-app',
    generateBundle: {
      order: 'post', // nothing may stand before the hint
      handler(_options, bundle) {
        for (const file of Object.values(bundle)) {
          if (file.type !== 'chunk' || !(file.isEntry || file.name === 'main')) continue;
          file.code = `${compileHint}\n${file.code}`;
        }
      },
    },
    transformIndexHtml: {
      order: 'post',
      handler(_html, { bundle = {} }) {
        const isNeeded = (file: string) =>
          /\/(main|icons|rolldown-runtime)-[^/]*\.(js|css|svg)$/.test(file);
        return Object.keys(bundle)
          .filter(isNeeded)
          .map(file => ({ tag: 'link', attrs: { ...links[extname(file)], href: `./${file}` } }));
      },
    },
  };
}

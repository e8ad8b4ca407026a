import type { Plugin } from 'vite';

/** Lets the page itself ask for the app's code, before the loader has arrived to do so. */
export function preloadApp(): Plugin {
  return {
    name: 'preload-app',
    transformIndexHtml: {
      order: 'post',
      handler(_html, { bundle = {} }) {
        const files = Object.keys(bundle).filter(file => /\/main-[^/]*\.(js|css)$/.test(file));
        return files.map(file => ({
          tag: 'link',
          attrs: file.endsWith('.js')
            ? { rel: 'modulepreload', href: `./${file}` }
            : { rel: 'preload', as: 'style', href: `./${file}`, crossorigin: '' },
        }));
      },
    },
  };
}

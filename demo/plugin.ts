import './italianTime.ts'; // first: some dates are made while the others load

import { getRequestListener } from '@hono/node-server';
import { Hono } from 'hono';
import { compress } from 'hono/compress';
import type { Connect, Plugin } from 'vite';
import { sendBitmaps } from './bitmaps.ts';
import { films } from './home/films.ts';
import { shop } from './server.ts';

/** What the demo shop answers. Everything else is a file of the app, or one of the shop's own. */
const shopPaths = /^\/(b2ccommercews\/|services\/|online\/|ingenico\/|demo\/\w+$)/;

/** Mounts the demo shop in Vite's server, so that it shares the app's address. */
export function demoShop(): Plugin {
  const server = new Hono()
    .use(compress({ encoding: 'gzip' }))
    .use(sendBitmaps)
    .route('/online/_ui/home/films', films)
    .route('/', shop);
  // Vite and the test runner live in the same process: their Request and Response stay as they are.
  const listener = getRequestListener(server.fetch, { overrideGlobalObjects: false });
  const mount = ({ middlewares }: { middlewares: Connect.Server }) => {
    middlewares.use((request, response, next) => {
      if (shopPaths.test(request.url!)) listener(request, response);
      else next();
    });
  };
  return { name: 'demo-shop', configureServer: mount, configurePreviewServer: mount };
}

/*
 * Serves a preview picture and a small player page for a fixed list of videos. Each route looks
 * its id up with find: /vi and /embed take it from the path, /watch from the query parameter v.
 * The two pages answer an unknown id with not found, while the picture route leaves that case to
 * sendDrawing.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';
import { sendDrawing } from '../sendDrawing.ts';
import { drawScene } from './scenes.ts';

/** What can be watched, by the 11 characters that the service knows it by. */
const videos: Record<string, { title: string; film: string; code: string }> = {
  zelScopa001: { title: 'In prova: pulizie senza fili', film: 'pulizie', code: 'C71' },
  zelCaffe001: { title: 'Il caffè come al bar', film: 'cucina', code: 'C8A' },
};

/**
 * Object.hasOwn keeps inherited names such as "constructor" from passing as videos.
 */
const find = (id = '') => (Object.hasOwn(videos, id) ? videos[id] : undefined);

/**
 * Browsers commonly block autoplay with sound, so muted belongs with autoplay. The film value
 * becomes the file name in the path.
 */
const player = ({ title, film }: { title: string; film: string }) => html`
  <!doctype html>
  <html lang="it">
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width" />
    <title>${title}</title>
    <style>
      body { display: grid; min-height: 100vh; margin: 0; place-content: center; background: #111; }
      video { width: 100vw; max-height: 100vh; }
    </style>
    <video src="/online/_ui/home/films/${film}.bin" controls autoplay muted loop playsinline></video>
  </html>`;

/** Stands in for the service that keeps the retailer's videos. */
export const videoService = new Hono()
  .get('/vi/:id/:quality', context => {
    const video = find(context.req.param('id'));
    // The quality in the path has no effect: each one gives the same drawing. For an unknown id,
    // undefined is passed on.
    return sendDrawing(context, video && drawScene('banner', video.code));
  })
  .get('/watch', context => {
    const video = find(context.req.query('v'));
    return video ? context.html(player(video)) : context.notFound();
  })
  .get('/embed/:id', context => {
    const video = find(context.req.param('id'));
    return video ? context.html(player(video)) : context.notFound();
  });

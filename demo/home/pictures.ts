import { Hono } from 'hono';
import { readName, sendDrawing } from '../sendDrawing.ts';
import { drawGame } from './games.ts';
import { drawScene, drawSteam, isShape } from './scenes.ts';

/** The pictures of the banners: "tall/C2.png" shows televisions in the format of a phone. */
export const pictures = new Hono()
  .get('/moka.gif', context => sendDrawing(context, drawSteam()))
  .get('/games/:name', context => sendDrawing(context, drawGame(readName(context))))
  .get('/:shape/:name', context => {
    const shape = context.req.param('shape');
    return sendDrawing(context, isShape(shape) ? drawScene(shape, readName(context)) : undefined);
  });

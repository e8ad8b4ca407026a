/*
 * Looks up a store by its code and sends the drawing that the name in the path asks for.
 */
import { Hono } from 'hono';
import { readName, sendDrawing } from '../sendDrawing.ts';
import { findStore } from './chain/stores.ts';
import { drawStore } from './storePictures.ts';

export const pictures = new Hono().get('/:code/:name', context => {
  const store = findStore(context.req.param('code'));
  return sendDrawing(context, store && drawStore(store, readName(context)));
});

/*
 * Joins the engagement services into one router. The chat is mounted before the shorter
 * `/services/support`, with which its path also begins.
 */
import { Hono } from 'hono';
import { commerce } from '../addresses.ts';
import { cases } from './cases.ts';
import { chat } from './chat.ts';
import { games } from './games.ts';
import { models } from './models.ts';
import { onBoarding } from './onBoarding.ts';

export const engagement = new Hono()
  .route(`${commerce}/onBoarding`, onBoarding)
  .route('/services/support/chat', chat)
  .route('/services/support', cases)
  .route(`${commerce}/users/:user/games`, games)
  .route('/online/_ui/models', models);

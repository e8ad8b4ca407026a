import { Hono } from 'hono';
import { commerce } from '../addresses.ts';
import { cases } from './cases.ts';
import { chat } from './chat.ts';
import { models } from './models.ts';
import { onBoarding } from './onBoarding.ts';

export const engagement = new Hono()
  .route(`${commerce}/onBoarding`, onBoarding)
  .route('/services/support/chat', chat)
  .route('/services/support', cases)
  .route('/online/_ui/models', models);

import { Hono } from 'hono';
import { commerce } from '../addresses.ts';
import { onBoarding } from './onBoarding.ts';

export const engagement = new Hono().route(`${commerce}/onBoarding`, onBoarding);

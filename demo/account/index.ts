import { Hono } from 'hono';
import { token } from './token.ts';

export const account = new Hono().route('/b2ccommercews/oauth/token', token);

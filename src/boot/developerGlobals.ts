import { $, type Context, env, type Next } from '../framework';
import { Zelvaro } from '../shell';

/** In a development build the console reaches the app. */
export function installDeveloperGlobals(context: Context, next: Next) {
  if (env.APP_ENV === 'development')
    Object.assign(window, { _ctx: context, _$: $, _Zelvaro: Zelvaro });
  next();
}

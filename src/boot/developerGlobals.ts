import { $, type Context, env, type Next } from '#framework';

/** In a development build the console reaches the app. Nobody else needs the whole hub. */
export async function installDeveloperGlobals(context: Context, next: Next) {
  if (env.APP_ENV === 'development') {
    const { Zelvaro } = await import('./Zelvaro');
    Object.assign(window, { _ctx: context, _$: $, _Zelvaro: Zelvaro });
  }
  next();
}

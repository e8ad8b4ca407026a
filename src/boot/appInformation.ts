import { type Context, device, env, type Next } from '#framework';
import { platform } from '#platform';

declare module '../framework/context' {
  interface Context {
    app: AppInformation;
  }
}

interface AppInformation {
  manufator: string;
  description: string;
  identifier?: string;
  version?: string;
  build: string;
}

/** Asks the device which version of the app is installed; every request tells it to the server. */
export async function readAppInformation(context: Context, next: Next) {
  context.app = { manufator: env.author, description: env.description, build: '' };
  context.hybrisSync.customParams.app_version = env.version;

  if (!platform.appInfo) {
    if (env.APP_ENV === 'development') context.app.version = env.version;
    return next();
  }
  try {
    const { identifier, version, build } = await platform.appInfo.read();
    Object.assign(context.app, { identifier, version, build: formatBuild(build) });
    context.hybrisSync.customParams.app_version = version;
  } catch {
    // The version of the build file stays.
  }
  next();
}

/** "3008011" is 3.8.11; a shorter Android build ends in the number of its variant, "4003/3". */
function formatBuild(build: string | number) {
  const text = String(build);
  if (text.length >= 7 && !text.includes('.')) {
    const parts = [text[0]!, text.slice(1, 4), text.slice(4, 7), text.slice(7)];
    return parts.filter(Boolean).map(Number).join('.');
  }
  return device.isAndroid() ? `${text.slice(0, -1)}/${text.slice(-1)}` : text;
}

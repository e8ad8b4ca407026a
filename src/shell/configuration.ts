import { configuration, environments } from 'virtual:configuration';
import { env } from '#framework';
import { storage } from '#platform';
import type buildFile from '../../config/config.json';

type BuildFile = Omit<
  typeof buildFile,
  'AR_STATIC_MODELS' | 'CATEGORIES_COLORS' | 'PRIMARY_COLORS'
>;

declare module '../framework/env' {
  interface Env extends BuildFile {
    /** By product code. */
    AR_STATIC_MODELS: Record<string, { arkit?: string; arcore?: string }>;
    /** The light and the strong colour of a category, by the first two letters of its code. */
    CATEGORIES_COLORS: Record<string, string>;
    PRIMARY_COLORS: Record<string, string>;

    /** "development" or "production": how the app was built, whichever servers it talks to. */
    APP_ENV: string;
    /** What texts from the server may keep of their markup. */
    ALOWED_HTML_TAGS_FROM_SERVER: string;
  }
}

export const ENV_API_DEV = 'development';
export const ENV_API_QUALITY = 'quality';
export const ENV_API_QUALITY_DEV = 'quality-dev';
export const ENV_API_QUALITY_2 = 'quality-2';
export const ENV_API_QUALITY_2_DEV = 'quality-2-dev';
export const ENV_API_PRE_PROD = 'pre-prod';
export const ENV_API_PRE_PROD_2 = 'pre-prod-2';
export const ENV_API_PRODUCTION = 'production';

const storageKey = 'app:env';

/** Fills `env`: the values of this build, and over them those of the environment chosen last. */
export function loadConfiguration() {
  Object.assign(env, configuration);
  const name = storage.get(storageKey);
  if (name) {
    setEnvironment(name);
    const isProduction = name === ENV_API_PRODUCTION;
    document.documentElement.classList.toggle('not-env-production', !isProduction);
  }
  env.APP_ENV = configuration.env;
  env.ALOWED_HTML_TAGS_FROM_SERVER = '<br><br/><font><b>';
}

interface SetEnvironmentOptions {
  /** Also when the environment is already in force. */
  force?: boolean;
  /** Forgets everything that the app has stored. */
  clearAll?: boolean;
}

/** Points the app at other servers and remembers the choice. The app must start anew afterwards. */
export function setEnvironment(name: string, { force, clearAll }: SetEnvironmentOptions = {}) {
  const values = getConfigurationByEnviroment(name);
  if (force || values.API_ENV !== env.API_ENV) {
    if (clearAll) storage.clear();
    storage.set(storageKey, name);
    Object.assign(env, values);
  }
  return env;
}

/** The name of the chosen environment. */
export function getEnv() {
  return storage.get(storageKey) || ENV_API_PRODUCTION;
}

/** The values that an environment changes; an unknown name gives those of production. */
export function getConfigurationByEnviroment(name: string) {
  const changes = Object.hasOwn(environments, name) ? environments[name] : {};
  return { ...environments[ENV_API_PRODUCTION]!, ...changes };
}

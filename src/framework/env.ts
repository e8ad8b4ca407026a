/**
 * The configuration of this build and of the environment chosen at run time. The shell fills it
 * before anything else runs, and declares the keys that it adds.
 */
export interface Env {
  API_URL: string;
  API_BASE_SITE: string;
  API_BASE_SITE_VERSION: string;
  API_BASE_SITE_ID: string;
}

export const env = {} as Env;

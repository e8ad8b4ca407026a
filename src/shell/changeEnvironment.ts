import { context } from '#framework';
import { credentialStore, storage } from '#platform';
import { ENV_API_PRODUCTION, getEnv, setEnvironment } from './configuration';

/**
 * Starts the app anew on the servers of an environment, or without a name on those that it was built
 * for. Nothing stays of what it has stored.
 */
export async function changeEnvironment(name?: string) {
  // The shopper's tokens must not reach the servers of another environment.
  if ((name ?? ENV_API_PRODUCTION) !== getEnv()) {
    context.auth.logout();
    await credentialStore.flush();
  }
  if (name) setEnvironment(name, { clearAll: true });
  else storage.clear();
  location.assign(`index.html${location.search}`);
}

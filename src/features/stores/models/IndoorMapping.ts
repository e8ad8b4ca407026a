import { context, device, type Step } from '#framework';
import { platform } from '#platform';

declare module '../../../framework/context' {
  interface Context {
    indoorMapping: IndoorMapping;
  }
}

type Callback = (error?: unknown, isLoggedIn?: boolean) => void;

interface IndoorMappingOptions {
  account?: string;
  username?: string;
  password?: string;
}

/** Leads the shopper through a store: signs in to the service that draws its inside. */
export class IndoorMapping {
  initialized = false;
  logged = false;

  static middleware(options?: IndoorMappingOptions): Step {
    return (context, next) => {
      context.indoorMapping = new IndoorMapping(options);
      next();
    };
  }

  constructor(private options: IndoorMappingOptions = {}) {}

  init(callback: Callback = () => {}) {
    if (this.initialized) return callback();
    if (!platform.indoorMap) return callback(new Error('This device has no indoor map'));
    platform.indoorMap.init().then(() => {
      this.initialized = true;
      callback();
    }, callback);
  }

  /** Begins with a sign-out, so that a change of the account holds. */
  login(callback: Callback = () => {}) {
    this.logout();
    this.init(error => {
      if (error) return callback(error);
      const { account = '', username = '', password = '' } = this.options;
      platform.indoorMap!.login(account, username, password).then(() => {
        this.logged = true;
        callback(null, true);
      }, callback);
    });
  }

  logout(callback: Callback = () => {}) {
    const finish = () => {
      this.logged = false;
      setTimeout(callback, 250);
    };
    if (platform.indoorMap) platform.indoorMap.logout().then(finish, finish);
    else callback();
  }

  /** Covers the app until the map opens. Calls back only when it can't. */
  show(callback: Callback = () => {}) {
    const { loadingScreen } = context;
    loadingScreen.show();
    this.login(error => {
      if (error) {
        loadingScreen.hide();
        return callback(error);
      }
      // On Android the service needs a moment after the sign-in.
      const delay = device.isAndroid() ? 2000 : 0;
      setTimeout(() => {
        loadingScreen.hide();
        platform.indoorMap!.show();
      }, delay);
    });
  }
}

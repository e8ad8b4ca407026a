import type { Enums } from './models/Enums';
import type { StaticPages } from './models/StaticPages';

/**
 * The lists that screens of several features share. Who owns one declares it beside its own code:
 *
 *     declare module '../../../shell/collections' {
 *       interface Collections { stores: Stores }
 *     }
 */
export interface Collections {
  staticPages: StaticPages;
  genders: Enums;
  professions: Enums;
  interests: Enums;
}

declare module '../framework/context' {
  interface Context {
    collections: Collections;
  }
}

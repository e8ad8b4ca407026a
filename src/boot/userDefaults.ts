import { env } from '#framework';
import { platform } from '#platform';
import type { HybrisAuth } from '../features/account/models/HybrisAuth';

declare module '../platform/platform' {
  interface Platform {
    /** What an iPhone's apps of one group share, by the group's name. No browser has it. */
    userDefaults?: {
      set(group: string, key: string, value: unknown): Promise<void>;
      remove(group: string, key: string): Promise<void>;
    };
  }
}

/** The names are those that the other part of the app reads. */
export function shareUser({ authToken, refreshToken, userId }: HybrisAuth) {
  const values = {
    sessionId: '',
    algoliaAppId: env.ALGOLIA_APPLICATION_ID,
    algoliaApiKey: env.ALGOLIA_API_KEY,
    algoliaRelevanceIndex: env.ALGOLIA_RELEVANCE_INDEX,
    algoliaCanvasCode: env.ALGOLIA_CANVAS_CODE,
    serverURL: env.API_URL,
    appBaseSite: env.API_BASE_SITE,
    appBaseVersion: env.API_BASE_SITE_VERSION,
    authToken,
    refreshToken,
    userID: userId,
    clientSecret: env.API_CLIENT_SECRET,
    categoriesColors: env.CATEGORIES_COLORS,
  };
  for (const [key, value] of Object.entries(values)) {
    platform.userDefaults!.set(env.IOS_BUNDLE_GROUP_NAME, key, value).catch(() => {});
  }
}

export function forgetUser() {
  for (const key of ['authToken', 'refreshToken', 'userID']) {
    platform.userDefaults!.remove(env.IOS_BUNDLE_GROUP_NAME, key).catch(() => {});
  }
}

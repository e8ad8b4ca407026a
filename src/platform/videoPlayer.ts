import { openWithInAppBrowser } from './inAppBrowser';

/** Plays the videos of the video service. */
export interface VideoPlayer {
  /** The page is the service's own player, for a device without one. */
  openVideo(id: string, page: string): void;
}

export function createVideoPlayer(): VideoPlayer {
  return {
    openVideo: (id, page) => void openWithInAppBrowser(`${page}/${encodeURIComponent(id)}`),
  };
}

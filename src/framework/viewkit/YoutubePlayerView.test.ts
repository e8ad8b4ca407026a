/*
 * Feeds links of several shapes to the player view and checks the eleven-character code found in
 * each, with the embed address built from it.
 */
import { expect, test } from 'vitest';
import { YoutubePlayerView } from './YoutubePlayerView';

test.each([
  ['https://youtu.be/a1B2c3D4-_e', 'a1B2c3D4-_e'],
  ['https://www.youtube.com/watch?v=a1B2c3D4-_e&t=10', 'a1B2c3D4-_e'],
  ['https://www.youtube.com/watch?list=x&v=a1B2c3D4-_e', 'a1B2c3D4-_e'],
  ['https://www.youtube.com/embed/a1B2c3D4-_e?rel=1', 'a1B2c3D4-_e'],
  ['//WWW.YOUTUBE.COM/v/a1B2c3D4-_e', 'a1B2c3D4-_e'],
  ['https://www.youtube.com/user/shop/videos/a1B2c3D4-_e', 'a1B2c3D4-_e'],
  ['https://www.youtube.com/watch?v=short', undefined],
  ['https://example.com/a1B2c3D4-_e', undefined],
])('finds the video of %s', (src, code) => {
  // The link is stored at once and just the frame's address waits for an animation frame, so no
  // render is needed here.
  const view = new YoutubePlayerView().load(src);
  expect(view.getCode()).toBe(code);
  expect(view.getEmbededSrc()).toBe(
    code && `https://www.youtube.com/embed/${code}?rel=0&showinfo=0`,
  );
});

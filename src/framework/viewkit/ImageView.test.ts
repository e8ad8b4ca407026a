/*
 * Checks which picture `ImageView` shows and which events it sends. Fetching and drawing both wait
 * for animation frames, so the tests poll with `vi.waitFor`. An event is triggered after the draw
 * that belongs to it, so once it has been seen, `image` can be read at once.
 */
import { expect, test, vi } from 'vitest';
import { mount } from '../../examples/Example';
import { imageViewExample } from '../../examples/ImageViewExample';
import { context } from '../context';
import { Network } from '../Network';
import { ImageView } from './ImageView';

/**
 * The colour stays readable in the address, so `image.src` tells which picture is shown.
 */
const picture = (colour: string) =>
  `data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9" fill="${colour}"/>`;

// 90 % 180 is not 0, so the turned picture gets the class `quarter-turn` and its sides are
// swapped: 120 by 160 before the rotation.
test.each([
  ['portrait', { objectFit: 'cover', width: '160px', height: '120px' }],
  ['landscape', { objectFit: 'contain', width: '160px', height: '120px' }],
  ['landscape, cover', { objectFit: 'cover', width: '160px', height: '120px' }],
  ['portrait, turned', { objectFit: 'contain', width: '120px', height: '160px', rotate: '90deg' }],
  ['normal', { width: '60px', height: '60px' }],
])('fits a picture into its frame: %s', async (name, style) => {
  const view = mount(imageViewExample);
  await vi.waitFor(() => {
    const { image } = view.getSubView<ImageView>(name)!;
    expect(getComputedStyle(image)).toMatchObject(style);
  });
});

test('shows the placeholder while the picture is missing', async () => {
  const view = new ImageView({
    src: picture('red'),
    placeholder: picture('grey'),
    autoload: false,
  });
  const events: string[] = [];
  view.on('all', event => events.push(event));
  view.render();
  await vi.waitFor(() => expect(view.image.src).toContain('grey'));

  view.load();
  await vi.waitFor(() => expect(events).toEqual(['loaded']));
  expect(view.image.src).toContain('red');

  view.setSource('data:image/png,broken').load();
  await vi.waitFor(() => expect(events).toEqual(['loaded', 'error']));
  expect(view.image.src).toContain('grey');
});

test('a picture without an address shows the placeholder', async () => {
  // The blank that replaces a null address loads as well, so `onRender` has to look at the
  // placeholder first.
  const view = new ImageView({ src: null, placeholder: picture('grey') });
  view.render();
  await vi.waitFor(() => expect(view.image.src).toContain('grey'));
});

test('a picture that failed is fetched again when the connection returns', async () => {
  // A failed view listens to `context.network`, so the network must be there before the picture
  // fails.
  context.network = new Network(context);
  const onError = vi.fn();
  new ImageView({ src: 'data:image/png,broken' }).on('error', onError);
  await vi.waitFor(() => expect(onError).toHaveBeenCalledOnce());
  window.dispatchEvent(new Event('online'));
  await vi.waitFor(() => expect(onError).toHaveBeenCalledTimes(2));
});

test('of several sources in a row only the last is fetched', async () => {
  const loaded = vi.fn();
  const view = new ImageView({ src: picture('red') });
  view.on('loaded', loaded);
  view.render();
  // Each call cancels the frame that the one before asked for, so only blue reaches the source.
  view.setSource(picture('green')).setSource(picture('blue'));
  await vi.waitFor(() => expect(loaded).toHaveBeenCalledOnce());
  expect(view.image.src).toContain('blue');
});

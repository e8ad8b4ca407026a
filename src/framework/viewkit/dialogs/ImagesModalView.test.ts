/*
 * Drives the gallery through the images example in a real browser page: each test opens a sample
 * by its button's text and takes the gallery from the top of the root stack. The tests cover the
 * link between strip and picture, the zoom class, the choice between dots and strip, and both ways
 * to close.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { mount } from '../../../examples/Example';
import { imagesExample } from '../../../examples/ImagesExample';
import { context } from '../../context';
import type { ImagesModalView } from './ImagesModalView';

async function open(button: string) {
  mount(imagesExample);
  await page.getByText(button).click();
  const gallery = context.viewstack.getView() as ImagesModalView;
  // The carousel code arrives by a dynamic import after the first render, so the field is
  // undefined for a while.
  await vi.waitFor(() => expect(gallery.carousel).toBeDefined());
  return gallery;
}

const count = (selector: string) => document.querySelectorAll(selector).length;

test('a tap on a thumbnail shows its picture, and the strip gives way to a zoomed one', async () => {
  const gallery = await open('Miniature');
  const strip = gallery.el.querySelector<HTMLElement>('.js-navigation-container')!;
  await page.elementLocator(strip.querySelectorAll('.swiper-slide')[2]!).click();
  await vi.waitFor(() => expect(gallery.carousel!.activeIndex).toBe(2));
  expect(count('.swiper-pagination-bullet')).toBe(0);

  gallery.carousel!.zoom.in();
  await vi.waitFor(() => expect(getComputedStyle(strip).opacity).toBe('0'));
  gallery.carousel!.zoom.out();
  await vi.waitFor(() => expect(getComputedStyle(strip).opacity).toBe('1'));
});

test('without thumbnails dots show where the shopper is, but not for a single picture', async () => {
  await open('Punti');
  expect(count('.swiper-pagination-bullet')).toBe(6);
  await open('Una sola');
  expect(count('.swiper-pagination-bullet')).toBe(0);
});

test('closes with an animation when code asks, at once by its button', async () => {
  const gallery = await open('Una sola');
  gallery.close();
  // An animated pop keeps the view alive until the animation is over.
  expect(gallery.destroyed).toBe(false);
  await vi.waitFor(() => expect(gallery.destroyed).toBe(true));

  const second = await open('Una sola');
  await page.getByLabelText('Chiudi').click();
  // The button pops without animation, so there is nothing to wait for.
  expect(second.destroyed).toBe(true);
});

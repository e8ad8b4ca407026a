import { Swiper } from 'swiper';
import { Pagination } from 'swiper/modules';
import type { SwiperOptions } from 'swiper/types';
import 'swiper/css';
import 'swiper/css/pagination';

/** Lets the slides of a page be swiped, with a dot for each below them. */
export function createSlider(page: HTMLElement, on?: SwiperOptions['on']) {
  const find = (selector: string) => page.querySelector<HTMLElement>(selector)!;
  return new Swiper(find('.swiper'), {
    modules: [Pagination],
    speed: 600,
    pagination: { el: find('.swiper-pagination') },
    on,
  });
}

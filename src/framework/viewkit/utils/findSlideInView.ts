/** The place of the slide that a row of them has been scrolled to, from 0. */
export function findSlideInView(slides: Element) {
  return Math.round((slides.scrollLeft / slides.scrollWidth) * slides.children.length);
}

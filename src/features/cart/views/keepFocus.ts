/** Draws a part of the page anew. When its focused button goes, another one there takes the focus. */
export function keepFocus(part: HTMLElement, draw: () => unknown) {
  const hadFocus = part.contains(document.activeElement);
  draw();
  if (!hadFocus || part.querySelector(':focus:enabled')) return;
  const buttons = part.querySelectorAll<HTMLElement>('button:enabled');
  [...buttons].at(-1)?.focus({ preventScroll: true });
}

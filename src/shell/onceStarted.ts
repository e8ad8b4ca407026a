/** Does something at once, or as soon as the start shows the shop: until then nobody would see it. */
export function onceStarted(action: () => void) {
  if (!document.getElementById('boot-placeholder')) action();
  else document.addEventListener('boot:end', action, { once: true });
}

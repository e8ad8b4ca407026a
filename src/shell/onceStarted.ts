/** Does something at once, or during the start as soon as the shop can be seen: it may change until then. */
export function onceStarted(action: () => void) {
  if (!document.getElementById('boot-placeholder')) action();
  else document.addEventListener('boot:end', action, { once: true });
}

/** What the device refused to store. */
const unsaved = new Map<string, string>();

/**
 * Short texts that outlive the run, those of `localStorage`. On a phone that can't store them, as
 * its disk is full or its web view has no storage, they live as long as the run: what the shopper
 * is doing goes on.
 */
export const storage = {
  get(key: string) {
    return unsaved.get(key) ?? attempt(() => localStorage.getItem(key)) ?? null;
  },

  set(key: string, text: string) {
    unsaved.set(key, text);
    attempt(() => {
      localStorage.setItem(key, text);
      unsaved.delete(key);
    });
    if (unsaved.has(key)) console.warn('The device could not store', key);
  },

  remove(key: string) {
    unsaved.delete(key);
    attempt(() => localStorage.removeItem(key));
  },

  clear() {
    unsaved.clear();
    attempt(() => localStorage.clear());
  },
};

function attempt<Result>(action: () => Result) {
  try {
    return action();
  } catch {
    return undefined;
  }
}

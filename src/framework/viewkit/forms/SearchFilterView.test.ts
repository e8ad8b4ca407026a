/*
 * Puts a search box alone on the page, works it with pointer and keys, and compares the events it
 * triggers with those expected. `show` gives each test a new box and a new list. The box reports
 * some events a frame or more later, so those checks wait.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { platform } from '#platform';
import { SearchFilterView, type SearchFilterViewOptions } from './SearchFilterView';

/** What the box on the page has triggered. */
let events: unknown[][];

async function show(options: SearchFilterViewOptions = {}) {
  const box = new SearchFilterView({ cancelText: 'Annulla', ...options });
  document.body.replaceChildren(box.el);
  box.render();
  await vi.waitFor(() => expect(box.rendered).toBe(true));
  // The listener keeps this array rather than `events`, so a late event of an earlier test's box
  // can't land in the list of the next test.
  const heard: unknown[][] = [];
  box.on('all', (...event) => heard.push(event));
  events = heard;
  return box;
}

test('reports what is typed, and Enter closes the keyboard', async () => {
  const box = await show();
  await userEvent.click(page.getByRole('searchbox'));
  // "active" comes a frame after the focus. Typing before it has come could put a "digit" ahead of
  // it.
  await vi.waitFor(() => expect(events).toEqual([['active', '']]));
  await userEvent.keyboard('tv{Enter}');
  expect(box.hasFocus()).toBe(false);
  await vi.waitFor(() => {
    // Enter takes the focus away first, yet "filter" precedes "blur": it is triggered at once,
    // "blur" in the next frame.
    expect(events.slice(1)).toEqual([
      ['digit', 't'],
      ['digit', 'tv'],
      ['filter', 'tv'],
      ['blur', box],
    ]);
  });
});

test('a tap empties the box for another text, and another one leaves the search', async () => {
  const box = await show({ filter: 'tv' });
  await userEvent.click(page.getByRole('button', { name: 'Cancella il testo' }));
  await vi.waitFor(() => expect(events).toContainEqual(['filter', '']));
  expect(box.hasFocus()).toBe(true);
  await expect
    .element(page.getByRole('button', { name: 'Cancella il testo' }))
    .not.toBeInTheDocument();

  // No click on the input before this: the text arrives because clearing left the focus there.
  await userEvent.keyboard('pc');
  // Two quick clicks must count as one, which the number of "cancel" events below checks.
  await userEvent.dblClick(page.getByRole('button', { name: 'Annulla' }));
  await vi.waitFor(() => expect(events).toContainEqual(['cancel', 'pc']));
  expect(events.filter(([name]) => name === 'cancel')).toHaveLength(1);
  expect(box.hasFocus()).toBe(false);
});

test('reports the code that the scanner read', async () => {
  platform.barcodeScanner = { scan: () => Promise.resolve('8001234567890') };
  await show({ barcode: true });
  await userEvent.click(page.getByRole('button', { name: 'Scansiona un codice' }));
  expect(events).toEqual([['barcode', '8001234567890']]);
  // `platform` is shared, so a scanner left here would stay for whatever runs after this.
  delete platform.barcodeScanner;
});

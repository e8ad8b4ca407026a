/*
 * Runs the field in a real browser, since both tests depend on what the browser does itself:
 * running handlers in markup, and passing a click on a label to its box.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { DoubleLabelCheckboxField } from './DoubleLabelCheckboxField';

test('the second label is plain text, and its markup never runs', async () => {
  const onError = vi.fn();
  // An inline handler looks up its names on `window`, so the spy has to be there to notice markup
  // that runs.
  Object.assign(window, { onError });
  const field = new DoubleLabelCheckboxField({
    field: 'privacy',
    label: 'Acconsento',
    secondLabel: '<b>Libert&agrave;</b> e privacy<img src="data:," onerror="onError()">',
  });
  document.body.replaceChildren(field.el);
  field.render();
  await vi.waitFor(() => expect(field.el.firstElementChild?.textContent).toBe('Libertà e privacy'));

  // The empty text is ignored and leaves the old label; the next call replaces it.
  field.setSecondLabelText('');
  field.setSecondLabelText('Novit&agrave;');
  await vi.waitFor(() => expect(field.el.firstElementChild?.textContent).toBe('Novità'));
  expect(onError).not.toHaveBeenCalled();
});

test('a tap on a label with a link ticks the box, one on the link does not', async () => {
  const label = document.createElement('label');
  label.innerHTML = 'Ho letto le <a href="#">condizioni</a>';
  const field = new DoubleLabelCheckboxField({
    field: 'terms',
    label: 'Acconsento',
    secondLabelLink: label,
  });
  document.body.replaceChildren(field.render().el);
  const box = page.getByRole('checkbox', { name: 'Ho letto le condizioni Acconsento' });
  await userEvent.click(page.getByRole('link'));
  await expect.element(box).not.toBeChecked();
  // A click lands in the middle of an element by default, which could be the link; near the corner
  // it meets plain text.
  await userEvent.click(page.getByText('Ho letto le'), { position: { x: 5, y: 5 } });
  await expect.element(box).toBeChecked();
});

import { expect, test, vi } from 'vitest';
import { DoubleLabelCheckboxField } from './DoubleLabelCheckboxField';

test('the second label is plain text, and its markup never runs', async () => {
  const onError = vi.fn();
  Object.assign(window, { onError });
  const field = new DoubleLabelCheckboxField({
    field: 'privacy',
    label: 'Acconsento',
    secondLabel: '<b>Libert&agrave;</b> e privacy<img src="data:," onerror="onError()">',
  });
  document.body.replaceChildren(field.el);
  field.render();
  await vi.waitFor(() => expect(field.el.firstElementChild?.textContent).toBe('Libertà e privacy'));

  field.setSecondLabelText('');
  field.setSecondLabelText('Novit&agrave;');
  await vi.waitFor(() => expect(field.el.firstElementChild?.textContent).toBe('Novità'));
  expect(onError).not.toHaveBeenCalled();
});

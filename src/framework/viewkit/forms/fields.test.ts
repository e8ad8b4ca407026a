/*
 * Mounts form fields in a real browser page, works them by keyboard, mouse or method calls, and
 * reads back their values, elements and events. Fields mostly go through `show`, which waits for
 * the first rendering, as `render` may return before it is done; the focus test mounts two fields
 * by itself. Spies are attached before a field is shown, so events from its first rendering count
 * as well.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Collection, Model } from '../../backbone';
import type { BaseView } from '../BaseView';
import { CheckboxField } from './CheckboxField';
import { CreditCardField } from './CreditCardField';
import { PasswordField } from './PasswordField';
import { SelectField } from './SelectField';
import { SwitchView } from './SwitchView';
import { TextField } from './TextField';

/** Draws a field alone on the page. */
async function show<Field extends BaseView>(field: Field) {
  // Clears away the field of the test before, so that page-wide queries by role or text find a
  // single match.
  document.body.replaceChildren(field.el);
  field.render();
  await vi.waitFor(() => expect(field.rendered).toBe(true));
  return field;
}

test.each([
  ['', 'empty', 'status-insecure'],
  ['abc', 'short', 'status-insecure'],
  ['abcdefg@', 'no_digit', 'status-not-insecure'],
  ['abcdefg1', 'no_special_chars', 'status-not-insecure'],
  ['abcdefg1!', 'valid', 'status-secure'],
])('grades the password "%s" as %s', async (value, evaluation, status) => {
  const onChange = vi.fn();
  const field = new PasswordField({ field: 'password', value });
  field.on('change:password', onChange);
  await show(field);
  // Showing the field is enough: the starting value is graded without any typing, and announced
  // once.
  expect(onChange).toHaveBeenCalledExactlyOnceWith(evaluation);
  expect(field.el.className).toContain(status);
});

test('a text field counts what is left, line breaks twice', async () => {
  await show(new TextField({ field: 'notes', multiline: true, maxLength: 10 }));
  await userEvent.fill(page.getByRole('textbox'), 'ab\nc');
  // Four characters were typed, but the line break counts as two: 10 - 5 leaves 5.
  await expect.element(page.getByText('5')).toBeVisible();
});

// Gaps go before the limit applies: the code has 19 characters as typed and exactly 16 without its
// spaces. Invisible direction marks go too, while plain text keeps even its double space.
test.each([
  ['tel', ' 2 980001\u00a0200341 ', '2980001200341'],
  ['tel', '\u202a333 123 4567\u202c', '3331234567'],
  ['code', 'FRR GLI 88E49 F205K', 'FRRGLI88E49F205K'],
  ['text', 'Via  Torino 21', 'Via  Torino 21'],
])('a field of the type "%s" takes "%s" as "%s"', async (type, typed, expected) => {
  const field = await show(new TextField({ field: 'number', type, maxLength: 16 }));
  await page.getByRole('textbox').fill(typed);
  expect(field.getValue()).toBe(expected);

  // Silent leaves out only the change event; the text is still formatted.
  field.setValue(typed, { silent: true }); // a record may have been written elsewhere
  expect(field.getValue()).toBe(expected);
});

test('a focus that comes late leaves alone whoever writes elsewhere by then', async () => {
  const [first, second] = ['name', 'phone'].map(field => new TextField({ field, label: field }));
  const button = document.createElement('button');
  document.body.replaceChildren(button, first!.render().el, second!.render().el);
  await vi.waitFor(() => expect(second!.rendered).toBe(true));
  // Focus is still on the button when the 50 ms are over, so the field may take it.
  button.focus();
  first!.focus(50);
  await vi.waitFor(() => expect(document.activeElement).toBe(first!.input));

  button.focus();
  first!.focus(50);
  // Focus is now in another input than when the timer began, which makes the late call give way.
  second!.input.focus();
  // Must outlast the 50 ms, or the check would pass before the timer has run.
  await new Promise(resolve => setTimeout(resolve, 100));
  expect(document.activeElement).toBe(second!.input);
});

test('a card number stays in groups of four, also when it is corrected in the middle', async () => {
  const field = await show(new CreditCardField({ field: 'card' }));
  field.input.focus();
  await userEvent.keyboard('12x34567812345678999');
  // The letter is dropped, and so are the three digits beyond sixteen.
  expect(field.getValue()).toBe('1234 5678 1234 5678');

  // The caret stands behind "123". Two deletions leave "1" before it, and "90" typed there gives
  // "1904", provided the caret stays put while the groups are formed anew.
  field.input.setSelectionRange(3, 3);
  await userEvent.keyboard('{Backspace}{Backspace}90');
  expect(field.getValue()).toBe('1904 5678 1234 5678');

  await userEvent.keyboard('{Tab}');
  expect(document.activeElement).not.toBe(field.input);
});

test('a select follows its collection and keeps the choice', async () => {
  class Town extends Model {
    isDisabled = () => this.id === 'C';
    toString() {
      return this.get('name');
    }
  }
  const bologna = new Town({ id: 'A', name: 'Bologna', region: 'Emilia-Romagna' });
  const modena = new Town({ id: 'B', name: 'Modena', region: 'Emilia-Romagna' });
  const milano = new Town({ id: 'C', name: 'Milano', region: 'Lombardia' });
  const towns = new Collection<Town>();
  const onChange = vi.fn();
  const field = new SelectField({
    field: 'town',
    collection: towns,
    groupBy: 'region',
    firstOptionEmpty: true,
    selectedValue: 'A',
  });
  field.on('change', onChange);
  await show(field);

  // The choice "A" was made while the collection was empty, and takes effect once its model
  // arrives.
  towns.reset([bologna, milano, modena]);
  await vi.waitFor(() => expect(field.getValue()).toBe(bologna));
  const groups = [...field.select.querySelectorAll('optgroup')].map(group => group.label);
  // A group follows the order of the models, so one that is interrupted appears twice.
  expect(groups).toEqual(['Emilia-Romagna', 'Lombardia', 'Emilia-Romagna']);
  expect([...field.select.options].filter(option => option.disabled)).toHaveLength(1);

  await userEvent.selectOptions(field.select, 'Modena');
  towns.reset([modena, milano]);
  // The empty option and two towns.
  await vi.waitFor(() => expect(field.select.length).toBe(3));
  expect(field.getValue()).toBe(modena);

  await userEvent.selectOptions(field.select, '');
  // Only the user's choices are announced, neither the first selection nor the resets.
  expect(onChange.mock.calls).toEqual([[modena], [null]]);
});

test('a switch without a fitting button has none selected, but a value for the form', async () => {
  const buttons = [
    { value: 0, label: 'No' },
    { value: 1, label: 'Sì' },
  ];
  const onSelect = vi.fn();
  const field = new SwitchView({ field: 'news', buttons, selected: 'maybe' });
  field.on('select', onSelect);
  await show(field);
  expect(field.getValue()).toBeUndefined();
  expect(field.el.querySelector<HTMLInputElement>('[data-field]')!.value).toBe('0');

  // No button fits and none was selected, so nothing changes and no event follows, even without
  // `silent`.
  field.selectButton('other');
  // Values are compared as text, so "1" finds the button with the number 1.
  field.selectButton('1', { silent: true });
  expect(onSelect).not.toHaveBeenCalled();
  await userEvent.click(page.getByText('No'));
  // The hidden input's own events lead back to `selectButton`, which stops at the button already
  // selected; hence one call, with the number 0 and not "0".
  expect(onSelect).toHaveBeenCalledExactlyOnceWith(0, buttons[0]);

  expect(() => new SwitchView({ buttons: [] })).toThrow(
    'Cannot initialize SwitchView without buttons',
  );
});

test('a link in the label of a check box leaves the box as it is', async () => {
  const onLinkClick = vi.fn();
  const field = new CheckboxField({ field: 'terms', label: 'Accetto le', link: 'condizioni' });
  field.on('click:link', onLinkClick);
  await show(field);
  await userEvent.dblClick(page.getByRole('link'));
  // A double click counts as one, and the address keeps no hash from the link.
  expect(onLinkClick).toHaveBeenCalledOnce();
  expect(field.getValue()).toBe(false);
  expect(location.hash).toBe('');

  await userEvent.click(page.getByText('Accetto le'));
  // Checked gives the text "true", unchecked the boolean false.
  expect(field.getValue()).toBe('true');
});

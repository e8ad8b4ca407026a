/*
 * Runs forms in a real browser, since focus, typing, scrolling and transitions decide the results.
 * A newly mounted example form is put into `form` before each test; tests of a single rule build a
 * small FormView instead and replace the body's content with it. The earlier tests cover reading,
 * filling and marking fields, the last ones how the form makes room for the keyboard. Many
 * expectations poll, because rendering and sliding take time.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../examples/Example';
import { formExample } from '../../../examples/FormExample';
import type { StackView } from '../../../examples/StackView';
import { Collection, Model } from '../../backbone';
import { FormView } from './FormView';
import { RadioButtonsField } from './RadioButtonsField';
import { SelectField } from './SelectField';
import { TextField } from './TextField';

let form: FormView;

beforeEach(async () => {
  const { viewstack } = mount(formExample) as StackView;
  // The next line asserts that view and form exist, so a label of the form must be on the page
  // first.
  await vi.waitFor(() => expect(page.getByLabelText('Codice cliente').query()).not.toBeNull());
  form = viewstack.getView()!.getSubView<FormView>('form')!;
});

test('the keyboard alone fills in and sends the whole form', async () => {
  const onSubmit = vi.fn();
  form.onSubmit = onSubmit;
  await userEvent.click(page.getByLabelText('E-mail'));
  await userEvent.keyboard('anna@example.it{Tab}segreta 1{Tab}');
  // Day and month are both 05, so the order in which the date input takes them does not matter.
  await userEvent.keyboard('05051980{Tab}{Tab}'); // the second leaves the button of the calendar
  // Typing ahead picks the province with the value MO, and the field after it is passed over
  // empty. The 16 digits come back in groups of four.
  await userEvent.keyboard('Mod{Tab}{Tab}4000000000000002{Tab}');
  await userEvent.keyboard(' {ArrowRight}{Tab}Al terzo piano{Tab}');
  await userEvent.keyboard('{ArrowLeft}{Tab} {Tab}{Tab}{ArrowRight}{Tab}{Enter}');

  expect(onSubmit).toHaveBeenCalledExactlyOnceWith({
    email: 'anna@example.it',
    password: 'segreta 1',
    birthDate: '1980-05-05',
    province: 'MO',
    interests: '',
    card: '4000 0000 0000 0002',
    delivery: 'store',
    notes: 'Al terzo piano',
    privacy: 'enabled',
    terms: 'true',
    news: '1',
  });
});

test('Enter sends a form whose button lies outside', async () => {
  // Two fields matter here: with more than one text field and no submit button, a browser does not
  // send a form on Enter by itself, so `onKeyDown` has to request it.
  const fields = ['name', 'place'].map(field => new TextField({ field, label: field }));
  const onSubmit = vi.fn();
  const alone = new FormView();
  alone.onSubmit = onSubmit;
  alone.el.append(...fields.map(field => field.render().el));
  document.body.replaceChildren(alone.el);

  await userEvent.fill(page.getByLabelText('name'), 'Anna');
  await userEvent.keyboard('{Enter}');
  expect(onSubmit).toHaveBeenCalledExactlyOnceWith({ name: 'Anna', place: '' });
});

test('wrong fields tell what is wrong until they are edited', async () => {
  const email = page.getByLabelText('E-mail');
  const consent = page.getByRole('radiogroup', { name: 'Offerte su misura' });
  const emailMessage = 'Inserisci un indirizzo e-mail valido';
  form.submit();
  await expect.element(email).toBeInvalid();
  await expect.element(email).toHaveAccessibleDescription(emailMessage);
  await expect.element(consent).toHaveAccessibleDescription('Serve il tuo consenso');

  // An edit clears the mark of its own field only, so the e-mail stays invalid.
  await userEvent.click(page.getByText('Acconsento', { exact: true }));
  await expect.element(consent).not.toHaveAttribute('aria-invalid');
  await expect.element(email).toBeInvalid();

  // Filling the e-mail already clears its mark; sending again must not bring it back, while the
  // empty password is still reported.
  await userEvent.fill(email, 'anna@example.it');
  form.submit();
  await expect.element(email).toBeValid();
  await expect.element(page.getByText(emailMessage)).not.toBeInTheDocument();
  await expect.element(page.getByText('Scegli una password')).toBeVisible();
});

test('fills the fields from the model', async () => {
  // Noon at +0200 is 10:00 UTC, which keeps the date on 1 May in local zones from UTC-10 to just
  // below UTC+14. The field shows the local date.
  const model = form.model.clear().set({
    email: 'anna@example.it',
    birthDate: '1980-05-01T12:00:00+0200',
    province: 'MI',
    delivery: 'home',
    privacy: 'enabled',
    terms: true,
    news: 1,
  });
  // Check boxes compare as text: true matches "true" and 1 matches "1", which is also how the
  // values are read back.
  form.fillFields();
  const filled = {
    email: 'anna@example.it',
    password: '',
    birthDate: '1980-05-01',
    province: 'MI',
    interests: '',
    card: '',
    delivery: 'home',
    notes: '',
    privacy: 'enabled',
    terms: 'true',
    news: '1',
  };
  expect(form.getFieldsValue()).toEqual(filled);
  await expect.element(page.getByLabelText('Acconsento', { exact: true })).toBeChecked();

  // A date that cannot be parsed leaves the input untouched, so the earlier date is still there.
  model.set({ birthDate: 'unknown' });
  form.fillFields();
  expect(form.getFieldsValue()).toEqual(filled);

  // A missing value, unlike an unreadable one, empties the input.
  model.unset('birthDate').set({ notes: 'Al primo piano' });
  form.fillFields();
  expect(form.getFieldsValue()).toEqual({ ...filled, birthDate: '', notes: 'Al primo piano' });
  // The note has 14 characters, and 14 + 186 makes 200. The counter must follow although filling a
  // text raises "fill" and not "change".
  await expect.element(page.getByText('186')).toBeVisible(); // characters left
});

test('a value waits for its entry in the list', async () => {
  const towns = new Collection();
  const field = new SelectField({ field: 'town', collection: towns, firstOptionEmpty: true });
  const late = new FormView({ model: new Model({ town: 'B' }) });
  late.el.append(field.render().el);
  document.body.replaceChildren(late.el);
  await vi.waitFor(() => expect(field.rendered).toBe(true));
  // The list has no entry B yet. The form is not filled a second time, so the field itself has to
  // keep the value until the entry arrives.
  late.fillFields();
  towns.set([{ id: 'A' }, { id: 'B' }]);
  await vi.waitFor(() => expect(late.getFieldsValue()).toEqual({ town: 'B' }));
});

test('each group of radio buttons has its own message', async () => {
  const names = ['Consegna', 'Fattura'];
  const groups = names.map(
    name => new RadioButtonsField({ field: name, label: name, invalid: true }),
  );
  const both = new FormView();
  both.el.append(...groups.map(group => group.render().el));
  document.body.replaceChildren(both.el);
  // The message lines exist only once the fields are drawn; before that `invalidateField` would
  // find nothing to write to.
  await vi.waitFor(() => expect(groups[1]!.rendered).toBe(true));
  for (const name of names) both.invalidateField(name, `Manca: ${name}`);
  for (const name of names) {
    const group = page.getByRole('radiogroup', { name });
    await expect.element(group).toHaveAccessibleDescription(`Manca: ${name}`);
  }
});

/** Until the form has scrolled to its end, has slid up and stands still. */
async function makeRoom() {
  const area = form.el.parentElement!;
  await vi.waitFor(() => {
    expect(form.keyboardRoom.shift).toBeGreaterThan(0);
    expect(area.scrollTop + area.clientHeight).toBeCloseTo(area.scrollHeight, 0);
  });
  // A transition still running would move the target of the next press.
  await Promise.all(form.el.getAnimations().map(({ finished }) => finished));
}

test('what is pressed below the focused field stays under the mouse and in sight', async () => {
  await userEvent.click(page.getByLabelText('Note'));
  await makeRoom();
  const consent = page.getByText('Acconsento', { exact: true });
  // Pressing takes the focus from the note, and the button is held for 200 ms. If the form slid
  // back in that time, the release would land on something else and the consent would not be
  // chosen.
  await userEvent.click(consent, { delay: 200 });
  expect(form.getFieldsValue().privacy).toBe('enabled');
  await vi.waitFor(() => expect(getComputedStyle(form.el).transform).toBe('none'));
  await expect.element(consent).toBeInViewport();
});

test('a focused field comes to the top, out of the way of the keyboard', async () => {
  const area = form.el.parentElement!;
  area.style.height = '500px';
  const focus = async (label: string, pause: number) => {
    const field = page.getByLabelText(label).element() as HTMLElement;
    field.focus();
    await new Promise(resolve => setTimeout(resolve, pause));
    return field;
  };
  // The second field takes the focus while the form still moves for the first.
  for (const [first, second] of [
    ['Note', 'Password'],
    ['Numero della carta', 'Note'],
    ['Password', 'Note'],
    ['Note', 'Data di nascita'],
  ] as const) {
    await focus(first, 100);
    const field = await focus(second, 400);
    await vi.waitFor(() => {
      // Both edges are measured on screen, so the distance includes scrolling as well as the slide
      // of the form.
      const top = field.getBoundingClientRect().top - area.getBoundingClientRect().top;
      expect(top, second).toBeCloseTo(60, 0);
    });
  }

  // `touchmove` makes the form blur its focused field, which ends the need for room.
  form.el.dispatchEvent(new Event('touchmove'));
  await vi.waitFor(() => expect(getComputedStyle(form.el).transform).toBe('none'));
  expect(document.activeElement).toBe(document.body);
});

test('a tablet shows the picker of a field without the room for a keyboard', async () => {
  form.isTablet = true;
  await userEvent.click(page.getByLabelText('Note'));
  await makeRoom();
  const province = page.getByLabelText(/^Provincia/);
  // On a tablet `onFocus` returns for a select before it calls `keep`, so the slide back that
  // leaving the note began is not stopped.
  (province.element() as HTMLElement).focus();
  await vi.waitFor(() => expect(getComputedStyle(form.el).transform).toBe('none'));
  await expect.element(province).toBeInViewport({ ratio: 1 });
});

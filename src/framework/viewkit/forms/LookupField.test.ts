/*
 * Works two lookup fields of the mounted example in a browser, by pointer and by keyboard, and
 * reads the outcome from the text of the field's button. One field has a long list with a search
 * box and takes several choices; the other has a short list and takes one.
 */
import { beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { mount } from '../../../examples/Example';
import { lookupExample } from '../../../examples/LookupExample';

beforeEach(() => void mount(lookupExample));

test('a long list is searched, and several choices come back to the field', async () => {
  await userEvent.click(page.getByRole('button', { name: 'Regioni' }));
  await userEvent.click(page.getByText('Molise'));
  // The words stand in the reverse order of the name, so this passes only if each word is looked
  // for by itself.
  await userEvent.fill(page.getByRole('searchbox'), 'romagna emilia');
  await expect.element(page.getByText('Lazio')).not.toBeInViewport();
  await userEvent.click(page.getByText('Emilia-Romagna').first());
  await userEvent.click(page.getByText('Fatto'));
  // Molise was chosen first but comes last: the field lists the chosen models in the order of its
  // collection, not in that of the taps.
  await expect
    .element(page.getByRole('button', { name: 'Regioni' }))
    .toHaveTextContent('Emilia-Romagna, Molise');
});

test('the keyboard alone chooses from a list', async () => {
  const field = page.getByRole('button', { name: 'Colore' });
  await expect.element(field).toBeVisible();
  field.element().focus();
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByRole('checkbox', { name: 'Nero' })).toBeInViewport();
  await userEvent.keyboard('{Tab}{Tab} ');
  await expect.element(field).toHaveTextContent('Colore Nero');
});

test('a short list has no search, and a single choice replaces the one before', async () => {
  const field = page.getByRole('button', { name: 'Colore' });
  await userEvent.click(field);
  await userEvent.click(page.getByText('Nero'));
  await expect.element(field).toHaveTextContent('Colore Nero');
  // Nothing here taps a button to close the page, so the single choice alone has to take the list
  // away.
  await expect.element(page.getByText('Bianco')).not.toBeInTheDocument();
  await userEvent.click(field);
  await expect.element(page.getByRole('searchbox')).not.toBeInTheDocument();
  await userEvent.click(page.getByText('Bianco'));
  await expect.element(field).toHaveTextContent('Colore Bianco');
});

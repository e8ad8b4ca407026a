/*
 * Tests the suggestion strip outside any page, with one instance and three bare inputs that all
 * tests share. `type` focuses an input, fills it and hands it over as an event's target; the held
 * requests are then answered by hand. Between tests the strip is hidden and the requests are
 * emptied, but its queries and last records stay.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { pubsub } from '#framework';
import { loadConfiguration } from '#shell';
import { holdRequests } from '../../../framework/requestsFixture';
import type { EgonRecord } from '../models/EgonAddresses';
import { SuggestionComponentView } from './SuggestionComponentView';

const requests = holdRequests();
loadConfiguration();

const strip = new SuggestionComponentView();
const inputs = Object.fromEntries(
  ['town', 'streetName', 'postalCode'].map(name => {
    const input = document.createElement('input');
    input.dataset.field = name;
    input.id = name;
    return [name, input];
  }),
);

beforeEach(() => {
  document.body.replaceChildren(...Object.values(inputs), strip.el);
  requests.length = 0;
  strip.hide();
});

function type(name: string, value: string, codes = {}) {
  const input = inputs[name]!;
  input.focus();
  input.value = value;
  strip.getSuggestions({ target: input } as unknown as Event, codes);
}

/**
 * The service wraps its answer as JSON text. The strip shows the first name; a report compares the
 * field's text with both.
 */
const towns = (...names: string[]) => ({
  value: JSON.stringify({
    LOC_AREA_OUT: { LOC: names.map(name => ({ DSXABBCNL: name, DSXOBJCNL: name })) },
  }),
});
const cells = () => [...strip.el.querySelectorAll('.cells button')].map(cell => cell.textContent);

// A postal code needs five characters, the others three, so '4012' and 'mi' ask nothing.
test.each([
  ['town', 'mi', {}, undefined],
  ['town', 'mil', { egonCodeProv: '3' }, 'searchType=locality&digit=mil&egonCode=3'],
  ['postalCode', '4012', {}, undefined],
  ['postalCode', '40121', { egonCodeProv: '3' }, 'searchType=zip&digit=40121'],
  ['streetName', 'rom', { egonCodeTown: '7' }, 'searchType=street&digit=rom&egonCode=7'],
])('"%s: %s" asks with %j for %s', (name, value, codes, query) => {
  type(name, value, codes);
  expect(requests.map(({ url }) => url.split('?')[1])).toEqual(query ? [query] : []);
});

test('the strip shows what the newest text has found, while its field has the focus', async () => {
  type('town', 'mila');
  type('town', 'bolo');
  // The newer text is answered first; the late answer for 'mila' must not replace Bologna.
  requests[1]!.answer(towns('Bologna'));
  requests[0]!.answer(towns('Milano'));
  await vi.waitFor(() => expect(cells()).toEqual(['Bologna']));

  const onReport = vi.fn();
  pubsub.once('suggestion-component:setAsNormalized', onReport);
  // The comparison ignores case, and the report names the input by its id.
  inputs.town!.value = 'bologna';
  strip.hide({ input: inputs.town! });
  expect(onReport).toHaveBeenCalledExactlyOnceWith({ field: 'town', present: true });

  type('town', 'tori');
  // The focus has moved to a field of another kind, so the towns stay hidden.
  inputs.streetName!.focus();
  requests[2]!.answer(towns('Torino'));
  await vi.waitFor(() => expect(cells()).toEqual([]));
});

// Either the name or the postal code is enough.
test.each<[EgonRecord, boolean]>([
  [{ DSXOBJCNL: 'Repubblica di San Marino' }, true],
  [{ DSXOBJCNL: 'Borgo', CDXZIP: '47895' }, true],
  [{ DSXOBJCNL: 'Rimini', CDXZIP: '47921' }, false],
])('%j lies in San Marino: %s', (record, isSanMarino) => {
  expect(strip.remapItem(record)).toMatchObject({ isSanMarino });
});

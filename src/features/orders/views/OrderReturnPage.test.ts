/*
 * Drives the return of a product through its three pages in a real browser, from the choice of
 * parcel and reason to the way of return and the description with pictures. Requests are held in a
 * shared list, and each test answers them by hand, so it decides when and how the server replies.
 * The helpers open a chosen page directly with the data that the earlier ones would have passed
 * on. Some constants stand below the tests that use them, which works because the tests run after
 * the module has been evaluated.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { recordOpenedPages } from '#platform';
import { holdRequests } from '../../../framework/requestsFixture';
import { User } from '../../account/models/User';
import { UserSelection } from '../models/UserSelection';
import { OrderReturnPage } from './OrderReturnPage';
import { OrderReturnStep2Page } from './OrderReturnStep2Page';
import { OrderReturnStep3Page } from './OrderReturnStep3Page';
import { answer, describeParcel, notices, openRequest, readBody } from './requestFixture';

/**
 * Oldest first: shift takes a request out to answer it, while at(-1) only looks at the latest.
 */
const requests = holdRequests();

const open = (record: object) =>
  openRequest(
    requests,
    record,
    (place, orderPageInstance) => new OrderReturnPage({ ...place, orderPageInstance }),
  );

const reason = (index: number) => page.getByLabelText('Motivo della richiesta').nth(index);

/**
 * The first option carries the label of the field itself, so it turns up in the expected lists
 * too.
 */
const listReasons = (index: number) =>
  [...(reason(index).element() as HTMLSelectElement).options].map(({ text }) => text);

test('one parcel is returned at a time; its reasons follow the order, and the choice stays', async () => {
  const parcels = [describeParcel(1), describeParcel(2, { selfWithdrawalable: true })];
  // Without reasons in the first answer, a parcel can be ticked but its list of reasons stays
  // disabled.
  const { model } = open(answer(parcels, { selfReturnReasons: [] }));
  await page.getByText('Restituisci prodotto').nth(0).click();
  await page.getByText('Restituisci prodotto').nth(1).click();
  // Ticking the second parcel has unticked the first.
  await expect.element(page.getByRole('radio').nth(0)).not.toBeChecked();
  await expect.element(reason(0)).toBeDisabled();

  // Stands in for a new reading of the order: the event is triggered by hand, so the page reacts
  // even if no attribute differs.
  const read = () => {
    model.parse(answer(parcels));
    model.trigger('change');
  };
  read();
  // This parcel is not marked selfWithdrawalable and gets one reason; the second parcel is, and
  // also offers the change of mind chosen next.
  await vi.waitFor(() => expect(listReasons(0)).toEqual(['Motivo della richiesta', 'È rotto']));
  await reason(1).selectOptions('Ci ho ripensato');
  // Read once more after the choice: the tick and the reason must survive the render, as the body
  // below shows.
  read();
  await page.getByRole('button', { name: 'Procedi' }).click();
  expect(readBody(requests.at(-1))).toEqual({
    orderCode: '7',
    lineNumber: 2,
    selfReturnReason: 'RETHINKING',
  });
});

test('a return for which the server offers nothing has failed', async () => {
  const { view, viewstack } = open(answer([describeParcel(1)]));
  await page.getByText('Restituisci prodotto').click();
  await reason(0).selectOptions('È rotto');
  await page.getByRole('button', { name: 'Procedi' }).click();
  // The request itself succeeds, but an answer without return modes leaves nowhere to go, so the
  // page reports a failure and stays.
  requests[0]!.answer(null);
  await vi.waitFor(() =>
    expect(notices).toEqual(['Si è verificato un errore durante la richiesta di reso. Riprova.']),
  );
  expect(viewstack.getView()).toBe(view);
});

test('a product whose return has arrived meanwhile can no longer be chosen', async () => {
  const { model } = open(answer([describeParcel(1)]));
  model.trackings.user = new User({ uid: 'eva@example.com' });
  await page.getByText('Restituisci prodotto').click();
  await reason(0).selectOptions('È rotto');
  const proceed = page.getByRole('button', { name: 'Procedi' });
  await proceed.click();
  // The answers must come in this order, as each later request is awaited after the one before it:
  // the refused return, the order read again, then the parcels.
  requests.shift()!.answer({}, 400);
  const returned = { selfReturnable: false, selfReturnStatus: 'Reso già richiesto' };
  (await vi.waitUntil(() => requests.shift())).answer(answer([describeParcel(1, returned)]));
  (await vi.waitUntil(() => requests.shift())).answer({}); // where the parcels are
  await expect.element(page.getByText('Reso già richiesto')).toBeVisible();
  // The button leaves a moment after the new status appears, because the page checks its choices
  // with a delay.
  await expect.element(proceed).not.toBeInTheDocument();
});

test('who goes back finds what was told, but for another reason begins anew', async () => {
  const { viewstack } = open(answer([describeParcel(1, { selfWithdrawalable: true })]));
  // Sends the choice of the first page and answers with the offer that opens the second.
  const begin = async () => {
    await page.getByRole('button', { name: 'Procedi' }).click();
    (await vi.waitUntil(() => requests.shift()))!.answer(orderReturnData);
  };
  const goOn = () => page.getByRole('button', { name: 'Continua' }).click();
  await page.getByText('Restituisci prodotto').click();
  await reason(0).selectOptions('È rotto');
  await begin();
  await page.getByText('Rimborso').click();
  await mode.selectOptions('Per posta');
  await goOn();
  await description.fill('Il vetro è rotto');
  (viewstack.getView() as OrderReturnStep3Page).onSelectedFile([describeFile('vetro.png')]);
  await expect.element(page.getByText('vetro.png')).toBeVisible();

  // Back on the second page, going on opens a new third page. The text and the file can only come
  // from the selection that the pages share.
  viewstack.popView();
  await goOn();
  await expect.element(description).toHaveValue('Il vetro è rotto');
  await expect.element(page.getByText('vetro.png')).toBeVisible();

  // Two steps back, from the third page to the second and from there to the first.
  for (const _step of [3, 2]) viewstack.popView();
  await begin();
  await expect.element(page.getByLabelText('Rimborso')).toBeChecked();
  await expect.element(mode).toHaveValue('POST');

  viewstack.popView();
  // The same parcel with another reason has a selection of its own, so no way of return is chosen
  // yet.
  await reason(0).selectOptions('Ci ho ripensato');
  await begin();
  await expect.element(mode).toHaveValue('');
});

// The first address is relative and resolves to the origin of the page. The second starts with two
// slashes and so names a host of its own. Its status also holds markup, which must appear as plain
// text.
test('only a label on the host of the shop is opened', async () => {
  const opened = recordOpenedPages();
  open(
    answer([
      describeParcel(1, { selfReturnable: false, selfReturnLabelUrl: 'etichette/1.pdf' }),
      describeParcel(2, {
        selfReturnable: false,
        selfReturnStatus: 'Reso <b>richiesto</b>',
        selfReturnLabelUrl: '//evil.example/2.pdf',
      }),
    ]),
  );
  await expect.element(page.getByText('Prodotto non restituibile')).toBeVisible();
  await expect.element(page.getByText('Reso <b>richiesto</b>')).toBeVisible();
  // The click needs exactly one match, so it also proves that the second parcel has no such
  // button.
  await page.getByRole('button', { name: "Scarica e stampa l'etichetta di reso" }).click();
  expect(opened).toEqual([[`${location.origin}/etichette/1.pdf`, '_system']]);
});

const returnPayload = { orderCode: '7', lineNumber: 2, selfReturnReason: 'DAMAGED_PRODUCT' };
const orderReturnData = {
  selfReturnModes: [
    { code: 'STORE', description: 'In negozio' },
    { code: 'POST', description: 'Per posta' },
  ],
  selfReturnRequest: { code: 'R1' },
};

/**
 * Opens the second page by itself; the fields of offer override those of the common answer.
 */
const openStep2 = (selfReturnReason: string, offer: object = {}) =>
  openRequest(
    requests,
    answer([]),
    (place, returnPageInstance) =>
      new OrderReturnStep2Page({
        ...place,
        returnPayload: { ...returnPayload, selfReturnReason },
        orderReturnData: { ...orderReturnData, ...offer },
        userSelection: new UserSelection(),
        returnPageInstance,
      }),
  );

const mode = page.getByLabelText('Scegli la modalità di ritiro merce');
const description = page.getByLabelText('Descrizione');

// For a withdrawal the second page is the last: it sends the request itself, with the code R1
// taken from the offer, and success leads back to the menu.
test('a withdrawal ends with the way that the product travels', async () => {
  const { menu, viewstack } = openStep2('RETHINKING', { isWithdrawal: true });
  await mode.selectOptions('Per posta');
  await expect.element(page.getByText('richiesta di recesso')).toBeVisible();
  await page.getByRole('button', { name: 'Invia' }).click();
  expect(readBody(requests.at(-1))).toEqual({
    ...returnPayload,
    selfReturnReason: 'RETHINKING',
    returnType: 'WITHDRAWAL',
    returnSelfMethod: 'POST',
    selfReturnRequestCode: 'R1',
  });
  requests[0]!.answer({});
  await vi.waitFor(() => expect(viewstack.getView()).toBe(menu));
});

test('any other return asks for refund or exchange first, and goes on', async () => {
  const { view, viewstack } = openStep2('DAMAGED_PRODUCT', { isSelfExchangeable: false });
  // The way of return can be chosen only after refund or exchange, and here exchange is not on
  // offer.
  await expect.element(mode).toBeDisabled();
  await expect.element(page.getByText('sostituzione')).not.toBeInTheDocument();
  await page.getByText('Rimborso').click();
  await mode.selectOptions('Per posta');
  await expect.element(page.getByText('uffici postali')).toBeVisible();
  await mode.selectOptions('In negozio');
  await expect.element(page.getByText('uffici postali')).not.toBeInTheDocument();
  await page.getByRole('button', { name: 'Continua' }).click();
  expect(viewstack.getView()).not.toBe(view);
  // Going on to the third page sends nothing yet.
  expect(requests).toEqual([]);
});

/**
 * The selection is filled in beforehand, as the second page would have left it, and its return
 * type reaches the body that is sent.
 */
const openStep3 = (selfReturnReason: string) =>
  openRequest(
    requests,
    answer([]),
    (place, returnPageInstance) =>
      new OrderReturnStep3Page({
        ...place,
        returnPayload: { ...returnPayload, selfReturnReason },
        orderReturnData,
        returnPageInstance,
        userSelection: new UserSelection({ returnType: 'EXCHANGE', returnSelfMethod: 'STORE' }),
      }),
  );

/**
 * The text defaults to the name, so the expected content of a file is simply btoa of its name.
 */
const describeFile = (name: string, text = name, type = 'image/png') =>
  new File([text], name, { type });

test('a damage is told in words and pictures, which are sent as they are', async () => {
  const { view } = openStep3('DAMAGED_PRODUCT');
  const send = page.getByRole('button', { name: 'Invia' });
  await send.click();
  // Both faults come in one notice, parted by a line break.
  const missing =
    'Il campo descrizione è obbligatorio.\nCarica uno o più file da prima di procedere.';
  expect(notices).toEqual([missing]);
  // A single space is enough as a description and is sent unchanged.
  await description.fill(' ');
  view.onSelectedFile([describeFile('uno.png'), describeFile('due.png'), describeFile('tre.png')]);
  const remove = page.getByRole('button', { name: 'Elimina file' });
  await expect.element(remove).toHaveLength(3);
  // Holds the third button itself, to compare it after the second file is gone.
  const [, , last] = remove.elements();
  await remove.nth(1).click();
  await expect.element(page.getByText('due.png')).not.toBeInTheDocument();
  expect(remove.elements()[1]).toBe(last); // by that a second tap is known to meet another file
  await send.click();
  // The first request is still unanswered here, so the second click must not add another.
  await send.click();
  expect(requests).toHaveLength(1);
  expect(readBody(requests.at(-1))).toMatchObject({
    returnType: 'EXCHANGE',
    description: ' ',
    attachments: [
      { filename: 'uno.png', contentType: 'image/png', file: btoa('uno.png') },
      { filename: 'tre.png', file: btoa('tre.png') },
    ],
  });
});

test('what does not work needs no pictures', async () => {
  openStep3('NOT_WORKING_PRODUCT');
  await description.fill('Non si accende');
  await page.getByRole('button', { name: 'Invia' }).click();
  expect(readBody(requests.at(-1))).not.toHaveProperty('attachments');
  await expect.element(page.getByText('Scegli file')).not.toBeInTheDocument();
});

test('refuses files that are too many, too big or of another kind', async () => {
  const { view } = openStep3('DAMAGED_PRODUCT');
  // 10 × 1024 × 1024 = 10485760 bytes. A file of exactly that size is refused, one byte less is
  // accepted.
  const limit = 10 * 1024 * 1024;
  view.onSelectedFile([
    describeFile('grande.png', 'x'.repeat(limit)),
    describeFile('giusto.png', 'x'.repeat(limit - 1)),
    describeFile('foto.bmp', '', 'image/bmp'),
  ]);
  // One file is already accepted, so ten more would make 11: the limit is reported and the list
  // ends at 10.
  view.onSelectedFile(Array.from({ length: 10 }, (_, index) => describeFile(`${index}.png`)));
  expect(notices).toEqual([
    'Attenzione, i file non possono superare i 10MB',
    'Attenzione, assicurati di aver caricato file con un formato accettato',
    'Attenzione, non puoi caricare più di 10 file',
  ]);
  // The notices are there at once, but the list has to be waited for.
  await vi.waitFor(() => expect(document.querySelectorAll('li')).toHaveLength(10));
});

test('a file that cannot be read does not count', async () => {
  const { view } = openStep3('DAMAGED_PRODUCT');
  // Fails at once instead of reading. It has to be a plain function, since it needs the reader as
  // its this.
  const read = vi.spyOn(FileReader.prototype, 'readAsDataURL').mockImplementation(function (
    this: FileReader,
  ) {
    this.onerror!(new ProgressEvent('error') as ProgressEvent<FileReader>);
  });
  view.onSelectedFile([describeFile('perso.png')]);
  read.mockRestore();
  await vi.waitFor(() => expect(notices).toHaveLength(1));
  await expect.element(page.getByText('Nessun file selezionato')).toBeVisible();
});

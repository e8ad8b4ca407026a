/*
 * Checks that a picture given as a data address is shared as a file, named after the subject.
 */
import { expect, test, vi } from 'vitest';
import { createShareSheet } from './shareSheet';

test('a picture that the app has made is sent as a file', async () => {
  const share = vi.fn(async (_content: ShareData) => {});
  Object.assign(navigator, { share, canShare: () => true });
  // Twelve base64 characters, one of them padding, make 8 bytes.
  const files = ['data:image/png;base64,iVBORw0KGgo='];
  await createShareSheet().open({ subject: 'Screenshot', files });
  const [file] = share.mock.calls[0]![0].files!;
  expect([file!.name, file!.type, file!.size]).toEqual(['Screenshot.png', 'image/png', 8]);
});

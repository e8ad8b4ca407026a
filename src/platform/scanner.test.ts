/*
 * Runs the scanner with a refused camera: `prepare` then depends on `canType`, and `stop` ends a
 * waiting scan without a code.
 */
import { expect, test, vi } from 'vitest';
import { createScanner } from './scanner';

test('without a camera the code is typed, until the scan is stopped', async () => {
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockRejectedValue(new Error('no camera'));
  const scanner = createScanner();
  const answers = [scanner.prepare(), scanner.prepare({ canType: false })];
  expect(await Promise.all(answers)).toEqual([true, false]);
  const answer = scanner.scan('EAN_13');
  // Stopping before the dialog shows would end the scan on another path.
  await vi.waitFor(() => expect(document.querySelector('dialog')).not.toBeNull());
  scanner.stop();
  expect(await answer).toBeUndefined();
  expect(document.querySelector('dialog')).toBeNull();
});

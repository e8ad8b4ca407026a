/*
 * Requests models from the shop, loads them as glTF and measures the box around the whole scene,
 * to see that they rest on the floor and have the expected size.
 */
import { Box3, Vector3 } from 'three';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { expect, test } from 'vitest';
import { shop } from '../server.ts';

test.each([
  ['a TV of 65 inches', 'GOL65W8.glb', [145, 90, 26]],
  ['a washing machine', 'CANCSTG372D01.usdz', [60, 85, 60]],
  ['a fridge', 'SAMRF56N9740SR.glb', [60, 186, 70]],
  ['a small fridge', 'SMEFAB5RUJ2.glb', [40, 72, 60]],
  ['a notebook', 'HEW13AP0000NL.glb', [31, 22, 30]],
])('%s stands on the floor in its true size', async (_case, name, size) => {
  const response = await shop.request(`/online/_ui/models/${name}`);
  const model = await new GLTFLoader().parseAsync(await response.arrayBuffer(), '');
  const box = new Box3().setFromObject(model.scene);
  expect(box.min.y).toBeCloseTo(0);
  const sides = box.getSize(new Vector3()).toArray();
  for (const [index, side] of sides.entries()) {
    // The model is in metres and the table in centimetres. Handles and other parts may stick out,
    // so a side may differ by less than 6 cm either way.
    expect(Math.abs(side * 100 - size[index]!), `side ${index}`).toBeLessThan(6);
  }
});

test('the others have no model', async () => {
  expect((await shop.request('/online/_ui/models/NUB210154.glb')).status).toBe(404);
});

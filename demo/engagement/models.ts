import { Hono } from 'hono';
import { findProduct } from '../catalogue/assortment/catalogue.ts';

/** Real iPhones get another format under their address. The app in a browser reads only this one. */
export const models = new Hono().get('/:name{[A-Z0-9]+\\.(glb|usdz)}', async context => {
  const [code] = context.req.param('name').split('.');
  const product = findProduct(code!);
  const { createModel } = await import('./models/createModel.ts'); // its library takes long to load
  const model = product?.has3dModel && createModel(product);
  if (!model) return context.notFound();
  return context.body(await model.arrayBuffer(), 200, {
    'Content-Type': 'model/gltf-binary',
    'Content-Length': String(model.size),
    'Cache-Control': 'public, max-age=86400',
  });
});

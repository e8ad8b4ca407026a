/*
 * Serves a small Italian web page about a product through one Hono route. The handler finds the
 * product by the ean in the address, writePage fills a template with its texts, and the images are
 * links to picture paths, not embedded drawings.
 */
import { Hono } from 'hono';
import { getPicturePath } from './assortment/baseRecord.ts';
import { products } from './assortment/catalogue.ts';
import type { Product } from './assortment/product.ts';
import { distributor } from './assortment/productRecord.ts';
import { getDepartmentColor } from './pictures/productPictures.ts';

/** Not every maker has made a presentation. */
export function hasPresentation({ variant }: Product) {
  // Variants 0, 3 and 6 have none; 1, 2, 4 and 5 do.
  return variant % 3 > 0;
}

/**
 * The header takes the department's colour, the same one that the package picture uses.
 */
const writePage = (product: Product) => `
  <!doctype html>
  <html lang="it">
    <meta name="viewport" content="width=device-width">
    <title>${product.title}</title>
    <style>
      body { margin: 0; color: #2b2630; font: 16px/1.5 Montserrat, sans-serif }
      header { padding: 32px 24px; background: ${getDepartmentColor(product)}; text-align: center }
      h1 { margin: 0 0 8px; font-size: 24px }
      img { max-width: 100% }
      header img { width: 260px }
      section { max-width: 640px; margin: auto; padding: 24px }
      li { margin: 8px 0 }
      a { color: #b85a00 }
    </style>
    <header>
      <img src="${getPicturePath(product)}" alt="">
      <h1>${product.brand}</h1>
      ${product.kind.text}
    </header>
    <section>
      <h2>Pensato per casa tua</h2>
      <img src="${getPicturePath(product, 'ambiente')}" alt="">
      <ul>${product.features.map(({ label, text }) => `<li><b>${label}</b>: ${text}</li>`).join('')}</ul>
      <a href="/online/_ui/documents/${product.code}/manuale.pdf" target="_blank">Scarica il manuale</a>
    </section>
  </html>`;

/** What the makers say of their products, as a company shows it to the shoppers of many retailers. */
export const presentations = new Hono().get('/delivery/mobile/show/:shop/it/:ean', context => {
  const { shop, ean } = context.req.param();
  // The ean is compared as text, and the first match wins.
  const product = products.find(other => other.ean === ean);
  // A different shop and an unknown ean get the same answer, not found.
  if (shop !== distributor || !product) return context.notFound();
  // Trimming removes the line break before the doctype that the template starts with.
  return context.html(writePage(product).trim());
});

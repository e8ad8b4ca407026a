/*
 * Plays the review service with two routes: JSON behind Basic credentials, and a page of HTML.
 * Both find the product by its code and take its opinions from listReviews. They differ for an
 * unknown code: the first still answers, with an empty list, and the second gives a 404.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';
import config from '../../config/config.json' with { type: 'json' };
import type { RevooAnswer } from '../../src/features/catalogue/models/RevooReviews';
import { fail } from '../errors.ts';
import settings from '../settings.json' with { type: 'json' };
import { webPage } from '../webPage.ts';
import { findProduct } from './assortment/catalogue.ts';
import { countReviews, listReviews, rateAspects } from './assortment/reviews.ts';

const { REEVOO_USER, REEVOO_PASSWORD } = settings.secrets;
/**
 * Built once at load; a request has to send exactly this header, scheme included.
 */
const account = `Basic ${btoa(`${REEVOO_USER}:${REEVOO_PASSWORD}`)}`;

const policy = {
  text: `
    <p>Le recensioni sono raccolte da un servizio indipendente, che scrive a chi ha comprato il
    prodotto qualche settimana dopo la consegna.</p>
    <p>Sono pubblicate <b>tutte</b>, positive e negative, così come arrivano: restano fuori solo i
    testi offensivi o che parlano d'altro.</p>`,
  url: '/online/politica-delle-recensioni',
};

/** Below the name that the service has for the retailer. */
const path = `${config.REEVOO_TRKREF}/products/:code`;

/** An outside service that asks buyers what they think of a product. */
export const reviews = new Hono()
  .get(`/v4/${path}/reviews`, context => {
    if (context.req.header('Authorization') !== account) return fail(context, 401, 'Unauthorized');
    const product = findProduct(context.req.param('code')!);
    // This is already the full answer for a product that is unknown or has no rating: no reviews,
    // the policy, and no summary.
    const answer: RevooAnswer = { reviews: [], policy };
    if (product?.rating) {
      const { rating } = product;
      // The cut to 20 concerns the list alone; the count in the summary comes from countReviews.
      answer.reviews = listReviews(product).slice(0, 20);
      answer.summary = {
        rating: {
          rating,
          product: { count: countReviews(product), attributes: rateAspects(product) },
        },
      };
    }
    return context.json(answer);
  })
  .get(`/partner/${path}`, context => {
    const product = findProduct(context.req.param('code')!);
    if (!product) return context.notFound();
    // The html tag escapes plain strings put into it. The items are made by the same tag, so the
    // list below takes them as markup.
    const items = listReviews(product).map(
      ({ products: [opinion], customer }) => html`
      <li>
        <b>${opinion!.rating.rating} su 5</b> ${customer.display_name}
        <p>${opinion!.review}</p>
      </li>`,
    );
    return context.html(webPage(`Recensioni di ${product.title}`, html`<ul>${items}</ul>`));
  });

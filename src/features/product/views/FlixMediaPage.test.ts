/*
 * Puts a PDF link into the frame of a rendered page, with Android feigned, and checks that a click
 * hands its address to the platform's in-app browser. That browser is replaced by a function that
 * collects addresses in `opened`.
 */
import { expect, test, vi } from 'vitest';
import { type Context, context, device, Network, State, ViewStack } from '#framework';
import { recordPlatform } from '#platform';
import { Configuration, loadConfiguration } from '#shell';
import { ComparedProducts } from '../../catalogue/models/ComparedProducts';
import { Product } from '../../catalogue/models/Product';
import { FlixMediaPage } from './FlixMediaPage';

test('Android, which shows no PDF in a frame, opens those of a presentation outside the app', async () => {
  loadConfiguration();
  Object.assign(context, {
    configuration: new Configuration(),
    network: new Network(context),
    collections: { comparedProducts: new ComparedProducts() },
  } as object as Context);
  const opened: string[] = [];
  recordPlatform({ inAppBrowser: { open: ((url: string) => opened.push(url)) as never } });
  vi.spyOn(device, 'isAndroid').mockReturnValue(true);

  const model = new Product({ code: 'A1' } as object, { parse: true });
  // A blank frame takes the origin of the page around it, which lets the test reach
  // `contentDocument` and add a link.
  vi.spyOn(model, 'getFlixmediaUrl').mockReturnValue('about:blank');
  const state = new State({ viewstack: new ViewStack() });
  const look = { classNameByCategory: '', primaryColor: '' };
  const page = new FlixMediaPage({ state, model, animated: false, ...look });
  document.body.replaceChildren(page.render().el);

  const frame = await vi.waitUntil(() => document.querySelector('iframe'));
  const link = document.createElement('a');
  link.href = 'https://maker.example/guida.pdf';
  frame.contentDocument!.body.append(link);
  // The page attaches its click handlers on `load`, so the link has to be in the frame before this
  // event.
  frame.dispatchEvent(new Event('load'));
  link.click();
  expect(opened).toEqual(['https://maker.example/guida.pdf']);
});

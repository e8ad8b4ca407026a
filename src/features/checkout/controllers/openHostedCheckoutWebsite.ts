import { __, context, device, env, readRecord } from '#framework';
import { openWithInAppBrowser, platform } from '#platform';
import { readUrl } from '#shell';
import { UserCancelError } from '../models/openOrder';
import type { PlaceOrder } from '../models/PlaceOrder';

type ReturnCallback = (error?: Error | null, hostedCheckoutId?: string, returnMac?: string) => void;

/** What a page of the payment provider may say to the app. */
interface PageMessage {
  /** The shopper wants to read something on the shop's web site. */
  openLink?: string;
  type?: 'backToCart';
  /** The return page tells where it is. */
  url?: string;
}

const wholeScreen = [
  'toolbar=no',
  'presentationstyle=fullscreen',
  'footer=no',
  'navigationbuttoncolor=#50475e',
  'hidespinner=no',
  'hidenavigationbuttons=yes',
  'location=no',
  'zoom=no',
  'width=320',
  'height=600',
  'top=400',
  'left=600',
].join();

/** The provider's page for instalments hides its own buttons behind the bar of an iPhone. */
const lowerPage =
  '#klarna-payments-device-recognition + *, #payment-cancel-dialog-light { max-height: 93%; }';

/** Where the payment provider sends the shopper in the end. A browser has no page but the app's. */
export function getReturnUrl() {
  return platform.inAppBrowser
    ? env.INGENICO_RETURN_URL
    : new URL('ingenico.html', document.baseURI).href;
}

/** Shows the provider's page until the shopper has paid there, or has left it. Answers once. */
export function openHostedCheckoutWebsite(order: PlaceOrder, callback: ReturnCallback) {
  const { postUrl } = order.get('paymentData') ?? {};
  if (!postUrl) return callback(new Error('redirectUrl is not defined'));

  const isIos = device.isIos();
  const isKlarna = order.get('paymentModeCode') === env.PAYMENT_METHODS.INGENICO_KLARNA;
  const options =
    isIos && isKlarna ? `location=no,closebuttoncaption=${__('Chiudi')}` : wholeScreen;
  const page = openWithInAppBrowser(postUrl, '_blank', options);

  let isOver = false;
  const finish: ReturnCallback = (...answer) => {
    if (isOver) return;
    isOver = true;
    callback(...answer);
  };
  const comeBack = (address: string) => {
    const { search, searchParams } = new URL(address);
    const [id, mac] = ['hostedCheckoutId', 'RETURNMAC'].map(name => searchParams.get(name) ?? '');
    if (search) finish(null, id, mac);
    else finish(new Error('No return parameters available'));
    page.close();
  };

  page.addEventListener('loadstart', ({ url }) => {
    if (isReturnUrl(url)) comeBack(url);
  });
  page.addEventListener('loadstop', () => {
    if (!isIos) return;
    const host = new URL(env.WEB_SITE_URL).hostname;
    page.executeScript({ code: `(${sendLinksToApp})(${JSON.stringify(host)})` });
    if (!isKlarna) return;
    page.insertCSS({ code: lowerPage });
    page.show();
  });
  page.addEventListener('exit', () => finish(new UserCancelError()));
  page.addEventListener('message', ({ data, origin }) => {
    const message = (typeof data === 'string' ? readRecord(data) : data) as PageMessage | undefined;
    if (message?.openLink) openShopPage(message.openLink);
    if (message?.type === 'backToCart') {
      page.close();
      context.page.navigate('cart', { trigger: true });
    }
    // Any page in the window could claim that it is the end of the payment.
    if (origin === location.origin && isReturnUrl(message?.url)) comeBack(message.url);
  });
}

/** Port, query and fragment don't matter. */
function isReturnUrl(address: string | undefined): address is string {
  const withoutPort = ({ protocol, hostname, pathname }: URL) =>
    `${protocol}//${hostname}${pathname}`;
  const url = readUrl(address ?? '');
  return url !== undefined && withoutPort(url) === withoutPort(new URL(getReturnUrl()));
}

function openShopPage(address: string) {
  const url = readUrl(address);
  const isOfShop = url?.hostname === new URL(env.WEB_SITE_URL).hostname;
  if (url?.protocol === 'https:' && isOfShop) window.open(address);
}

/** Runs inside the provider's page, which must not lead away: links to the shop open beside it. */
function sendLinksToApp(shopHost: string) {
  for (const link of document.links) {
    link.onclick = event => {
      event.preventDefault();
      if (link.hostname !== shopHost) return;
      const { webkit } = window as {
        webkit?: { messageHandlers: Record<string, { postMessage(text: string): void }> };
      };
      const channel = webkit?.messageHandlers.inAppBrowser;
      if (!channel) {
        console.warn('The page has no channel to the app');
        throw new Error('The page has no channel to the app');
      }
      channel.postMessage(JSON.stringify({ openLink: link.href }));
    };
  }
}

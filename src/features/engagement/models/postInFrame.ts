import { REQUEST_TIME } from '#framework';

const frameName = 'email-support-iframe';

/** An empty page of the app: whoever takes the form leads the frame back to it. */
export function getReturnAddress() {
  return new URL('support-sent.html', document.baseURI).href;
}

/**
 * Posts a form to another host, whose answer no page may read: all that shows is whether the frame
 * comes back in time.
 */
export async function postInFrame(address: string, fields: Record<string, string>) {
  const frame = await openFrame();
  const form = createForm(address, { ...fields, retURL: getReturnAddress() });
  const returning = waitForLoad(frame, () => isBack(frame));
  document.body.append(form);
  form.submit();
  form.remove(); // it holds the shopper's data
  await returning;
}

async function openFrame() {
  const known = document.querySelector<HTMLIFrameElement>(`#${frameName}`);
  if (known) return known;
  const frame = document.createElement('iframe');
  Object.assign(frame, { id: frameName, name: frameName, hidden: true, src: getReturnAddress() });
  const loading = waitForLoad(frame, () => true);
  document.body.append(frame);
  await loading;
  return frame;
}

function createForm(address: string, fields: Record<string, string>) {
  const form = document.createElement('form');
  Object.assign(form, { method: 'POST', action: address, target: frameName, hidden: true });
  for (const [name, value] of Object.entries(fields)) {
    const input = document.createElement('input');
    Object.assign(input, { type: 'hidden', name, value });
    form.append(input);
  }
  return form;
}

function isBack({ contentDocument }: HTMLIFrameElement) {
  // No other host can lead back to an app that isn't served by one.
  return !location.protocol.startsWith('http') || contentDocument?.URL === getReturnAddress();
}

function waitForLoad(frame: HTMLIFrameElement, isExpected: () => boolean) {
  return new Promise<void>((resolve, reject) => {
    const onLoad = () => isExpected() && end(resolve);
    const timer = setTimeout(() => end(reject), REQUEST_TIME);
    const end = (settle: () => void) => {
      clearTimeout(timer);
      frame.removeEventListener('load', onLoad);
      settle();
    };
    frame.addEventListener('load', onLoad);
  });
}

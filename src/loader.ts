import { credentialStore, installPlatform, platform } from '#platform';
import './framework/styles/fonts.css';

// Shows the boot placeholder, waits for the device and starts the app.
// Links that arrive meanwhile are parked here; the latest wins.

window.__start = Date.now();
window.__nativeLog = { log: console.log, warn: console.warn, error: console.error };

const placeholder = document.getElementById('boot-placeholder')!;
let parkedLink: string | undefined;
const parkLink = (address: string) => {
  parkedLink = address;
};
window.handleOpenURL = parkLink;

// On the placeholder alone: what stands above it, such as the first slides, is there to be touched.
const touches = ['touchstart', 'touchmove', 'touchend'];
const blockTouch = (event: Event) => {
  event.preventDefault();
  event.stopPropagation();
};
for (const type of touches) placeholder.addEventListener(type, blockTouch, { passive: false });

window.removeBootPlaceholder = () => {
  if (window.AppBoot) return;
  setTimeout(() => {
    requestAnimationFrame(() => {
      window.AppBoot = true;
      placeholder.remove();
      document.dispatchEvent(new Event('boot:end'));
    });
  }, 300);
};

// Draws without the help of the app's code: that may be what failed.
window.reportFailedStart = () => {
  const [text, button] = [document.createElement('p'), document.createElement('button')];
  text.textContent = 'Non siamo riusciti ad aprire il negozio. Controlla la connessione e riprova.';
  button.textContent = 'Riprova';
  button.onclick = () => location.reload();
  placeholder.role = 'alert';
  placeholder.ariaLabel = null;
  placeholder.querySelector('.content')!.replaceChildren(text, button);
  for (const type of touches) placeholder.removeEventListener(type, blockTouch);
};

function shapePlaceholder() {
  const { userAgent } = navigator;
  const notchedHeights = [2436, 2688, 1792, 2778, 2532];
  const diagonal = Math.hypot(innerWidth, innerHeight) / 160;
  placeholder.classList.toggle('android', /android/i.test(userAgent));
  placeholder.classList.toggle('tablet', diagonal >= 6.5);
  if (/iphone|ipod/i.test(userAgent) && notchedHeights.includes(screen.height * devicePixelRatio)) {
    placeholder.style.top = '20px';
  }
}

async function startApp() {
  // The app asks the device what it is as soon as its code runs, so the device comes first.
  installPlatform(location.search);
  const code = import('./main');
  const secrets = credentialStore.open(); // the boot needs them as soon as the code
  const { runtime } = platform;
  if (runtime) {
    await new Promise<void>(resolve => runtime.onReady(resolve));
    window.__deviceReady = Date.now() - window.__start;
  }
  const [{ start }] = await Promise.all([code, secrets]);
  start();
  if (parkedLink === undefined) return;
  const link = parkedLink;
  parkedLink = undefined;
  setTimeout(() => window.handleOpenURL(link), 100);
}

shapePlaceholder();
window.addEventListener('load', () => {
  window.__end = Date.now() - window.__start;
});

// The boot waits for the fonts, so they come beside the code.
for (const font of document.fonts) font.load().catch(() => {});

startApp().catch(error => {
  reportError(error);
  window.reportFailedStart();
});

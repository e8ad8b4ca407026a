import { installPlatform, platform } from './platform';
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

const touches = ['touchstart', 'touchmove', 'touchend'];
const blockTouch = (event: Event) => {
  event.preventDefault();
  event.stopPropagation();
};
for (const type of touches) document.addEventListener(type, blockTouch, { passive: false });

window.removeBootPlaceholder = () => {
  if (window.AppBoot) return;
  setTimeout(() => {
    requestAnimationFrame(() => {
      window.AppBoot = true;
      placeholder.remove();
      for (const type of touches) document.removeEventListener(type, blockTouch);
    });
  }, 300);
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

async function startApp(code: Promise<typeof import('./main')>) {
  const { start } = await code;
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

// The app asks the device what it is as soon as its code runs, so the device comes first.
installPlatform(location.search);
const code = import('./main');
if (platform.runtime) {
  platform.runtime.onReady(() => {
    window.__deviceReady = Date.now() - window.__start;
    startApp(code);
  });
} else {
  startApp(code);
}

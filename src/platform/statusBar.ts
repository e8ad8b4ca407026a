/** The strip with clock and battery. A device may lack some of its operations. */
export interface StatusBar {
  overlaysWebView?(overlays: boolean): void;
  styleDefault?(): void;
  styleLightContent?(): void;
  styleBlackTranslucent?(): void;
  styleBlackOpaque?(): void;
  backgroundColorByName?(name: string): void;
  backgroundColorByHexString?(color: string): void;
  hide?(): void;
  show?(): void;
  onTap(listener: () => void): void;
}

/** A browser chooses the style by itself, from the colour. */
export function createStatusBar(): StatusBar {
  return {
    backgroundColorByName: setThemeColor,
    backgroundColorByHexString: setThemeColor,
    onTap: listenToHomeKey,
  };
}

function setThemeColor(color: string) {
  let meta = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]');
  if (!meta) {
    meta = document.createElement('meta');
    meta.name = 'theme-color';
    document.head.append(meta);
  }
  meta.content = color;
}

/** The tap leads to the top of a page, as this key does on a keyboard. */
function listenToHomeKey(listener: () => void) {
  document.addEventListener('keydown', event => {
    const isTyping = event.target instanceof Element && event.target.matches('input, textarea');
    if (event.key === 'Home' && !isTyping) listener();
  });
}

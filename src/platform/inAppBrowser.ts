/** Shows a web page without leaving the app. */
export const inAppBrowser = {
  /** The options are "name=value" pairs with commas between them. */
  open(url: string, target = '_blank', options = ''): Window | null {
    return window.open(url, target, options);
  },
};

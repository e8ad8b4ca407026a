import { ButtonShareView, type ButtonShareViewOptions } from '#buttons';
import { toPlainText } from '#shell';
import type { BannerView } from './BannerView';

/** Hands a banner on, when it has an address for that. */
export function addShareButton(
  banner: BannerView,
  message = banner.model.get('title'),
  files: string | string[] = banner.model.get('backgroundImage')?.url ?? [],
) {
  const { title, appShareUrl: url } = banner.model.attributes;
  if (!url) return undefined;
  return createShareButton(banner, { subject: toPlainText(title), message, files, url });
}

/** Hands on what a banner shows: its product, for instance. */
export function createShareButton(
  banner: BannerView,
  { subject, message, ...content }: ButtonShareViewOptions,
) {
  const button = new ButtonShareView({
    ...content,
    subject,
    message: toPlainText(message),
    chooserTitle: subject,
  });
  banner.addSubView('buttonShare', button);
  return button.render().el;
}

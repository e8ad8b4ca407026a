/*
 * Puts a share button into a banner as its subview and returns the button's element, or undefined
 * when `appShareUrl` is empty or missing.
 */
import { ButtonShareView } from '../../buttons';
import { toPlainText } from '../../shell';
import type { BannerView } from './BannerView';

/** Hands a banner on, when it has an address for that. */
export function addShareButton(
  banner: BannerView,
  message = banner.model.get('title'),
  files: string | string[] = banner.model.get('backgroundImage')?.url ?? [],
) {
  const { title, appShareUrl: url } = banner.model.attributes;
  if (!url) return undefined;
  // One plain text serves as both subject and chooser title.
  const subject = toPlainText(title);
  const button = new ButtonShareView({
    subject,
    message: toPlainText(message),
    files,
    url,
    chooserTitle: subject,
  });
  banner.addSubView('buttonShare', button);
  return button.render().el;
}

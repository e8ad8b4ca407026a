import { ViewStack } from '#framework';
import './createLayer.css';

/**
 * A stack of its own above the whole app, also above the placeholder of the start. No route takes
 * away what stands there.
 */
export function createLayer(className: string) {
  const layer = new ViewStack({ className: `layer ${className}` });
  document.body.append(layer.el);
  return layer;
}

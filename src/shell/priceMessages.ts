import { context } from '#framework';
import { storage } from '#platform';

/** The server's texts about crossed-out prices: the line over a list, and the whole explanation. */
type MessageKey = 'app:plpDynamicMsg' | 'app:plpModalContent';

export function getDynamicPLPMessage(key: MessageKey) {
  return context.settings.get(key, '');
}

export function setDynamicPLPMessage(key: MessageKey, text: string) {
  storage.set(key, text);
}

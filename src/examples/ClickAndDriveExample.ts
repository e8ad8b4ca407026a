import { openClickAndDriveModal } from '../features/stores';
import type { ScreenExample } from './Example';

/** Opened from an order, or by a link to it. This order is Giulia's: she must have signed in. */
export const clickAndDriveExample: ScreenExample = {
  title: 'ClickAndDriveModal',
  open: () => openClickAndDriveModal('1989994'),
};

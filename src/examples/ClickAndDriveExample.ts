import { openClickAndDriveModal } from '../features/stores';
import type { ScreenExample } from './Example';

/** Opened from an order, or by a link to it. */
export const clickAndDriveExample: ScreenExample = {
  title: 'ClickAndDriveModal',
  open: () => openClickAndDriveModal('1000017'),
};

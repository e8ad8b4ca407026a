import { email } from '../features/engagement';
import type { ScreenExample } from './Example';

/** Shoppers are asked to chat instead. */
export const emailSupportExample: ScreenExample = { title: 'EmailSupportPage', open: email };

import { AppModel } from '#framework';
import type { Attachment, ReturnType } from './CancelReturnOrder';

export interface SelectedFile extends Omit<Attachment, 'file'> {
  /** Missing until it has been read. */
  file: string | null;
}

interface UserSelectionAttributes {
  /** What the shopper wants for the product, and how it travels. */
  returnType?: ReturnType;
  returnSelfMethod?: string | null;
  /** What is wrong with it, in words and pictures. */
  description: string;
  selectedFilesList: SelectedFile[];
}

/** What a shopper tells of a return, page by page. Who goes a step back, and on again, finds it all. */
export class UserSelection extends AppModel<UserSelectionAttributes> {
  defaults(): UserSelectionAttributes {
    return { description: '', selectedFilesList: [] };
  }
}

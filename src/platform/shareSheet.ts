import { browserDialogs } from './dialogs';

export interface SharedContent {
  message?: string;
  subject?: string;
  /** Addresses, also of pictures that the app has made. */
  files?: string[];
  url?: string;
  /** What Android writes above the programs to choose from. */
  chooserTitle?: string;
}

/** The phone's own choice of people and programs to send something to. */
export interface ShareSheet {
  /** Ends with the sheet, and fails when nothing was sent. */
  open(content: SharedContent): Promise<void>;
}

/** A browser shares the text and the link. One that has no such sheet offers to copy the link. */
export function createShareSheet(): ShareSheet {
  return {
    async open({ message, subject, files: [file] = [], url }) {
      if (file?.startsWith('data:')) {
        const { sharePicture } = await import('./sharePicture');
        await sharePicture(file, subject);
      } else if (navigator.share) await navigator.share({ title: subject, text: message, url });
      else await copyLink(message, url);
    },
  };
}

function copyLink(message = '', url = '') {
  return new Promise<void>((resolve, reject) => {
    const copy = (buttonIndex: number) => {
      if (buttonIndex === 2) navigator.clipboard.writeText(url).then(resolve, reject);
      else reject();
    };
    const buttons = ['Annulla', 'Copia il link'];
    browserDialogs.confirm(`${message}\n${url}`.trim(), copy, 'Condividi', buttons);
  });
}

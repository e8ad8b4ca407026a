import { html, nothing, render } from 'lit-html';
import './dialogs.css';

/** The system's own dialogs. A call returns at once; the callback follows when the user closes. */
export interface Dialogs {
  alert(message: string, callback: () => void, title: string, button: string): void;
  /** Answers the position of the pressed button, from 1 on, or 0 for none of them. */
  confirm(
    message: string,
    callback: (buttonIndex: number) => void,
    title: string,
    buttons: string[],
  ): void;
  prompt(
    message: string,
    callback: (answer: PromptAnswer) => void,
    title: string,
    buttons: string[],
    text?: string,
  ): void;
}

export interface PromptAnswer {
  buttonIndex: number;
  input1: string;
}

/** Dialogs in the manner of a phone's system, for a browser, whose own know no labels. */
export const browserDialogs = {
  alert(message, callback, title, button) {
    openDialog({ message, title, buttons: [button] }, () => callback());
  },

  confirm(message, callback, title, buttons) {
    openDialog({ message, title, buttons }, ({ buttonIndex }) => callback(buttonIndex));
  },

  /** Gives the dialog, for whoever no longer needs the answer. */
  prompt(message, callback, title, buttons, text = '') {
    return openDialog({ message, title, buttons, text }, callback);
  },
} satisfies Dialogs;

interface DialogContent {
  message: string;
  title: string;
  buttons: string[];
  /** Asks for a text when there is one, even an empty one. */
  text?: string;
}

const dialogContent = (
  { message, title, buttons, text }: DialogContent,
  onPress: (buttonIndex: number) => void,
) => html`
  <form method="dialog">
    ${title ? html`<h2>${title}</h2>` : nothing}
    <p>${message}</p>
    ${text === undefined ? nothing : html`<input aria-label=${message} .value=${text} />`}
    <div class="buttons">
      ${buttons.map((label, index) => {
        // The Enter key presses the only submit button: the last one, which agrees.
        const type = index === buttons.length - 1 ? 'submit' : 'button';
        return html`<button type=${type} @click=${() => onPress(index + 1)}>${label}</button>`;
      })}
    </div>
  </form>`;

function openDialog(content: DialogContent, callback: (answer: PromptAnswer) => void) {
  const dialog = document.createElement('dialog');
  dialog.className = 'native-dialog';
  dialog.role = 'alertdialog';
  dialog.ariaLabel = `${content.title} ${content.message}`.trim();
  let buttonIndex = 0;
  const onPress = (index: number) => {
    buttonIndex = index;
    dialog.close();
  };
  render(dialogContent(content, onPress), dialog);
  dialog.addEventListener('close', () => {
    const input1 = dialog.querySelector('input')?.value ?? '';
    dialog.remove();
    callback({ buttonIndex, input1 });
  });
  document.body.append(dialog);
  dialog.showModal();
  return dialog;
}

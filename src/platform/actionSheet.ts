import { html, render } from 'lit-html';
import './actionSheet.css';

export interface SheetChoices {
  buttons: string[];
  cancelButton: string;
  /** What the sheet points to where it floats over the page: pixels from the left and the top. */
  position?: [left: number, top: number];
}

/** A few choices that slide up from the lower edge, in the manner of the phone's system. */
export interface ActionSheet {
  /** Answers the position of the pressed button, from 1 on; the one that cancels is the last. */
  choose(choices: SheetChoices): Promise<number>;
}

const sheet = ({ buttons, cancelButton }: SheetChoices, onPress: (index: number) => void) => html`
  <div class="buttons">
    ${buttons.map((label, index) => html`<button @click=${() => onPress(index + 1)}>${label}</button>`)}
  </div>
  <button class="cancel" @click=${() => onPress(buttons.length + 1)}>${cancelButton}</button>`;

/** For a browser, which has none. A tap beside it cancels. */
export function choose(choices: SheetChoices) {
  return new Promise<number>(resolve => {
    const dialog = document.createElement('dialog');
    dialog.className = 'native-action-sheet';
    dialog.ariaLabel = choices.buttons.join(', ');
    let pressed = choices.buttons.length + 1;
    const onPress = (index: number) => {
      pressed = index;
      dialog.close();
    };
    render(sheet(choices, onPress), dialog);
    dialog.addEventListener('click', ({ target }) => target === dialog && dialog.close());
    dialog.addEventListener('close', () => {
      dialog.remove();
      resolve(pressed);
    });
    document.body.append(dialog);
    dialog.showModal();
  });
}

interface FileChoice {
  /** The types to choose from, as an input of the browser has them. */
  accept: string;
  /** Takes a picture instead, with the camera that looks this way. */
  capture?: 'user' | 'environment';
}

/** Lets the person choose a file of the device. Answers nothing when they give up. */
export function chooseFile({ accept, capture }: FileChoice) {
  return new Promise<File | undefined>(resolve => {
    const input = document.createElement('input');
    input.type = 'file';
    input.accept = accept;
    if (capture) input.capture = capture;
    input.onchange = () => resolve(input.files![0]);
    input.oncancel = () => resolve(undefined);
    input.click();
  });
}

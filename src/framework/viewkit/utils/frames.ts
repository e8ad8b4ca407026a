/** The second frames that are being waited for, by the id of the first. */
const secondFrames = new Map<number, number>();

/** Runs the callback in the frame after the next one, when what was written now is on screen. */
export function requestNextAnimationFrame(callback: FrameRequestCallback) {
  const id = requestAnimationFrame(() => {
    const second = requestAnimationFrame(time => {
      secondFrames.delete(id);
      callback(time);
    });
    secondFrames.set(id, second);
  });
  return id;
}

/** Takes back a callback of `requestNextAnimationFrame`, in either of its two frames. */
export function cancelNextAnimationFrame(id: number) {
  cancelAnimationFrame(secondFrames.get(id) ?? id);
  secondFrames.delete(id);
}

import type { Callback } from '#framework';

/**
 * What an operation with an agreed name is given: how many pieces and a callback. The number may be
 * missing, also with the callback in its place, and is one then.
 */
export function readPieces(pieces?: number | Callback, callback?: Callback) {
  return {
    pieces: typeof pieces === 'number' ? pieces : 1,
    done: typeof pieces === 'function' ? pieces : callback,
  };
}

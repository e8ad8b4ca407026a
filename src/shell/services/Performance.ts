declare global {
  interface Window {
    /** The timing marks, for the developer console. */
    __p: typeof Performance;
  }
}

interface Mark {
  title: string;
  /** When the title was measured first. All times are in milliseconds. */
  measure: number;
  duration: number;
  durationFromStart: number;
  index: number;
}

/**
 * Times the start of the app and of its routes. A title measured twice spans what lies between;
 * measured once, it lasts from the mark before it.
 */
export class Performance {
  static start = window.__start ?? Date.now();
  static db: Record<string, Mark> = {};
  static history: Mark[] = [];
  private static lastTime = Performance.start;

  static measure(title: string) {
    const now = Date.now();
    const durationFromStart = now - Performance.start;
    const mark = Performance.db[title];
    if (mark) {
      mark.duration = now - mark.measure;
      mark.durationFromStart = durationFromStart;
    } else {
      const duration = now - Performance.lastTime;
      const index = Performance.history.length;
      const newMark = { title, measure: now, duration, durationFromStart, index };
      Performance.db[title] = newMark;
      Performance.history.push(newMark);
    }
    Performance.lastTime = now;
  }

  /** Draws the marks as bars, with one character for every 100 ms. Agreed name. */
  static print() {
    for (const { title, duration, durationFromStart } of Performance.history) {
      const blanks = Math.floor((durationFromStart - duration) / 100);
      const bar = ' '.repeat(blanks).padEnd(Math.floor(durationFromStart / 100), '=');
      window.__nativeLog?.log('%s> %s (%sms)', bar, title, duration);
    }
  }
}

window.__p = Performance;

/** The easing curve that CSS calls cubic-bezier(x1, y1, x2, y2), for moves that follow a finger. */
export function cubicBezier(x1: number, y1: number, x2: number, y2: number) {
  return (x: number) => {
    if (x <= 0 || x >= 1) return Math.min(Math.max(x, 0), 1);
    let low = 0;
    let high = 1;
    // Twenty halvings find the point of the curve to a millionth.
    for (let i = 0; i < 20; i += 1) {
      const middle = (low + high) / 2;
      if (coordinate(middle, x1, x2) < x) low = middle;
      else high = middle;
    }
    return coordinate(low, y1, y2);
  };
}

function coordinate(t: number, first: number, second: number) {
  const rest = 1 - t;
  return 3 * rest * rest * t * first + 3 * rest * t * t * second + t * t * t;
}

/** "10.2 kB", or with the thousands of computers (1024) "10.0 KiB". */
export function formatBytes(bytes: number, si = true) {
  const threshold = si ? 1000 : 1024;
  if (Math.abs(bytes) < threshold) return `${bytes} B`;
  const units = [...'kMGTPEZY'].map(letter => (si ? `${letter}B` : `${letter.toUpperCase()}iB`));
  let value = bytes / threshold;
  // The division above already stands for the first unit: 1500000 becomes 1500, then 1.5 with
  // 'MB'. The last unit is kept, however large the value.
  while (Math.abs(value) >= threshold && units.length > 1) {
    value /= threshold;
    units.shift();
  }
  return `${value.toFixed(1)} ${units[0]}`;
}

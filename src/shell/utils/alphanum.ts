/** Compares texts in natural order: "TV 2" comes before "TV 10". Agreed name. */
export function alphanum(a: string, b: string) {
  const chunksOfA = splitNumbers(a);
  const chunksOfB = splitNumbers(b);
  const index = chunksOfA.findIndex((chunk, index) => chunk !== chunksOfB[index]);
  const chunkOfA = chunksOfA[index];
  const chunkOfB = chunksOfB[index];
  // With index -1, or past the end of the shorter list, a chunk is undefined: one text begins with
  // the other, and the one with fewer chunks comes first.
  if (chunkOfA === undefined || chunkOfB === undefined) return chunksOfA.length - chunksOfB.length;

  const difference = Number(chunkOfA) - Number(chunkOfB);
  // Words give NaN, and so does "1.2.3"; these are compared as text.
  if (!Number.isNaN(difference)) return difference;
  return chunkOfA > chunkOfB ? 1 : -1;
}

function splitNumbers(text: string) {
  return text.match(/[\d.]+|[^\d.]+/g) ?? [];
}

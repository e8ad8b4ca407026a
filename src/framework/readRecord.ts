/** The record or list in a JSON text from outside; nothing when it is missing, broken or no record. */
export function readRecord<Content extends object>(text: unknown): Content | undefined {
  try {
    const value = JSON.parse(text as string);
    return value instanceof Object ? value : undefined;
  } catch {
    return undefined;
  }
}

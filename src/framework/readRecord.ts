/** The record or list in a JSON text from outside; nothing when it is missing, broken or no record. */
export function readRecord<Content extends object>(text: unknown): Content | undefined {
  try {
    const value = JSON.parse(text as string);
    return value instanceof Object ? value : undefined;
  } catch {
    return undefined;
  }
}

/** Whether a server has answered with a record, and not with a list or with nothing. */
export function isRecord<Content>(value: Content): value is Exclude<Content, unknown[]> & object {
  return value instanceof Object && !Array.isArray(value);
}

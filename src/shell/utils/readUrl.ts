/** The parts of an address; nothing for a broken one. */
export function readUrl(address: string, base?: string) {
  try {
    return new URL(address, base);
  } catch {
    return undefined;
  }
}

/** Domain, then locale, then key, to the translated text. */
export type Translations = Record<string, Record<string, Record<string, string>>>;

let translations: Translations = {};
let locale = '';

export function setTranslations(tables: Translations) {
  translations = tables;
}

export function setLocale(name: string) {
  locale = name;
}

/**
 * The text of a key in the domain "default"; a key without an entry is its own text.
 * Each "%s" is replaced by the next argument. Without arguments "%s" stays for the caller to fill.
 */
export function __<Key>(key: Key, ...args: unknown[]): Key extends string ? string : Key;
export function __(key: unknown, ...args: unknown[]) {
  return __n('default', key as string, ...args);
}

/** The text of a key in a domain of its own, such as "errors". */
export function __n(domain: string, key: string, ...args: unknown[]): string {
  const table = translations[domain]?.[locale];
  const text = table && Object.hasOwn(table, key) ? table[key]! : key;
  if (args.length === 0) return text;
  let next = 0;
  return text.replace(/%s/g, placeholder =>
    next < args.length ? String(args[next++]) : placeholder,
  );
}

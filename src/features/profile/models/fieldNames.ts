import type { FormValues } from '#framework';

// A form that asks for two addresses tells their fields apart by a word before their names.

/** "shipping" and "town" make "shippingTown". Without a prefix the name stays. */
export function addPrefix(prefix: string, name: string) {
  return prefix ? prefix + name.charAt(0).toUpperCase() + name.slice(1) : name;
}

/** The values whose names begin so, without that: "shippingTown" is the "town". */
export function readPart(values: FormValues, prefix: string) {
  const entries = Object.entries(values).filter(([name]) => name.startsWith(prefix));
  return Object.fromEntries(
    entries.map(([name, value]) => {
      const rest = name.slice(prefix.length);
      return [rest.charAt(0).toLowerCase() + rest.slice(1), value];
    }),
  );
}

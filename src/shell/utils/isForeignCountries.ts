/** False only for Italy, by its code or its name. */
export function isForeignCountries(country: unknown) {
  return typeof country !== 'string' || !['it', 'italia'].includes(country.toLowerCase());
}

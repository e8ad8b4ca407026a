/** A real shop writes to the shopper; this one tells whoever has started it. */
export function sendMail(address: string, text: string) {
  console.log(`\nMail to ${address}: ${text}\n`);
}

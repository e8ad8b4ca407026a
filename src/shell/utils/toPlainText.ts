/** What a reader sees of some markup. It may hold "<" again, so write it as text only. */
export function toPlainText(html?: string | null) {
  // Most texts hold no markup, and a list that scrolls has no time for a parser.
  if (!html || !/[<&]/.test(html)) return html ?? '';
  return new DOMParser().parseFromString(html, 'text/html').body.textContent;
}

/** A name as the web site writes it in its addresses. */
export function slugifyLikeDesktop(text: string) {
  return text.replaceAll('+', 'p').replaceAll('\\', '').replace(/[ ']/g, '-') || null;
}

export function unslugifyFromDesktop(slug: string) {
  return slug.replaceAll('-', ' ') || null;
}

import { toPlainLetters } from '#framework';

/** A name as the web site writes it in its addresses. */
export function slugifyLikeDesktop(text: string) {
  return text.replaceAll('+', 'p').replaceAll('\\', '').replace(/[ ']/g, '-') || null;
}

export function unslugifyFromDesktop(slug: string) {
  return slug.replaceAll('-', ' ') || null;
}

/** A name as the trackers know it: "Reti e Connettività" gives "reti-e-connettivita". */
export function slugify(name = '') {
  return toPlainLetters(name)
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '');
}

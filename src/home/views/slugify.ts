/** A title as the trackers write it: "Novità<br>di oggi" gives "novita-br-di-oggi". */
export function slugify(title = '') {
  return title
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/[^a-z\d]+/g, '-')
    .replace(/^-|-$/g, '');
}

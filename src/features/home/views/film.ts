/** A short film without sound, which runs again and again while it can be seen. */
export function createFilm(address: string, className: string) {
  const film = document.createElement('video');
  film.className = className;
  film.muted = true;
  film.loop = true;
  film.playsInline = true;
  film.preload = 'none';
  film.src = address;
  return film;
}

/** Lets the films of a banner run or rest. */
export function playFilms(banner: HTMLElement, isInSight: boolean) {
  for (const film of banner.querySelectorAll('video')) {
    if (isInSight)
      film.play().catch(() => {}); // a phone that saves energy shows a still picture
    else film.pause();
  }
}

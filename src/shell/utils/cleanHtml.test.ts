/*
 * Puts the output of `cleanHtml` on a real page and watches what the browser does with it: whether
 * scripts run, how far styles reach and which pictures are requested. The tests look elements up
 * in the whole document, so the body is emptied after each.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { cleanHtml } from './cleanHtml';

afterEach(() => document.body.replaceChildren());

test('server markup keeps its look and loses what runs a script', async () => {
  const onRun = vi.fn();
  // Inline handlers and script addresses look names up on the window, so the spy must be there.
  Object.assign(window, { onRun });
  document.body.append(
    await cleanHtml(`
      <p class="promo" style="color: red" data-navigate="faq">Sconti</p>
      <a href="javascript:onRun()" onclick="onRun()">Apri</a>
      <img src="missing.png" onerror="onRun()"><svg onload="onRun()"></svg>
      <iframe srcdoc="<script>parent.onRun()</script>"></iframe><script>onRun()</script>`),
  );
  document.querySelector('a')!.click();
  // A missing picture reports its error, and a frame loads, only some time after being added.
  await new Promise(resolve => setTimeout(resolve, 100));

  expect(onRun).not.toHaveBeenCalled();
  expect(document.querySelector('p')!.outerHTML).toBe(
    '<p class="promo" style="color: red" data-navigate="faq">Sconti</p>',
  );
});

test('its style sheets reach no further than the text, its links and forms not the app', async () => {
  document.body.innerHTML = '<nav>Carrello</nav><main></main>';
  document.querySelector('main')!.append(
    await cleanHtml(`
      <div><style>p, nav { color: rgb(255, 0, 0) } } nav { display: none }</style></div>
      <p>Sconti</p><form action="https://www.other.example"><button>Invia</button></form>
      <a href="https://www.other.example">Apri</a>`),
  );
  const colorOf = (tag: string) => getComputedStyle(document.querySelector(tag)!).color;
  // The sheet names nav too, yet only the paragraph beside it turns red; nav keeps the colour it
  // inherits from the body.
  expect([colorOf('p'), colorOf('nav')]).toEqual(['rgb(255, 0, 0)', colorOf('body')]);
  expect(document.querySelector('nav')!.checkVisibility()).toBe(true);
  expect(document.querySelector('form')).toBeNull();
  expect(document.querySelector('a')!.target).toBe('_blank');
});

test('nothing is loaded before it is put on the page', async () => {
  await cleanHtml('<img src="/never-asked-for.png">');
  // Leaves time for a request to show up among the browser's resource entries.
  await new Promise(resolve => setTimeout(resolve, 50));
  expect(performance.getEntriesByName(`${location.origin}/never-asked-for.png`)).toEqual([]);
});

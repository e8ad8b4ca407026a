import { afterEach, expect, test, vi } from 'vitest';
import { cleanHtml } from './cleanHtml';

afterEach(() => document.body.replaceChildren());

test('server markup keeps its look and loses what runs a script', async () => {
  const onRun = vi.fn();
  Object.assign(window, { onRun });
  document.body.append(
    await cleanHtml(`
      <style>.promo { color: red }</style>
      <p class="promo" style="color: red" data-navigate="faq">Sconti</p>
      <a href="javascript:onRun()" onclick="onRun()">Apri</a>
      <img src="missing.png" onerror="onRun()"><svg onload="onRun()"></svg>
      <iframe srcdoc="<script>parent.onRun()</script>"></iframe><script>onRun()</script>`),
  );
  document.querySelector('a')!.click();
  await new Promise(resolve => setTimeout(resolve, 100));

  expect(onRun).not.toHaveBeenCalled();
  expect(document.querySelector('style')).not.toBeNull();
  expect(document.querySelector('p')!.outerHTML).toBe(
    '<p class="promo" style="color: red" data-navigate="faq">Sconti</p>',
  );
});

test('nothing is loaded before it is put on the page', async () => {
  await cleanHtml('<img src="/never-asked-for.png">');
  await new Promise(resolve => setTimeout(resolve, 50));
  expect(performance.getEntriesByName(`${location.origin}/never-asked-for.png`)).toEqual([]);
});

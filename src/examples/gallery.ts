import { html, render } from 'lit-html';
import { setLocale } from '../framework';
import { loadConfiguration } from '../shell';
import { type Example, mount } from './Example';
import './gallery.css';

// The page examples.html of `npm start`: every part of the view kit, to play with.

const files = import.meta.glob<Record<string, unknown>>('./*Example.ts', { eager: true });
const examples = Object.values(files)
  .flatMap(file => Object.values(file))
  .filter(isExample)
  .sort((a, b) => a.title.localeCompare(b.title));

loadConfiguration();
setLocale('it_IT');

const chosen = examples.find(({ title }) => title === decodeURIComponent(location.hash.slice(1)));
if (chosen) mount(chosen);
else render(gallery(), document.body);

// Each example starts on a fresh page.
addEventListener('hashchange', () => location.reload());

function isExample(value: unknown): value is Example {
  return typeof value === 'object' && value !== null && 'create' in value;
}

function gallery() {
  return html`
    <main class="gallery">
      <h1>The view kit</h1>
      ${examples.map(({ title }) => html`<a href="#${title}">${title}</a>`)}
    </main>`;
}

import { html, render } from 'lit-html';
import { setLocale } from '#framework';
import { loadConfiguration } from '#shell';
import { mount } from './Example';
import { examples, screenExamples } from './examples';
import '../framework/styles/fonts.css';
import './gallery.css';

// The page examples.html of `npm start`: every part of the view kit, to play with.

loadConfiguration();
setLocale('it_IT');

const chosen = examples.find(({ title }) => title === decodeURIComponent(location.hash.slice(1)));
if (chosen) mount(chosen);
else render(gallery(), document.body);

// Each example starts on a fresh page.
addEventListener('hashchange', () => location.reload());

function gallery() {
  return html`
    <main class="gallery">
      <h1>The view kit</h1>
      ${examples.map(({ title }) => html`<a href="#${title}">${title}</a>`)}
      <h1>Screens in the running app</h1>
      ${screenExamples.map(({ title }) => html`<a href="./#example/${title}">${title}</a>`)}
    </main>`;
}

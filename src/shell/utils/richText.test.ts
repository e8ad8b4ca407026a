/*
 * Renders a text through `richText` and checks that bold words and line breaks survive without
 * their attributes, while a link leaves only its words and a picture nothing.
 */
import { render } from 'lit-html';
import { expect, test } from 'vitest';
import { loadConfiguration } from '../configuration';
import { richText } from './richText';

test('a text among those of the app only keeps its lines and bold words', () => {
  loadConfiguration();
  const text = 'Vorrei <b onclick="run()">offerte</b>,<br><a href="/x">qui</a><img src="x">';
  const element = document.createElement('p');
  render(richText(text), element);
  const marks = /<!--.*?-->/g; // where the template ends
  expect(element.innerHTML.replace(marks, '')).toBe('Vorrei <b>offerte</b>,<br>qui');
});

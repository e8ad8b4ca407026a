/*
 * Checks `stripTags` by its exact output: first which tags stay and how they are written, then
 * that crafted markup can't bring a script through, and last that parsing a picture's tag doesn't
 * request the picture.
 */
import { expect, test } from 'vitest';
import { stripTags } from './stripTags';

// Allowed tags without scripts come back exactly as written. A tag is looked up as "<br>", so
// "<br/>" alone in the list allows nothing, as the last row shows. A "<" before a blank or a digit
// can't open a tag and stays.
test.each([
  ['<p>Solo <b class="red">oggi</b><!-- until\nMay --></p>', '<b>', 'Solo <b class="red">oggi</b>'],
  ['Uno<br/>due<BR />tre<?php echo 1 ?>', '<br><br/>', 'Uno<br/>due<BR />tre'],
  ['<h1>Caff&egrave; &amp; <i>tè</i></h1>', undefined, 'Caff&egrave; &amp; tè'],
  ['da 5 < 10 a <3 & > 2', '', 'da 5 < 10 a <3 & > 2'],
  ['<a href=/tv?a=1&b=2 >TV</a><hr>', '<a>', '<a href=/tv?a=1&b=2 >TV</a>'],
  ['<br/>', '<br/>', ''],
])('%s with the tags %s becomes %s', (html, allowed, expected) => {
  expect(stripTags(html, allowed)).toBe(expected);
});

// In the row with "<<i>", the first "<" is escaped before the removal of "<i>" could join it to
// "img". In the last row the quote never closes, so the browser reads no element from the tag and
// it is dropped.
test.each([
  ['an event handler', '<b class="x" onclick="alert(1)">a</b>', '<b class="x">a</b>'],
  ['one without a blank before it', '<b/onclick=alert(1)>a</b>', '<b>a</b>'],
  ['one that holds a ">"', `<a onclick="return 2 > 1" href='/tv'>a</a>`, '<a href="/tv">a</a>'],
  ['a picture in a closing tag', '<b>a</b =="><img src=x onerror=alert(1)>">', '<b>a</b>'],
  ['a script address', '<a href="javascript:alert(1)">a</a>', '<a>a</a>'],
  ['an encoded one', '<a href=" java&#115;c&Tab;ript&colon;alert(1)">a</a>', '<a>a</a>'],
  [
    'a tag around a removed one',
    '<<i>img src=x onerror=alert(1)>',
    '&lt;img src=x onerror=alert(1)>',
  ],
  ['a tag around a comment', '<im<!-- -->g src=x onerror=alert(1)>a', 'a'],
  [
    'a tag that what follows would close',
    'a <img src=x onerror=alert(1) ',
    'a &lt;img src=x onerror=alert(1) ',
  ],
  ['a quote that what follows would close', '<b title="a>b', 'b'],
])('leaves no way to run a script: %s', (_case, html, expected) => {
  expect(stripTags(html, '<a><b>')).toBe(expected);
});

test('loads no picture while it works', async () => {
  // Resource entries are named by their full address, so a relative one would never match.
  const address = new URL('/loaded-by-strip-tags.png', location.href).href;
  expect(stripTags(`<img src="${address}" onerror="alert(1)">`, '<img>')).toBe(
    `<img src="${address}">`,
  );
  await new Promise(resolve => setTimeout(resolve, 100));
  expect(performance.getEntriesByName(address)).toEqual([]);
});

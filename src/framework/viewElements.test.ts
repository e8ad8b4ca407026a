/*
 * Checks the order in which a view's nested listeners hear one click, and that stopping the event
 * or undelegating silences them.
 */
import { expect, test } from 'vitest';
import { View } from './backbone';

test('a view hears of a tap from the inside out, until somebody stops it', () => {
  const heard: string[] = [];
  const note = ({ currentTarget }: Event) => heard.push((currentTarget as Element).className);
  const view = new View({
    className: 'page',
    events: {
      click: note,
      'click .row': note,
      'click .page': note, // stands for what lies in the view, not for the view itself
      'click .close': event => {
        note(event);
        // The title is empty at the first tap, so that event goes on to the row and the page.
        if (view.el.title) event.stopPropagation();
      },
    } as Record<string, (event: Event) => void> as never,
  });
  view.el.innerHTML = '<div class="row"><button class="close"><i></i></button></div>';
  const tap = () => view.el.querySelector('i')!.click();

  tap();
  // `splice(0)` also empties the list for the next tap.
  expect(heard.splice(0)).toEqual(['close', 'row', 'page']);
  view.el.title = 'stop';
  tap();
  expect(heard.splice(0)).toEqual(['close']);
  view.undelegateEvents();
  tap();
  expect(heard).toEqual([]);
});

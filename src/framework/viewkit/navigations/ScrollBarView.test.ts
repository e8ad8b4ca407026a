/*
 * Scrolls a real element on real timers and watches the bar follow it, first under a finger and
 * then coming to rest by itself. Results are polled, since scroll events and rest timers arrive
 * later.
 */
import { expect, test, vi } from 'vitest';
import { ScrollBarView, type ScrollBarViewOptions } from './ScrollBarView';

async function openBar(options: Partial<ScrollBarViewOptions> = {}) {
  document.body.innerHTML = `
    <div style="height: 300px; overflow: auto"><div style="height: 2000px"></div></div>`;
  const scroller = document.querySelector('div')!;
  const bar = new ScrollBarView({ scrollElement: scroller, ...options });
  const statuses: string[] = [];
  bar.on('change:status', status => statuses.push(status));
  document.body.append(bar.render().el);
  await vi.waitFor(() => expect(bar.rendered).toBe(true));
  return { scroller, bar, statuses };
}

test('the title gives way to the strip while the scroller goes down', async () => {
  const { scroller, bar, statuses } = await openBar();
  // A held finger keeps the strip from snapping while the scroller pauses half-way: 33 of 44
  // pixels is 0.75 collapsed, which leaves the title at 0.25.
  scroller.dispatchEvent(new Event('touchstart'));
  scroller.scrollTop = 33;
  await vi.waitFor(() => expect(bar.center.style.opacity).toBe('0.25'));
  expect(statuses).toEqual([]);
  scroller.scrollTop = 80;
  await vi.waitFor(() => expect(bar.center.style.opacity).toBe('0'));
  expect(statuses).toEqual(['scroll_up']);
});

// Half of 44 decides: 10 is under 22 and reopens, 30 collapses. At 100 the strip is already
// closed, and just `bounce: 'on'` pulls it back, being under 120.
test.each([
  { stop: 10, rest: 0, status: 'scroll_down' },
  { stop: 30, rest: 44, status: 'scroll_up' },
  { stop: 100, rest: 100, status: 'scroll_up' },
  { stop: 100, rest: 44, status: 'scroll_up', bounce: 'on' as const },
])(
  'a scroller that stops at $stop comes to rest at $rest',
  async ({ stop, rest, status, ...options }) => {
    const { scroller, statuses } = await openBar(options);
    scroller.scrollTop = stop;
    await vi.waitFor(() => expect(statuses).toEqual([status]));
    await vi.waitFor(() => expect(scroller.scrollTop).toBe(rest));
    // Outlasts the 200 ms scroll and the 50 ms rest timer, to show that the position holds and the
    // scroll lock is gone.
    await new Promise(resolve => setTimeout(resolve, 300));
    expect([scroller.scrollTop, scroller.className]).toEqual([rest, '']);
  },
);

import { html, svg } from 'lit-html';

/** The points that the viewer finds on the floor, in rows that come nearer. */
const points = [0, 1, 2, 3].flatMap(row => {
  const y = 96 + row * 12 + row * row * 2;
  const gap = 22 + row * 7;
  return [-2.5, -1.5, -0.5, 0.5, 1.5, 2.5].map(
    place => svg`<circle cx=${100 + place * gap} cy=${y} r=${1.4 + row * 0.4} />`,
  );
});

/** Shows how to move the phone, so that the viewer finds the floor. */
export const movingPhone = html`
  <svg class="moving-phone" viewBox="0 0 200 170" aria-hidden="true">
    <g class="points">${points}</g>
    <path class="model" d="M100 62l34 14v40l-34 16-34-16V76zM66 76l34 15 34-15M100 91v41" />
    <g class="phone">
      <rect x="76" y="24" width="48" height="90" rx="8" />
      <path d="M94 31h12" />
    </g>
  </svg>`;

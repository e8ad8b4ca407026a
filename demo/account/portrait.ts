/** The picture that Giulia has chosen. */
export const portrait = `
  <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">
    <rect width="100" height="100" fill="#f9d9b8" />
    <path d="M24 62c-6-44 58-44 52 0l4 24H20z" fill="#5a3a2e" />
    <path d="M14 100c2-22 18-28 36-28s34 6 36 28z" fill="#b85a00" />
    <path d="M42 60h16v16q-8 8-16 0z" fill="#e0a883" />
    <ellipse cx="50" cy="46" rx="17" ry="21" fill="#f0bf9b" />
    <path d="M32 44c2-18 22-22 28-14 6 2 8 8 8 14-10-2-16-6-20-10-4 6-10 9-16 10z" fill="#5a3a2e" />
    <g fill="#2b2630"><circle cx="43" cy="47" r="1.8" /><circle cx="57" cy="47" r="1.8" /></g>
    <path d="M44 56q6 5 12 0" fill="none" stroke="#a8483c" stroke-width="2" stroke-linecap="round" />
  </svg>`;

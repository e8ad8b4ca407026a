/**
 * Holds a style sheet as one string, for a page to embed. Its accent is the custom property
 * `--color`, which the sheet reads but doesn't define: the page has to set it on an ancestor, or
 * the header and the main button lose the background behind their white text. The body is a column
 * at least as high as the window, in which `main` grows and pushes the footer down, up to 460px
 * wide. Buttons are bare unless they have the class `main`. The rule for text inputs leaves out
 * radios and checkboxes, which it would stretch to the full width.
 */
export const style = `
  * { box-sizing: border-box }
  body { margin: 0; min-height: 100vh; display: flex; flex-direction: column; background: #f2f4f5; color: #1d2b30; font: 16px/1.4 system-ui, sans-serif }
  header { display: grid; grid-template-columns: 1fr auto 1fr; align-items: center; padding: 0 8px; background: var(--color); color: #fff }
  header button { justify-self: start; width: auto; margin: 0; color: #fff }
  main { flex: 1; width: 100%; max-width: 460px; margin: 0 auto; padding: 16px }
  .amount { margin: 8px 0 16px; text-align: center; font-size: 32px; font-weight: 600 }
  small { display: block; color: #5a6b72; font-size: 14px; font-weight: 400 }
  form { padding: 16px; border-radius: 16px; background: #fff; box-shadow: 0 1px 3px #0001 }
  h1 { margin: 0; font-size: 20px }
  label { display: block; margin-bottom: 16px; font-size: 14px; color: #5a6b72 }
  input:not([type=radio], [type=checkbox]) { display: block; width: 100%; height: 48px; margin-top: 4px; padding: 0 12px; border: 1px solid #b9c4c8; border-radius: 8px; background: #fff; color: #1d2b30; font: inherit; font-size: 16px }
  input { accent-color: var(--color) }
  :focus-visible { outline: 2px solid var(--color); outline-offset: 2px }
  .pair { display: grid; grid-template-columns: 1fr 1fr; gap: 12px }
  .choice { display: flex; gap: 12px; align-items: center; min-height: 44px; margin: 0; font-size: 16px; color: inherit }
  .choice input { flex: none; width: 20px; height: 20px; margin: 0 }
  .card { margin: 0 0 16px; padding: 16px; border-radius: 12px; background: var(--color); color: #fff }
  .card b { text-transform: capitalize }
  .problem { margin: 0 0 16px; padding: 12px; border-radius: 8px; background: #fdecec; color: #a3222b }
  .instalments { padding: 0; list-style: none }
  .instalments li { display: flex; justify-content: space-between; padding: 12px 0; border-bottom: 1px solid #e3e8ea }
  button { width: 100%; min-height: 48px; margin-top: 8px; border: 0; border-radius: 24px; background: none; color: var(--color); font: inherit; cursor: pointer }
  .main { margin-top: 16px; background: var(--color); color: #fff; font-weight: 600 }
  .main:disabled { opacity: .6 }
  details { margin: 8px 0; padding: 12px 0; border-top: 1px solid #e3e8ea }
  summary { cursor: pointer }
  .test-card { padding: 4px 0; border-radius: 0; text-align: left }
  progress { width: 100%; margin: 24px 0; accent-color: var(--color) }
  footer { padding: 16px; text-align: center; font-size: 14px; color: #5a6b72 }
  footer a { color: inherit }
`;

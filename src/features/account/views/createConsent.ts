import { __, SwitchView } from '#framework';

/** Two buttons for yes and no, none of them chosen, and the words that they are about. */
export function createConsent<Name extends string>(name: Name, yes: string, no: string) {
  const text = document.createElement('div');
  text.id = `${name}-text`;
  const view = new SwitchView({
    field: name,
    attributes: { 'aria-labelledby': text.id },
    buttons: [
      { label: __('Acconsento'), value: yes },
      { label: __('Non acconsento'), value: no },
    ],
    selected: 'none',
    invalid: true,
  });
  return { name, text, view };
}

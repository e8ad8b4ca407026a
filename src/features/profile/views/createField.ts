import { __, type Collection, SelectField, TextField, type TextFieldOptions } from '#framework';

// The fields for what a person tells of themselves, with their labels in the shopper's language.

export function createText(field: string, label: string, options?: Partial<TextFieldOptions>) {
  return new TextField({ field, label: __(label), invalid: true, ...options });
}

/** It begins with no choice. */
export function createChoice(field: string, label: string, collection: Collection, invalid = true) {
  return new SelectField({ field, label: __(label), collection, firstOptionEmpty: true, invalid });
}

import { __, type Collection, context, SelectField, type SelectFieldOptions } from '#framework';
import { loadDistricts } from '../../stores/models/loadDistricts';

/** The provinces of Italy, to choose from. */
export class DistrictField extends SelectField {
  constructor(options: Omit<SelectFieldOptions, 'collection'>) {
    loadDistricts(context, () => {}); // they may still be on their way
    super({
      label: __('Provincia'),
      collection: context.collections.districts as object as Collection,
      firstOptionEmpty: true,
      invalid: true,
      ...options,
    });
  }
}

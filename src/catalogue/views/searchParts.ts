// What the quick search loads when the first screen stands.
export { SearchFilterView } from '../../framework';
export { SearchPanels } from './SearchPanels';
export { SearchWithBarcodeView } from './SearchWithBarcodeView';

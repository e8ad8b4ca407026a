export * from './controllers/addresses';
export { createFloatingViews } from './controllers/floatingViews';
export { AddressesPage } from './views/AddressesPage';
export { EditorPage, type EditorPageOptions } from './views/EditorPage';
export { EgonAddressesSuggestionsPage } from './views/EgonAddressesSuggestionsPage';
export { FiscalCodeInputView } from './views/FiscalCodeInputView';
export { FullUserDataPage } from './views/FullUserDataPage';
export { ProfileFormView } from './views/ProfileFormView';

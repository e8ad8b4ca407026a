export { showBanner, showPreferenceCenter } from './controllers/consentPages';

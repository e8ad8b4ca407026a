export { onboarding } from './controllers/onboarding';

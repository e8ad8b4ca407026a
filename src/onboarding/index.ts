export { onboarding } from './controllers/onboarding';
export { IntroductionPage } from './views/IntroductionPage';

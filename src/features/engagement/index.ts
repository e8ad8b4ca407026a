export { openARListPage, openARPage } from './controllers/ar';
export * from './controllers/assistance';
export {
  openPlayPromoscanner,
  openPromoscannerPage,
  openShakePage,
} from './controllers/gamification';
export { onboarding } from './controllers/onboarding';
export { InformativePage } from './views/InformativePage';
export { IntroductionPage } from './views/IntroductionPage';
export { SettingsPage } from './views/SettingsPage';

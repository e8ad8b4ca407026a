export { openARListPage, openARPage } from './controllers/ar';
export * from './controllers/assistance';
export {
  openPlayPromoscanner,
  openPromoscannerPage,
  openShakePage,
} from './controllers/gamification';
export { InformativePage } from './views/InformativePage';
export { SettingsPage } from './views/SettingsPage';

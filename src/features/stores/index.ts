export { openClickAndDriveModal } from './controllers/clickAndDrive';
export * from './controllers/stores';
export { StoresPage } from './views/StoresPage';

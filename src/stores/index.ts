export * from './controllers/stores';
export { StoresPage } from './views/StoresPage';

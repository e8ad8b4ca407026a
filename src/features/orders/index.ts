export { fetchOrderAndOpenClickAndDriveModal } from './controllers/clickAndDrive';
export { openOrders } from './controllers/openOrders';

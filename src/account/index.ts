export { EncryptionHelper } from './EncryptionHelper';
export { HybrisAuth } from './HybrisAuth';
export { HybrisSync } from './HybrisSync';

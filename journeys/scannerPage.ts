// The page that scanner.test.ts opens.
import { barcodeScannerExample } from '../src/examples/BarcodeScannerExample';
import { mount } from '../src/examples/Example';
import { installPlatform } from '../src/platform';

installPlatform('');
mount(barcodeScannerExample);

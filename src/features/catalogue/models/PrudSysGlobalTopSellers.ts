import { env } from '#framework';
import { PrudSysProducts } from './PrudSysProducts';

/** What sells best in the whole shop. */
export class PrudSysGlobalTopSellers extends PrudSysProducts {
  params() {
    return { recommType: env.PRUDSYS_GLOBAL_TOP_SELLERS };
  }
}

import { AppModel, money } from '#framework';
import type { Money } from '../../catalogue/models/BaseProduct';
import { CartCollection, type CartOptions } from './CartCollection';
import type { ServerCart } from './ServerCart';

/** A coupon on a cart. */
export interface VoucherRecord {
  code: string;
  /** What the shopper has typed; missing for those that came by themselves. */
  voucherCode?: string;
  name?: string;
  description?: string;
  /** Such as "-15%" or "10,50 €". */
  valueFormatted?: string;
  appliedValue?: Money;
}

interface VoucherAttributes extends VoucherRecord {
  /** The code to add or to remove. */
  voucher: string | null;
}

export class CartVoucher extends AppModel<VoucherAttributes> {
  private parent?: ServerCart;

  preinitialize(_attributes?: object, { parent }: CartOptions = {}) {
    this.idAttribute = 'voucherCode';
    this.parent = parent;
  }

  defaults() {
    return { voucher: null, name: '', description: '', valueFormatted: '' };
  }

  url() {
    return this.parent!.getResourceUrl('voucher');
  }

  sync(_method: string, voucher: this, options: { customAction?: string }) {
    const { customAction } = options;
    const url = customAction ? `${this.url()}/${customAction}` : this.url();
    return super.sync('create', voucher, { ...options, url });
  }

  /** What it is worth, as the list of coupons shows it behind a minus. */
  getFormattedValue() {
    const text = this.get('valueFormatted') || this.get('appliedValue')?.formattedValue || '';
    if (text === '' || text.includes('%')) return text;
    const plain = text.replace('EUR', '').trim().replace('€', '').trim();
    const [amount] = readItalianDecimals(plain).match(/-?\d*\.?\d+/) ?? [];
    return amount ? money(Number(amount)) : plain;
  }
}

/** The coupons on a cart. */
export class CartVouchers extends CartCollection<CartVoucher> {
  preinitialize(...args: Parameters<CartCollection<CartVoucher>['preinitialize']>) {
    super.preinitialize(...args);
    this.model = CartVoucher;
  }

  modelId({ voucherCode, code }: VoucherRecord) {
    return voucherCode ?? code;
  }

  /** Whether one of them has this code, however it was typed. */
  hasCode(text: string) {
    const wanted = text.trim().toUpperCase();
    return this.some(({ attributes: { voucherCode, code } }) =>
      [voucherCode, code].some(known => known?.toUpperCase() === wanted),
    );
  }

  /** Takes these in place of the present ones, and keeps those that stay. */
  reset(records?: object[]) {
    return this.set(Array.isArray(records) ? records : []);
  }
}

/** "1.234,50" gives "1234.50". */
function readItalianDecimals(text: string) {
  return text.replace(
    /([\d.]*),(\d{1,2})(?!\d)/,
    (_amount, whole: string, decimals: string) => `${whole.replaceAll('.', '')}.${decimals}`,
  );
}

import { __, AppModel, type Backbone } from '#framework';
import { CartCollection } from './CartCollection';

/** What the server's promotions have done for a cart, or could do. */
export interface PromotionResult {
  /** What it says about this cart. Markup. */
  description?: string;
  /** The lines it works on. */
  consumedEntries?: { orderEntryNumber: number }[];
  promotion: PromotionRecord;
  /** Set by the app: whether it has fired. */
  applied?: boolean;
}

interface PromotionRecord {
  code: string;
  title?: string;
  description?: string;
  /** "Pacchetto promozionale ..." for products that are sold together. */
  promotionType?: string;
  couldFireMessages?: string[];
  flagMandatoryAbbinata?: boolean;
  tooltipTextApp?: string;
  /** The path of the picture that stands for the products together. */
  boxImageUrl?: string;
}

interface DiscountAttributes extends PromotionRecord {
  applied: boolean;
  consumedEntries: { orderEntryNumber: number }[];
  /** Markup, or empty. */
  fireMessage: string;
}

/** What a promotion means for one line. */
export interface LineDiscount {
  entryNumber: number;
  title?: string;
  description?: string;
  flagMandatoryAbbinata: boolean;
  tooltipTextApp: string;
  fireMessage: string;
}

export class CartDiscount extends AppModel<DiscountAttributes> {
  preinitialize() {
    this.idAttribute = 'code';
  }

  defaults() {
    return { applied: false };
  }

  parse(result: PromotionResult) {
    if (!(result instanceof Object)) return result;
    const { promotion, consumedEntries, description, applied } = result;
    const message = description || promotion?.couldFireMessages?.[0] || '';
    return {
      ...promotion,
      consumedEntries: consumedEntries ?? [],
      fireMessage: message.includes('Error, message not found') ? '' : message,
      applied: readFlag(applied),
    };
  }

  /** What it means for each of its lines. Products that are sold together have a place of their own. */
  getEntrieslinked(): LineDiscount[] {
    if (this.isBundle()) return [];
    const { title, description, flagMandatoryAbbinata, tooltipTextApp, ...rest } = this.attributes;
    const { applied, consumedEntries = [], couldFireMessages } = rest;
    // The first one has only made it fire.
    const lines =
      applied && consumedEntries.length > 1 ? consumedEntries.slice(1) : consumedEntries;
    return lines.map(({ orderEntryNumber }) => ({
      entryNumber: orderEntryNumber,
      title,
      description,
      flagMandatoryAbbinata: flagMandatoryAbbinata ?? false,
      tooltipTextApp: tooltipTextApp ?? '',
      fireMessage: (couldFireMessages?.[0] ?? '').replace(
        'Clicca su "Torna allo shopping"',
        __('Torna allo shopping'),
      ),
    }));
  }

  isBundle() {
    return this.get('promotionType')?.includes('Pacchetto promozionale') ?? false;
  }
}

/** The promotions of a cart: those that have fired, and those that would with a little more. */
export class CartDiscounts extends CartCollection<CartDiscount> {
  preinitialize(...args: Parameters<CartCollection<CartDiscount>['preinitialize']>) {
    super.preinitialize(...args);
    this.model = CartDiscount;
  }

  modelId({ promotion, code }: Partial<PromotionResult & PromotionRecord>) {
    return (promotion?.code ?? code)!;
  }

  add(results: object[], options?: Backbone.AddOptions): CartDiscount[];
  add(result: object, options?: Backbone.AddOptions): CartDiscount;
  add(results: object, options: Backbone.AddOptions = {}): CartDiscount | CartDiscount[] {
    const discounts = super.add(results, options);
    if (!options.silent) this.trigger('change');
    return discounts;
  }

  /** Takes these in place of all that have fired, or of all that haven't. */
  replace(results: PromotionResult[] = [], applied: boolean) {
    const named = this.add(
      results.map(result => ({ ...result, applied })),
      { parse: true },
    );
    this.remove(this.where({ applied }).filter(discount => !named.includes(discount)));
  }

  getActive() {
    return this.where({ applied: true });
  }

  /** Agreed name. */
  getAvailable() {
    return this.where({ applied: false });
  }

  getActiveForEntryNumber(entryNumber: number) {
    return findForLine(this.getActive(), entryNumber);
  }

  /** Whether other lines cost less together with this one. */
  joinsEntryNumber(entryNumber: number) {
    return this.getActive().some(({ attributes: { consumedEntries = [] } }) => {
      const numbers = consumedEntries.map(({ orderEntryNumber }) => orderEntryNumber);
      return numbers.length > 1 && numbers.includes(entryNumber);
    });
  }

  /** Agreed name. */
  getAvailableForEntryNumber(entryNumber: number) {
    return findForLine(this.getAvailable(), entryNumber);
  }
}

function findForLine(discounts: CartDiscount[], entryNumber: number) {
  return discounts
    .flatMap(discount => discount.getEntrieslinked())
    .filter(line => line.entryNumber === entryNumber);
}

/** Some answers hold it as a text. */
function readFlag(flag: unknown) {
  return flag === true || flag === 'true';
}

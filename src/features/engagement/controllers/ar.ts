import { __, type Context, context, type Next } from '#framework';
import { openProductList } from '../../catalogue';
import { ARPage, type ARPageOptions } from '../views/ARPage';
import { isAvailable, loadAR } from './arPlugin';

/** All that have a model. */
const productCodes = [
  'CANCSTG372D01',
  'GOL65W8',
  'SAMQE55Q7FNA',
  'SAMRF56N9740SR',
  'HEW13AP0000NL',
  'SAMUE55NU7500',
  'SAMWW90K4430YW',
  'SMEFAB5RUJ2',
  'SMEFAB28RPG3',
  'SONKD55AF9',
  'GOL55UK6950',
  'GOL65B8',
  'SAMUE65NU7170',
];

/** Shows a product in the shopper's room. Calls back once the page is open, or with an error. */
export async function openARPage(options: ARPageOptions, callback: Next = () => {}) {
  if (!options?.product) {
    setTimeout(callback, 0, new Error('Options is not an object'));
    return;
  }
  if (!(await loadAR())) return;
  const page = new ARPage({
    state: context.state,
    swipeBack: false,
    animated: false,
    ...options,
  });
  isAvailable(available => {
    if (available) {
      page.viewstack.pushView(page);
      setTimeout(callback);
      return;
    }
    page.destroy();
    context.dialogs.alert(
      __('La realtà aumentata non è supportata dal tuo dispositivo'),
      () => {},
      __('Realtà aumentata non disponibile'),
      __('Ok'),
    );
  });
}

/** Lists the products that can be shown in a room. */
export function openARListPage(_context: Context, next: Next) {
  openProductList(
    { fixedFilters: { objectID: productCodes } },
    { title: __('Realtà aumentata'), saveSearch: false, animatePreviousView: true },
  );
  setTimeout(next);
}

/*
 * Draws a grid of labelled cells that can be shown or hidden, with buttons that reload the home
 * list and open the canvas codes. The view's status says whether the grid is seen: `toggle`
 * changes it, and entering a status renders the view again.
 */
import { html } from 'lit-html';
import { __, AppView, type BaseViewOptions, context } from '#framework';
import { fetchCanvasCodes } from '../../catalogue/models/loadFromAlgolia';
import { fetchHomeBanners } from '../models/loadHomeBanners';
import { CanvasCodeModalView } from './CanvasCodeModalView';
import './DevGridView.css';

type Status = 'show' | 'hide';

interface DevGridOptions extends BaseViewOptions {
  status?: Status;
}

const columns = ['A', 'B', 'C'];
/**
 * Counted from 1, as the labels are.
 */
const rows = Array.from({ length: 49 }, (_, index) => index + 1);

interface DevGrid {
  isShown: boolean;
  onReload(): void;
  onShowCodes(): void;
  onToggle(): void;
}

/**
 * The label counts rows from 1, but the class and `--row` count from 0: the first cell reads "A1"
 * and has `row-0`. The stylesheet has to follow the second count.
 */
const devGrid = ({ isShown, onReload, onShowCodes, onToggle }: DevGrid) => html`
  <div class="buttons">
    <button class="refresh-button" @click=${onReload}>${__('Aggiorna')}</button>
    <button class="canvascodes-button" @click=${onShowCodes}>${__('Canvas')}</button>
    <button class="toggle-button" @click=${onToggle}>${__('Griglia')}</button>
  </div>
  <div class="grid" ?hidden=${!isShown}>
    ${rows.flatMap(row =>
      columns.map(
        column => html`
          <div class="cell col-${column.toLowerCase()} row-${row - 1}" style="--row: ${row - 1}">
            ${column + row}
          </div>`,
      ),
    )}
  </div>`;

/** Lets staff see where the banners stand in the grid, and whether a change has arrived. */
export class DevGridView extends AppView {
  static readonly STATUS_SHOW = 'show';
  static readonly STATUS_HIDE = 'hide';

  constructor(options: DevGridOptions = {}) {
    super(options);
    // Without an option the grid starts hidden, and the buttons alone are seen.
    this.status = options.status ?? DevGridView.STATUS_HIDE;
    this.debounce('toggle');
    this.debounce('reload');
  }

  addClass() {
    return 'dev-grid';
  }

  onRender() {
    const grid = devGrid({
      isShown: this.status === DevGridView.STATUS_SHOW,
      // The arrows look the method up on the view at each tap, so they reach whatever `debounce`
      // has put in its place.
      onReload: () => this.reload(),
      onShowCodes: () => this.showCanvasCodes(),
      onToggle: () => this.toggle(),
    });
    this.renderTemplate(grid);
  }

  onEnterStatus() {
    this.render();
  }

  toggle() {
    const { STATUS_SHOW, STATUS_HIDE } = DevGridView;
    this.changeStatus(this.status === STATUS_SHOW ? STATUS_HIDE : STATUS_SHOW);
  }

  /** The page follows the list. */
  reload() {
    // The entry has to go before the request is made, so that `fetchHomeBanners` cannot find it.
    context.cache.remove('fetch:home');
    fetchHomeBanners();
  }

  private showCanvasCodes() {
    // A failed request opens nothing: without codes there is no list to show.
    fetchCanvasCodes((_error, codes) => {
      if (codes) CanvasCodeModalView.showModal({ collection: codes.facetValues });
    });
  }
}

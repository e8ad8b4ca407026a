/*
 * Shows a picture, a scan button and a text that names the extra points, whose number comes from
 * the environment. A tap goes through the debounced onScan to playPromoscanner, and the page keeps
 * no state of the scan itself.
 */
import { html } from 'lit-html';
import { __, env, PageView, type PageViewOptions } from '#framework';
import { createPageBar } from '#shell';
import { playPromoscanner } from '../controllers/playGames';
import './PromoscannerPage.css';

/** Tells holders of the loyalty card what the codes in the stores are for, and scans one. */
export class PromoscannerPage extends PageView {
  protected barColor = 'C0';

  constructor(options: PageViewOptions) {
    super(options);
    this.addSubView('navigationBar', createPageBar(this, { center: 'Promoscanner' }));
    this.debounce('onScan');
  }

  addClass() {
    return 'promoscanner-page overflow-scroll';
  }

  onRender(rendered: boolean) {
    // The content depends on nothing that changes while the page is open, so one rendering is
    // enough and later calls leave it alone.
    if (rendered) return;
    const content = html`
      <div>
        <img src="assets/img/promoscanner.svg" alt="">
        <button class="main-action" @click=${() => this.onScan()}>
          <i class="icon-barcode"></i> ${__('Scansiona')}
        </button>
      </div>
      <p>
        ${__(
          'Scansiona il barcode che trovi nei punti info degli store Zelvaro: accumulerai subito %s punti extra e scoprirai le promozioni sugli acquisti in negozio dedicate a te.',
          env.GAMIFICATION_EXTRA_POINT,
        )}
      </p>`;
    this.renderTemplate(content);
  }

  onScan() {
    playPromoscanner();
  }
}

/*
 * Shows the result of an activated game: its texts, a picture with the prize, and a button that
 * leads to the promotions. The constructor picks title and picture by the type of game and
 * registers them as subviews; the first render fetches the picture back and lays out the page
 * once. The model also decides the order of the parts and their styling.
 */
import { html, nothing } from 'lit-html';
import { __, context, device, ImageView, PageView, type PageViewOptions } from '#framework';
import { createPageBar } from '#shell';
import { openPromotionsPage } from '../controllers/loyaltyClub';
import type { Game } from '../models/Game';
import './ActivatedGamePage.css';

/**
 * Points come with a number: a `sconto_1` of 50 gives "50 punti", a missing one "0 punti". Other
 * prizes show just the sign, € or %, and no amount.
 */
const prize = (game: Game) => {
  if (game.isDiscountPoint()) {
    return html`<p class="point"><b>${game.get('sconto_1') || 0}</b> ${__('punti')}</p>`;
  }
  return html`<p><b>${game.isDiscountEuro() ? '€' : '%'}</b></p>`;
};

/**
 * The second text stands below the prize for points, and above it otherwise.
 */
const screen = (game: Game, picture: HTMLElement | undefined, onPromos: () => void) => {
  const details = html`<p class="details">${game.get('info_2')}</p>`;
  return html`
    <div class="overflow-scroll">
      <h1>${__('Complimenti!')}</h1>
      <p>${game.get('info_1')}</p>
      ${game.isDiscountPoint() ? nothing : details}
      <div class="prize ${game.isPromoscanner() ? 'promoscanner' : ''}">${picture} ${prize(game)}</div>
      ${game.isDiscountPoint() ? details : nothing}
    </div>
    <button class="main-action" @click=${onPromos}>
      <i class="icon-coupon"></i> ${__('Le mie promo')} <i class="icon-arrow-right"></i>
    </button>`;
};

/** What a play has won, and the way to use it. */
export class ActivatedGamePage extends PageView<Game> {
  protected barColor = 'C0';

  constructor(options: PageViewOptions<Game>) {
    super(options);
    const [title, src] = this.describeGame();
    this.addSubView('navigationBar', createPageBar(this, { center: title }));
    if (src) this.addSubView('picture', new ImageView({ src, size: 'contain' }));
    this.debounce('onClickGoToPromos');
  }

  addClass() {
    return 'activated-game-page';
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    // A game that is neither Shake nor Promoscanner has no such subview; the picture is then
    // undefined and lit-html leaves its place empty.
    const picture = this.getSubView<ImageView>('picture')?.render().el;
    this.renderTemplate(screen(this.model, picture, () => this.onClickGoToPromos()));
  }

  /** A tablet shows the promotions beside the shopper's menu. */
  onClickGoToPromos() {
    if (device.isTablet()) context.page.navigate('user/promos', { trigger: true });
    else openPromotionsPage({ state: this.state });
  }

  private describeGame(): [title: string, picture?: string] {
    if (this.model.isShake()) return ['Shake', 'assets/img/crown_bag.svg'];
    if (this.model.isPromoscanner()) return ['Promoscanner', 'assets/img/crown_box.svg'];
    return [''];
  }
}

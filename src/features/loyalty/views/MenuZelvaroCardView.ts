/*
 * Draws the loyalty card of the signed-in shopper with its balance, or the ways to get a card, and
 * below it the texts of the club. refreshUser finds the user, follow starts listening to that
 * user's card, and the card's own events lead through onCardChange to a new drawing. What is shown
 * depends on the model, on whether the last reading ended well or failed, and on the side that is
 * turned up; getStatus makes one status of the first two. Methods change this state first and
 * render afterwards, since clubScreen is built anew from it at every drawing.
 */
import { html, nothing } from 'lit-html';
import {
  __,
  ask,
  askForAnswer,
  isCalledOff,
  money,
  PageView,
  type PageViewOptions,
  pubsub,
  RetryView,
} from '#framework';
import {
  askFirst,
  createAreaBar,
  getServerUrl,
  keepFresh,
  openOutside,
  readUrl,
  report,
  serverMarkup,
  whileBusy,
} from '#shell';
import { getUser } from '../../account/models/getUser';
import { isSignedIn } from '../../account/models/isSignedIn';
import type { User } from '../../account/models/User';
import type { ZelvaroCard } from '../models/ZelvaroCard';
import { announce, type ServerAnswer } from './announce';
import { cleanClubContent } from './cleanClubContent';
import { type CardStatus, clubCard } from './clubCard';
import { ZelvaroCardView } from './ZelvaroCardView';
import '../../../shell/views/pages/serverTexts.css';
import './MenuZelvaroCardView.css';

const thresholds = [
  '200 punti = 5€',
  '400 punti = 12€',
  '600 punti = 18€',
  '800 punti = 24€',
  '1000 punti = 30€',
];

interface ClubScreen {
  /** Missing while nobody is signed in, or known yet. */
  shopper?: User;
  status: CardStatus;
  /** Shows the back of the card. */
  isTurned: boolean;
  /** The server has told this page what the card is like: a balance from before may be old. */
  isRead: boolean;
  /** In place of the balance, when the card could not be read. */
  retry?: HTMLElement;
  /**
   * The element of a view that lives as long as the page, so redrawing the page does not build it
   * again.
   */
  waysToCard: HTMLElement;
  clubContent: string;
  onTurn(): void;
  onTurnBack(): void;
  onExplainPoints(): void;
  onRemove(): void;
  onReplace(): void;
}

/**
 * Without a shopper both names are missing, and the filter keeps a lone space from standing in for
 * the holder. The status "linked" is given only when the model has a card, which is why the
 * shopper can be relied on there.
 */
const clubScreen = (screen: ClubScreen) => {
  const { shopper, status, isTurned, onTurn, onTurnBack } = screen;
  const { firstName, lastName } = shopper?.attributes ?? {};
  const card = status === 'linked' ? shopper!.zelvaroCard : undefined;
  // A retry goes before the balance, and the balance waits until the card has been read. The
  // button to remove the card needs just the card, so it stays even after a failed reading.
  return html`
    ${clubCard({
      status,
      number: card?.get('cardNumber'),
      holder: [firstName, lastName].filter(Boolean).join(' '),
      isTurned,
      onTurn,
      onTurnBack,
    })}
    ${screen.retry ?? (card && screen.isRead ? balance(card, screen.onExplainPoints) : nothing)}
    ${card ? html`<button class="link" @click=${screen.onRemove}>${__('Dissocia card')}</button>` : nothing}
    ${status === 'none' ? [replacement(screen.onReplace), screen.waysToCard] : nothing}
    <div class="server-text">${serverMarkup(screen.clubContent, cleanClubContent)}</div>`;
};

/**
 * The bonus is cut down to whole euros, not rounded: 30.5 is written as € 30,00.
 */
const balance = (card: ZelvaroCard, onThresholds: () => void) => {
  // The points may come as a number or as text. A missing value turns into NaN, which fails the
  // comparison just as -1 does, so both give the message that the balance is not available, while
  // 0 is shown as a balance.
  const points = Number.parseInt(String(card.get('userLoyaltyPoints')), 10);
  return points >= 0
    ? html`
        <section class="balance">
          <h2>${__('il tuo saldo punti Zelvaro Club')}</h2>
          <p><b>${points} ${__('Punti')}</b> | ${money(Math.trunc(card.get('maxBonus')))}</p>
          <button @click=${onThresholds}>${__('Soglie punti')} <i class="icon-info"></i></button>
        </section>`
    : html`
        <p class="balance">
          ${__('Il controllo sul tuo saldo in questo momento non è disponibile')}
        </p>`;
};

const replacement = (onChange: () => void) => html`
  <p class="old-card">
    ${__('Hai una Velmora card?')}
    <button class="link" @click=${onChange}>${__('Sostituisci card')}</button>
  </p>`;

/** The shopper's loyalty card, and what its club has to tell. */
export class MenuZelvaroCardView extends PageView<User> {
  protected barColor = 'C0';

  private waysToCard = new ZelvaroCardView();
  private isTurned = false;
  /** What became of the last question for the card. */
  private reading?: 'done' | 'failed';
  private clubContent = '';

  preinitialize() {
    // The base constructor runs this before it binds the events. A class field would be assigned
    // only after that constructor, too late for the links to be heard.
    super.preinitialize();
    this.events = { 'click a': 'navigateOutside' };
  }

  constructor(options: PageViewOptions<User>) {
    super(options);
    this.addSubView('navigationBar', createAreaBar(this, { center: __('Zelvaro Card') }));
    this.addSubView('zelvaroCard', this.waysToCard);
    this.listenTo(pubsub, 'login', this.refreshUser);
    this.listenTo(pubsub, 'logout', this.emptyLoggedUser);
    // With nobody signed in there is no card to ask for, so the refresh does nothing.
    keepFresh(this, () => isSignedIn() && this.refreshUser());
    report('screenView', { screenType: 'zelclub', screenName: 'zelclub' });
  }

  addClass() {
    return 'zelvaro-card-page overflow-scroll';
  }

  onRender(rendered: boolean) {
    const { model, isTurned, waysToCard, clubContent } = this;
    const screen = clubScreen({
      shopper: model,
      status: this.getStatus(),
      isTurned,
      isRead: this.reading === 'done',
      retry: this.reading === 'failed' ? this.getSubView('retry')?.el : undefined,
      waysToCard: waysToCard.el,
      clubContent,
      onTurn: () => this.flipCard(),
      onTurnBack: () => this.flipCardBack(),
      onExplainPoints: () => this.getThresholds(),
      onRemove: () => this.onRemoveCardAssociated(),
      onReplace: () => this.changeCard(),
    });
    this.renderTemplate(screen);
    // The rest belongs to the first drawing. Reading the card causes further drawings, and if each
    // of them read it again, the page would never stop asking.
    if (rendered) return;
    waysToCard.render();
    if (isSignedIn()) this.refreshUser();
  }

  /** Reads the card of whoever is signed in. */
  async refreshUser() {
    // Only a failure is cleared before asking again. After a good reading the balance stays on the
    // screen while the new answer is on its way.
    if (this.reading === 'failed') this.forgetReading();
    try {
      const user = (await getUser())!;
      // Listening has to start before the fetch, because its success is not handled here: it
      // arrives as the card's "sync" event in onCardChange.
      this.follow(user);
      const { zelvaroCard } = user;
      await ask(handlers => zelvaroCard.fetch({ network: 'user:zelvarocard', ...handlers }));
    } catch (failure) {
      // A request that was called off is no failure of the card, so the page stays as it is.
      if (!isCalledOff(failure)) this.showFailure();
    }
  }

  /** Nobody is signed in any longer: the card is not for the next one's eyes. */
  emptyLoggedUser() {
    // A late answer for this card must not mark the page as read after its owner has left.
    if (this.model) this.stopListening(this.model.zelvaroCard);
    this.model = undefined!;
    this.isTurned = false;
    // This also draws the page, so it comes last, when the shopper is gone and the card is turned
    // back.
    this.forgetReading();
  }

  flipCard() {
    this.isTurned = true;
    this.render();
  }

  flipCardBack() {
    this.isTurned = false;
    this.render();
  }

  getThresholds() {
    // Each threshold ends in a line break, the one tag that the notice is told to allow.
    const text = thresholds.map(line => `${line}<br>`).join('');
    pubsub.trigger('notify', text, { type: 'info', showIcon: false, allowedTags: '<br>' });
  }

  /** A card of the old kind becomes a new one on the web site. */
  changeCard() {
    openOutside(getServerUrl('/online/my-account/zelvaro-club/request'));
  }

  async onRemoveCardAssociated() {
    const isConfirmed = await askFirst({
      title: __('Dissocia card'),
      message: __('Procedere con la dissociazione della Zelvaro Club dal profilo?'),
      confirm: __('Dissocia'),
    });
    if (isConfirmed) this.dissociate();
  }

  /** The links of the club lead out of the app. */
  navigateOutside(event: Event) {
    // The tap is stopped before the link is looked at, so one without a usable address does not
    // move the app either.
    event.preventDefault();
    event.stopPropagation();
    // The attribute holds the link as it was written, so a bare "#" can be recognised. A relative
    // one is resolved against the server and not against the app.
    const link = (event.currentTarget as HTMLElement).getAttribute('href');
    const url = link && link !== '#' && readUrl(link, getServerUrl('/'));
    if (url) openOutside(url.href);
  }

  private getStatus(): CardStatus {
    // The order matters. A known card goes before a failure, so a refresh that fails does not hide
    // its number. Without a card, a failure gives "unreadable", a finished reading gives "none",
    // and before either of them the status is "unknown", so that nobody is told too early to have
    // no card.
    if (!isSignedIn()) return 'none';
    if (this.model?.haveZelvaroCard()) return 'linked';
    if (this.reading === 'failed') return 'unreadable';
    return this.reading === 'done' ? 'none' : 'unknown';
  }

  private follow(user: User) {
    // Each refresh comes through here. For the same user it must not add the listeners a second
    // time or ask for the club's texts again.
    if (this.model === user) return;
    this.model = user;
    // The change of cardAssociated is heard too, since dissociate sets it before and after its
    // request and relies on this to redraw.
    this.listenTo(user.zelvaroCard, 'sync destroy change:cardAssociated', this.onCardChange);
    this.render();
    user.zelvaroCard.getRedactionalContent((_failure, answer) => {
      // When the texts can't be had the list is empty, and so is the content; a paragraph without
      // content adds nothing.
      const paragraphs = answer?.cmsParagraphComponents?.cmsParagraphComponents ?? [];
      this.clubContent = paragraphs.map(({ content }) => content ?? '').join('');
      this.render();
    });
  }

  private onCardChange() {
    this.reading = 'done';
    // Without a card there is no back to show, and a card that is linked later starts with its
    // front.
    if (!this.model.haveZelvaroCard()) this.isTurned = false;
    this.render();
  }

  private forgetReading() {
    this.reading = undefined;
    this.removeSubView('retry');
    this.render();
  }

  private showFailure() {
    this.reading = 'failed';
    // The words depend on what is known: with a card only the balance is in doubt, without one the
    // card itself is.
    const text = this.model?.haveZelvaroCard()
      ? __('Il controllo sul tuo saldo in questo momento non è disponibile.')
      : __('Non siamo riusciti a leggere la tua carta.');
    const retry = new RetryView({ text, retry: () => this.refreshUser() });
    this.replaceSubView('retry', retry.render());
    this.render();
  }

  /** The page has no card at once, and has it back when the server refuses. */
  private async dissociate() {
    // The card is kept here because the model may be emptied by a logout while the request is
    // under way.
    const card = this.model.zelvaroCard;
    // Through the change event this redraws the page without the card, before the server is asked.
    card.set({ cardAssociated: false });
    if (await whileBusy(removeCard(card))) this.scrollToElement(0);
    else card.set({ cardAssociated: true });
  }
}

async function removeCard(card: ZelvaroCard) {
  const answer = await askForAnswer<ServerAnswer>(handlers => card.destroy(handlers));
  announce(answer, __('La tua Zelvaro Club è stata dissociata'));
  // Reached only when the server has agreed. The caller takes this true as the sign that the card
  // may stay away.
  return true;
}

/*
 * Lists the legal pages, the chat, the app rating and the version of the app. The view passes data
 * and handlers to template functions and draws itself again when the configuration changes, so the
 * chat row follows it. The version line has two roles: on the production servers it counts touches
 * and can open the choice of environments, elsewhere it names the environment and offers to leave
 * it.
 */
import { html, nothing } from 'lit-html';
import { __, context, guardTaps, PageView, type PageViewOptions, type State } from '#framework';
import {
  AppRateView,
  askForRating,
  ChangeEnvironmentModal,
  changeEnvironment,
  createAreaBar,
  ENV_API_PRODUCTION,
  getEnv,
  type MenuRow,
  menuRow,
  openLegalPage,
  openPrivacyNotice,
  openTermsOfSale,
  report,
} from '#shell';
import { chat, explainAbsence, openAssistancePrivacy } from '../controllers/assistance';
import './InformativePage.css';

/** What shoppers can read, by the names of the rows. */
const legalPages: Record<string, (state?: State) => void> = {
  'Condizioni Generali di vendita': state => openTermsOfSale(state),
  'Informativa sulla privacy': state => openPrivacyNotice(state),
  'Utilizzo dei Cookies': state =>
    openLegalPage('utilizzocookies', 'Utilizzo Cookies', 'info/cookies', state),
  'Modalità di pagamento': state =>
    openLegalPage('modalitapagamento', 'Modalità di pagamento', 'info/payment', state),
  'Reso e diritto di recesso': state =>
    openLegalPage('resoritiro', 'Reso e diritto di recesso', 'info/withdrawal-rights', state),
  'Privacy policy assistenza clienti': state =>
    openAssistancePrivacy('info/privacy-policy-assistenza-clienti', state),
};

/** How soon one touch of the version must follow another, in ms. */
const TOUCH_GAP = 500;
/** So many touches in a row open the environments. */
const TOUCHES = 4;

interface Information {
  legalPages: MenuRow[];
  stars: HTMLElement;
  /** Nothing while the retailer offers no chat. */
  chat?: { isOpen: boolean; onTap(): void };
  version: string;
  /** The servers that a tester has chosen. */
  environment?: string;
  onRate(): void;
  onTouchVersion(): void;
  onLeaveEnvironment(): void;
}

const information = (info: Information) => html`
  <ul class="menu-rows">${info.legalPages.map(menuRow)}</ul>
  ${info.chat ? chatRow(info.chat) : nothing}
  <button class="rate-app" @click=${info.onRate}>
    ${info.stars} <span>${__('Valuta la nostra app')}</span>
  </button>
  ${
    info.environment
      ? html`
          <button class="version attention" @click=${info.onLeaveEnvironment}>
            ${info.version} <strong>Env. ${info.environment}</strong>
          </button>`
      : html`<p class="version" @pointerdown=${info.onTouchVersion}>${info.version}</p>`
  }`;

/**
 * Outside its hours the row gets another class but still takes taps, because the tap then explains
 * the absence.
 */
const chatRow = ({ isOpen, onTap }: NonNullable<Information['chat']>) => html`
  <ul class="menu-rows ${isOpen ? '' : 'deactive'}">
    ${menuRow({ name: 'Supporto via chat', icon: 'icon-chat', onTap })}
  </ul>`;

/** Leads to the legal pages and to the retailer's assistance. */
export class InformativePage extends PageView {
  protected barColor = 'C0';
  private stars = new AppRateView({ rate: 5 });
  /**
   * Touches in the current series; the timer sets it back to 0.
   */
  private touches = 0;
  private touchTimer = 0;

  constructor(options: PageViewOptions) {
    super(options);
    this.addSubView('navigationBar', createAreaBar(this, { center: __('Informazioni') }));
    this.addSubView('stars', this.stars);
    this.stars.el.ariaHidden = 'true';
    this.listenTo(context.configuration, 'change', this.render);
    report('screenView', { screenType: 'profile', screenName: 'info' });
  }

  addClass() {
    return 'informative-page overflow-scroll';
  }

  /**
   * Runs in full each time, with no early return: the chat row depends on the configuration of the
   * moment.
   */
  onRender() {
    const { configuration, app } = context;
    const environment = getEnv();
    // Version 4.1.0 without a build reads "v. 4.1.0"; a build of 12 would add "(12)". Production
    // is passed on as no environment, which selects the version line that counts touches.
    const content = information({
      legalPages: Object.entries(legalPages).map(([name, open]) => ({
        name,
        onTap: () => this.open(open),
      })),
      stars: this.stars.render().el,
      chat: configuration.chatEnabled()
        ? { isOpen: configuration.chatIsActive(), onTap: this.onChatClick }
        : undefined,
      version: `v. ${app.version} ${app.build ? `(${app.build})` : ''}`,
      environment: environment === ENV_API_PRODUCTION ? undefined : environment,
      onRate: this.onRate,
      onTouchVersion: () => this.onTouchVersion(),
      onLeaveEnvironment: () => this.askToLeave(environment),
    });
    this.renderTemplate(content);
  }

  onDestroy() {
    super.onDestroy();
    // Otherwise a finished series could still open the environments after the page is gone.
    clearTimeout(this.touchTimer);
  }

  private open(open: (state?: State) => void) {
    // The second of two quick taps finds another page on top.
    if (this.viewstack.getView() === this) open(this.state);
  }

  /**
   * The hours are asked again at the tap, as the chat may have opened or closed since the last
   * render.
   */
  private onChatClick = guardTaps(() => {
    if (context.configuration.chatIsActive()) chat();
    else explainAbsence();
  });

  private onRate = guardTaps(() => askForRating(true));

  /** Testers touch it quickly several times to choose other servers. */
  private onTouchVersion() {
    this.touches += 1;
    // Leaves the running timer alone: touches at 0, 100, 200 and 300 ms open the dialog at 700,
    // which is 500 after the third, and further touches until then neither delay it nor open
    // another.
    if (this.touches >= TOUCHES) return; // the series is complete
    clearTimeout(this.touchTimer);
    // Started anew by each of the first three touches. If 500 ms pass without a next one, the
    // count returns to 0 and the series begins again.
    this.touchTimer = window.setTimeout(() => {
      if (this.touches >= TOUCHES) ChangeEnvironmentModal.show();
      this.touches = 0;
    }, TOUCH_GAP);
  }

  private askToLeave(environment: string) {
    const name = environment.charAt(0).toUpperCase() + environment.slice(1);
    // Button 2 is the second label, "Confermo"; other answers change nothing. An environment
    // "quality-2" reads "Quality-2" in the question.
    context.dialogs.confirm(
      `${__("Sei sicuro di voler disattivare l'ambiente di: ")}${name}`,
      button => button === 2 && changeEnvironment(),
      __('Attenzione'),
      [__('Annulla'), __('Confermo')],
    );
  }
}

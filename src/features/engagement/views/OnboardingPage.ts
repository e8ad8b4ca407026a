/*
 * Shows the first-start slides in a swiper: three with texts and a fixed one that lists what
 * signing in brings. The slides are rendered once, while the buttons sit in an element of their
 * own that is rendered again at each slide change. The carousel's slideChange event leads to
 * onSlideChange, which reports the page, grants consent when the privacy slide is left and then
 * moves activeSlide, from which isLastSlide is derived. The buttons of the last slide end in
 * finish, which triggers success-login or success-guest. Links inside the slides open a modal on
 * the same view stack.
 */
import { html } from 'lit-html';
import { __, context, device, PageView, type PageViewOptions, type ViewStack } from '#framework';
import { storage } from '#platform';
import { openUrlOrAppActionUrl, report, richText, StaticModal } from '#shell';
import { isSignedIn } from '../../account/models/isSignedIn';
import { openOneTrustModalView } from '../../analytics/models/onetrust';
import { installTrackers } from '../../analytics/models/startTrackers';
import { handOver } from '../controllers/handOver';
import type { SlideText } from '../models/OnboardingSlides';
import { createSlider } from './createSlider';
import './OnboardingPage.css';

/**
 * The page value has two uses: '1' selects the picture onboarding-1-item.svg and is also the key
 * under which takeServerText looks for a replacement. Titles and subtitles may hold markup,
 * because the template passes them through richText.
 */
const texts: SlideText[] = [
  {
    page: '1',
    title: 'Benvenuto in <br />Zelvaro',
    subtitle: 'Ogni giorno con te, per portare la migliore tecnologia al tuo servizio.',
  },
  {
    page: '2',
    title: 'Privacy Policy',
    subtitle:
      "Per l'utilizzo dei tuoi dati personali tramite l'App ti invitiamo a leggere la nostra " +
      '<a href="/in-app/infoprivacy" class="js-link-onboarding">Privacy Policy</a>.',
  },
  {
    page: '3',
    title: 'Tantissimi<br />servizi',
    subtitle:
      'Puoi tenere traccia dei tuoi ordini, richiedere assistenza via chat, ricevere notifiche sugli stock dei prodotti',
  },
];

const advantages = [
  ['💶', 'Procedimento di checkout più rapido'],
  ['📦', 'Storia dei tuoi ordini'],
  ['🚛', 'Tracciabilità dei tuoi acquisti'],
  ['📬', 'Gestione dei tuoi indirizzi'],
  ['🎁', 'Salvataggio nella tua lista dei desideri'],
] as const;

/**
 * Same order as the sections in the template: the three texts, then the sign-in slide. The
 * carousel's index picks the name, so index 3 gives 'services2', which isLastSlide takes for the
 * end. A slide that is added or removed needs the same change here.
 */
const slideNames = ['welcome', 'privacy', 'services', 'services2'] as const;

const slides = (slideTexts: SlideText[]) => html`
  <img class="logo" src="assets/img/onboarding/logo.svg" alt="Zelvaro">
  <div class="swiper">
    <div class="swiper-wrapper">
      ${slideTexts.map(
        ({ page, title, subtitle }) => html`
          <section class="swiper-slide">
            <img src="assets/img/onboarding/onboarding-${page}-item.svg" alt="">
            <h1>${richText(title)}</h1>
            <p>${richText(subtitle, '<a><p><strong><i><em><span>')}</p>
          </section>`,
      )}
      <section class="swiper-slide">
        <h1>Accedi o Registrati per ottimizzare<br>la tua esperienza d'acquisto</h1>
        <ul>
          ${advantages.map(([icon, text]) => html`<li><i>${icon}</i>${text}</li>`)}
        </ul>
      </section>
    </div>
  </div>
  <div class="swiper-pagination"></div>`;

interface SlideControls {
  isLastSlide: boolean;
  isLogged: boolean;
  onNextSlide(): void;
  onSkip(): void;
}

const slideControls = ({ isLastSlide, isLogged, onNextSlide, onSkip }: SlideControls) => html`
  ${
    isLastSlide
      ? html`
          <button type="button" class="main-action" @click=${onNextSlide}>
            ${__(isLogged ? 'Entra' : 'Accedi/Registrati')}
          </button>`
      : html`
          <button type="button" class="next" @click=${onNextSlide}>
            <i class="icon-arrow-right" aria-label="Avanti"></i>
          </button>`
  }
  <button type="button" class="skip" ?hidden=${!isLastSlide} @click=${onSkip}>${__('Salta')}</button>`;

/** What a new shopper sees first: a welcome, privacy, the app's services, and the way to sign in. */
export class OnboardingPage extends PageView {
  /** Whether somebody has signed in before: an update may show new slides. */
  readonly isLogged = isSignedIn();
  private carousel?: ReturnType<typeof createSlider>;
  /**
   * Kept out of the slides' template, so that new buttons can be rendered without touching the
   * markup that the swiper works on.
   */
  private controls = document.createElement('div');
  private activeSlide: (typeof slideNames)[number] = 'welcome';

  preinitialize() {
    super.preinitialize();
    this.attributes = { tabindex: '-1' };
    this.events = {
      'click .js-link-onboarding': 'onClickGenericLink',
      'click .js-link-privacy': 'onClickPrivacy',
    };
  }

  constructor(options: PageViewOptions) {
    super({ ...options, animated: false, swipeBack: false });
    this.el.classList.toggle('logged', this.isLogged);
    this.controls.className = 'controls';
    this.debounce('openStaticPage');
    // An iPhone that may not follow its owner has nothing to ask about.
    if (device.isIos() && storage.get('idfa:isSet') === 'true') openOneTrustModalView();
    if (device.isAndroid()) context.statusbar.backgroundColorByHexString('#bec0c4');
    setTimeout(() => this.findPosition(), 1000);
  }

  /** Goes on once the shopper has passed the slides. */
  static present(viewstack: ViewStack, done: () => void) {
    handOver(new OnboardingPage({ viewstack }), viewstack, done);
  }

  addClass() {
    return 'onboarding-page';
  }

  /** The question about cookies gives the focus back to where it was. */
  onActivate(isPush: boolean) {
    super.onActivate(isPush);
    if (isPush) this.el.focus();
  }

  private get isLastSlide() {
    return this.activeSlide === slideNames.at(-1);
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    this.renderTemplate(slides(texts.map(takeServerText)));
    this.el.append(this.controls);
    // The slider searches the page for its elements, so the template has to be rendered before
    // this. The direct call below sets up the first slide, and needs this.carousel to be assigned
    // already.
    this.carousel = createSlider(this.el, { slideChange: () => this.onSlideChange() });
    this.onSlideChange();
  }

  onDestroy() {
    this.carousel?.destroy();
  }

  onSlideChange() {
    const { activeIndex, slides } = this.carousel!;
    report('onboarding_page', { pageNumber: activeIndex + 1 });
    slides.forEach((slide, index) => {
      slide.inert = index !== activeIndex; // no key or screen reader gets ahead
    });
    // Has to run while activeSlide still names the slide being left. Going from index 1 to 2, it
    // finds 'privacy' and grants consent; after the assignment below it would find 'services' and
    // do nothing.
    this.leaveSlide();
    this.el.classList.remove(this.activeSlide);
    this.activeSlide = slideNames[activeIndex]!;
    this.el.classList.add(this.activeSlide);
    const controls = slideControls({
      isLastSlide: this.isLastSlide,
      isLogged: this.isLogged,
      onNextSlide: () => this.onNextSlide(),
      onSkip: () => this.onNext(),
    });
    // Read before rendering: on the way to or from the last slide the focused button is replaced
    // by another, and the focus is lost with it.
    const hadFocus = this.controls.contains(document.activeElement);
    this.renderTemplate(controls, this.controls);
    if (hadFocus) this.controls.querySelector('button')!.focus(); // the last slide has another one
  }

  /** Whoever has read about privacy agrees to be measured; only the cookies decide by whom. */
  private leaveSlide() {
    // A step back to the welcome slide counts as leaving too, and the first call from onRender
    // passes by, since activeSlide is then 'welcome'.
    if (this.activeSlide !== 'privacy') return;
    context.settings.set('privacy:consentGranted', true);
    installTrackers();
    context.analytics?.consentGranted(true);
    context.facebook?.consentGranted(true);
    context.airship?.enabledDataCollection();
  }

  onNextSlide() {
    // Somebody who has signed in before sees 'Entra' and goes on by the guest event; others see
    // 'Accedi/Registrati' and are sent to sign in.
    if (this.isLastSlide) this.finish(!this.isLogged);
    else this.carousel!.slideNext();
  }

  /** Goes on as a guest. */
  onNext() {
    if (this.isLastSlide) this.finish(false);
  }

  private finish(wantsSignIn: boolean) {
    const { cache, settings } = context;
    this.trigger(wantsSignIn ? 'success-login' : 'success-guest');
    installTrackers();
    context.airship?.enabled();
    settings.set('geo:enabled', true);
    cache.set('geo:enabled', true);
  }

  onClickGenericLink(event: Event) {
    event.preventDefault();
    const link = (event.currentTarget as Element).getAttribute('href') ?? '';
    // Takes what follows in-app/ as the key of a static page: '/in-app/infoprivacy' gives
    // 'infoprivacy'. Without a match, or with nothing after the slash, key is falsy and the link
    // is opened only if it contains 'http'.
    const [, key] = link.match(/^\/?in-app\/?(.*)/) ?? [];
    if (key) this.openStaticPage(key);
    else if (link.includes('http')) openUrlOrAppActionUrl(link);
  }

  onClickPrivacy(event: Event) {
    event.preventDefault();
    this.openStaticPage('infoprivacy');
  }

  openStaticPage(name: string) {
    // The privacy text differs by platform: 'infoprivacy' becomes 'infoprivacyandroid' or
    // 'infoprivacyios'. Other names are used as they are.
    const key = name === 'infoprivacy' ? name + (device.isAndroid() ? 'android' : 'ios') : name;
    const { viewstack } = this;
    const modal = new StaticModal({ key, title: __('Informazioni sulla privacy'), viewstack });
    // The back button is pointed at this view stack for as long as the modal is open; its 'pop'
    // event takes that back.
    context.backbutton.layer = viewstack;
    modal.once('pop', () => {
      context.backbutton.layer = undefined;
    });
    viewstack.pushView(modal, { animated: true });
  }

  private findPosition() {
    // The timer from the constructor is not cancelled, so it may fire after the page has gone.
    if (this.destroyed) return;
    context.geolocation?.getCurrentPosition((error, position) => {
      if (!error && position) context.cache.set('geo:myCurrentPosition', position);
    });
  }
}

/** The retailer's words replace the built-in ones where there are any. */
function takeServerText(text: SlideText): SlideText {
  // An empty title or subtitle from the server counts as none, because || falls back to the
  // built-in text. Each of the two is replaced on its own.
  const own = context.collections.onboarding?.get(text.page)?.attributes;
  return { ...text, title: own?.title || text.title, subtitle: own?.subtitle || text.subtitle };
}

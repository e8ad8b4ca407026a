/*
 * Shows four introductory slides that end in a choice between signing in and going on as a guest.
 * `start` is the way in: it either calls `done` at once or creates a layer for the page and passes
 * both to `handOver`. The template knows nothing of the view; it gets three callbacks, of which
 * one moves the slider and two trigger "success-login" or "success-guest" on the page.
 */
import { html, nothing } from 'lit-html';
import { __, context, device, env, PageView, type PageViewOptions } from '#framework';
import { createLayer } from '#shell';
import { handOver } from '../controllers/handOver';
import { createSlider } from './createSlider';
import './OnboardingPage.css';

interface Introduction {
  onNextSlide(): void;
  onSignIn(): void;
  onGoOnAsGuest(): void;
}

/**
 * The slide on notifications carries the class with which Swiper by default bans swiping, so its
 * buttons are the way on. Both do the same, they move to the next slide; the second is there on
 * Android alone.
 */
const introduction = ({ onNextSlide, onSignIn, onGoOnAsGuest }: Introduction) => html`
  <img class="logo" src="assets/img/onboarding/logo.svg" alt="Zelvaro">
  <div class="swiper">
    <div class="swiper-wrapper">
      <section class="swiper-slide">
        <h1>${__('Benvenuti nell’app di Zelvaro!')}</h1>
        <p>${__('Ogni giorno con te, per portare la migliore tecnologia al tuo servizio')}</p>
      </section>
      <section class="swiper-slide">
        <h1>${__('Categorie')}</h1>
        <p>${__('Esplora le nostre categorie di offerta per trovare il prodotto più adatto alle tue esigenze')}</p>
      </section>
      <section class="swiper-slide swiper-no-swiping">
        <h1>${__('Notifiche')}</h1>
        <p>${__('Resta informato in tempo reale sulle nostre promo, sullo stato dei tuoi ordini e sui lanci di nuovi prodotti')}</p>
        <button type="button" class="main-action" @click=${onNextSlide}>
          ${__('Attiva notifiche')}
        </button>
        ${
          device.isAndroid()
            ? html`<button type="button" @click=${onNextSlide}>${__('Salta')}</button>`
            : nothing
        }
      </section>
      <section class="swiper-slide">
        <h1>${__('Prossimo passo')}</h1>
        <p>${__('Effettua il login se sei già registrato, registrati oppure continua come ospite.')}</p>
        <button type="button" class="main-action" @click=${onSignIn}>
          ${__('Accedi/Registrati')}
        </button>
        <button type="button" @click=${onGoOnAsGuest}>${__('Salta')}</button>
      </section>
    </div>
  </div>
  <div class="swiper-pagination"></div>`;

/** The slides of earlier versions, which no route shows any more. Agreed names. */
export class IntroductionPage extends PageView {
  /**
   * Nothing until the first render, hence the `?.` where it is used.
   */
  private carousel?: ReturnType<typeof createSlider>;

  constructor(options: PageViewOptions) {
    super({ ...options, animated: false, swipeBack: false });
    const { cache, settings, statusbar } = context;
    if (device.isAndroid()) statusbar.backgroundColorByHexString(env.PRIMARY_COLOR);
    // Happens as soon as the page is built, whatever the shopper taps on the slides later: both
    // keys become true in the settings and in the cache.
    for (const key of ['geo:enabled', 'pushNotification:enabled']) {
      settings.set(key, true);
      cache.set(key, true);
    }
  }

  /** Goes on at once for whoever has seen them. */
  static start(done: () => void) {
    if (context.settings.get('app:init')) return done();
    const viewstack = createLayer('onboarding-layer');
    handOver(new IntroductionPage({ viewstack }), viewstack, done);
  }

  addClass() {
    return 'introduction-page onboarding-page';
  }

  onRender(rendered: boolean) {
    // A second run would put another slider on the same element.
    if (rendered) return;
    const slides = introduction({
      onNextSlide: () => this.carousel?.slideNext(),
      onSignIn: () => this.trigger('success-login'),
      onGoOnAsGuest: () => this.trigger('success-guest'),
    });
    this.renderTemplate(slides);
    // Comes after the template, since the slider works on the markup that it has just drawn.
    this.carousel = createSlider(this.el);
  }

  onDestroy() {
    this.carousel?.destroy();
  }
}

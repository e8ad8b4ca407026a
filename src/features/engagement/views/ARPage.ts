/*
 * Runs the AR scene for a product: the viewer draws behind a transparent document, and the page
 * lays touch area, messages and buttons over it. Activation starts the viewer and sets its
 * callbacks; what they report goes into fields, from which draw renders the whole page anew. With
 * a modelUrl the model is added soon after the viewer is ready, otherwise on a tap of the add
 * button. Both close and onDestroy shut the viewer down and cover the scene again.
 */
import { html, nothing } from 'lit-html';
import { ButtonCartView } from '#buttons';
import { __, PageView, type PageViewOptions, pubsub } from '#framework';
import { type DownloadReport, platform } from '#platform';
import { report } from '#shell';
import type { Product } from '../../catalogue/models/Product';
import { getAR } from '../controllers/arPlugin';
import { ARLiftModalView, getTextValue } from './ARLiftModalView';
import { ARScreenshotModalView } from './ARScreenshotModalView';
import { formatBytes } from './formatBytes';
import { movingPhone } from './movingPhone';
import './ARPage.css';

export interface ARPageOptions extends PageViewOptions {
  product: Product;
  /** The address of the 3D model. Without one the viewer lets the shopper choose. */
  modelUrl?: string;
  /** Stands on the screenshots. */
  text?: string;
  productCode?: string;
  /** The class of the document while the scene shows through the app. */
  arActiveClassName?: string;
}

interface Controls {
  /** What the viewer is about to do. */
  progress?: 'initializing' | 'loading';
  message: string;
  /**
   * Adds the class 'over' while the words stay in the page, so that they don't vanish before the
   * fade.
   */
  isMessageOver: boolean;
  tools: Tools;
  onTouch(event: TouchEvent): void;
  onCancel(): void;
  onClose(): void;
}

interface Tools {
  /**
   * True without a modelUrl, once the viewer is ready or editing. A page with a fixed model
   * doesn't offer the button.
   */
  canAdd: boolean;
  canEdit: boolean;
  /**
   * True while the slider is open; the lift button then gives way to it.
   */
  isLifting: boolean;
  /** In centimetres. */
  lift: number;
  /**
   * The element of the 'cart' subview, the same one at each draw, so it keeps its state and
   * listeners.
   */
  cartButton: HTMLElement;
  onAdd(): void;
  onLift(event: Event): void;
  onTakePicture(): void;
}

/** How long a message stays, in ms. */
const MESSAGE_TIME = 3000;

/**
 * The close button is hidden during a download, when the cancel button is the way out: it stops
 * the download before the page closes.
 */
const controls = (shown: Controls) => html`
  <div
    class="touch-area"
    @touchstart=${shown.onTouch}
    @touchmove=${shown.onTouch}
    @touchend=${shown.onTouch}
    @touchcancel=${shown.onTouch}
  ></div>
  ${shown.progress === 'initializing' ? movingPhone : nothing}
  ${shown.progress === 'loading' ? loading(shown.onCancel) : nothing}
  <p class="message ${shown.isMessageOver ? 'over' : ''}" role="status">${shown.message}</p>
  <button
    class="tool-button close"
    aria-label=${__('Chiudi')}
    ?hidden=${shown.progress === 'loading'}
    @click=${shown.onClose}
  ><i class="icon-close"></i></button>
  ${tools(shown.tools)}`;

const tools = (shown: Tools) => html`
  <div class="tools">
    <button
      class="tool-button lift ${shown.isLifting ? 'hide' : ''} ${shown.lift > 0 ? 'show-lift' : ''}"
      aria-label=${__('Solleva il prodotto')}
      ?hidden=${!shown.canEdit}
      @click=${shown.onLift}
    >
      ${shown.lift > 0 ? html`<span>${shown.lift} <small>cm</small></span>` : nothing}
      <i class="icon-lift"></i>
    </button>
    ${shown.cartButton}
    <button
      class="tool-button add"
      aria-label=${__('Scegli un prodotto')}
      ?hidden=${!shown.canAdd}
      @click=${shown.onAdd}
    ><i class="icon-plus"></i></button>
    <button
      class="tool-button screenshot"
      aria-label=${__('Scatta una foto')}
      ?hidden=${!shown.canEdit}
      @click=${shown.onTakePicture}
    ><i class="icon-camera"></i></button>
  </div>`;

const loading = (onCancel: () => void) => html`
  <div class="loading">
    <i class="icon-zelvaro"></i>
    <button @click=${onCancel}>${__('Annulla')}</button>
  </div>`;

/** Lets the shopper place a product in the room. The viewer draws the scene behind this page. */
export class ARPage extends PageView {
  /**
   * Declared for its type alone: a real field could overwrite what the super constructor has
   * stored.
   */
  declare options: ARPageOptions;

  /**
   * Must stay above arState, whose first value is read from it.
   */
  private ar = getAR();
  private arState = this.ar.STATE_INITIALIZING;
  /** In metres, as the slider tells it. */
  private lift = '0';
  /**
   * Set exactly while the slider counts as open. It also tells a close that still needs handling
   * from one already handled.
   */
  private liftModal?: ARLiftModalView;
  private message = '';
  private isMessageOver = true;
  private messageTimer = 0;
  private modelTimer = 0;

  constructor(options: ARPageOptions) {
    // The caller's options win over the defaults, even where one is passed as undefined.
    super({ text: '', arActiveClassName: 'ar-active', ...options });
    const { product } = options;
    const cartButton = new ButtonCartView({ model: product, clickable: false, ar: true });
    // Needed before the first draw, which takes the element of this subview for granted.
    this.addSubView('cart', cartButton.render());
    const address = product.toAnalyticsUrl();
    const products = [product.toAnalytics({ screenName: address })];
    report('ArProductView', {
      ecommerce: { detail: { actionField: { list: address }, products } },
    });
  }

  addClass() {
    return 'ar-page';
  }

  onRender() {
    this.draw();
  }

  /** Also when a dialog over the page has closed: then the scene carries on. */
  onActivate(isPush: boolean) {
    super.onActivate(isPush);
    this.initializeAR();
  }

  /**
   * Repeats the shutdown of close for the case that the page goes away by another path.
   */
  onDestroy() {
    this.closeLiftModal();
    clearTimeout(this.messageTimer);
    this.destroyAR();
    super.onDestroy();
  }

  initializeAR() {
    const { ar } = this;
    ar.initialize({ debug: false });
    ar.setStateChangeCallback(({ state }) => this.stateChange(state));
    ar.setTrackingStateChangeCallback(tracking =>
      this.trackingStateChange(tracking.state, tracking.reason),
    );
    ar.setDownloadProgressCallback(progress => this.onDownloadProgress(progress));
    this.showThrough(true);
  }

  destroyAR() {
    // A model still waiting for its 100 ms must not be added to a viewer that is gone.
    clearTimeout(this.modelTimer);
    this.ar.destroy();
    this.showThrough(false);
  }

  stateChange(state: string) {
    if (this.destroyed) return; // the viewer may still have something to tell
    const { ar } = this;
    const { modelUrl } = this.options;
    const messages = {
      [ar.STATE_INITIALIZING]: '',
      [ar.STATE_READY]: modelUrl ? '' : __('Usa il pulsante centrale per selezionare un prodotto'),
      [ar.STATE_LOADING]: __('Sto scaricando il modello...'),
      [ar.STATE_POSITIONING]: __('Tocca per posizionare il prodotto!'),
      [ar.STATE_EDITING]: '',
    };
    const message = messages[state];
    // A state that isn't in the table is ignored: arState and the message stay as they were.
    if (message === undefined) return;
    // Comes before showMessage, which draws at once and would otherwise show the buttons of the
    // previous state.
    this.arState = state;
    this.showMessage(message);
    if (state === ar.STATE_READY && modelUrl) {
      this.modelTimer = window.setTimeout(() => this.addModel(), 100);
    }
  }

  /** Tells the shopper how to help the viewer find its way. */
  trackingStateChange(state: string, reason?: string | null) {
    const { ar } = this;
    const advice = {
      [ar.TRACKING_STATE_NOT_AVAILABLE]: __('Prova ad accendere la luce'),
      [ar.LIMITED_TRACKING_REASON_EXCESSIVE_MOTION]: __('Muoviti più lentamente!'),
      [ar.LIMITED_TRACKING_REASON_INSUFFICIENT_FEATURES]: __('Muovi il telefono'),
      [ar.LIMITED_TRACKING_REASON_INITIALIZING]: __('Muovi il telefono'),
    };
    // Limited tracking is looked up by its reason, everything else by the state itself. Limited
    // without a reason, or a state without advice, finds no entry and leaves the current message
    // alone.
    const message = advice[state === ar.TRACKING_STATE_LIMITED ? (reason ?? '') : state];
    if (message) this.showMessage(message);
  }

  onDownloadProgress({ totalBytesWritten, totalBytesExpectedToWrite }: DownloadReport) {
    // As long as both counts are zero there is nothing to tell, and the message of the loading
    // state stands.
    if (totalBytesWritten === 0 && totalBytesExpectedToWrite === 0) return;
    this.showMessage(`${formatBytes(totalBytesWritten)}/${formatBytes(totalBytesExpectedToWrite)}`);
  }

  addModel() {
    this.ar.addModel({ url: this.options.modelUrl }, error => {
      // A cancelled choice or download is no failure and leaves the page open. Any other error is
      // told to the shopper and closes the page, unless it is already destroyed.
      if (!error || error === 'cancelled' || this.destroyed) return;
      pubsub.trigger('error', __('Impossibile posizionare il prodotto in realtà aumentata'));
      this.close();
    });
  }

  close() {
    this.destroyAR();
    this.viewstack.popView(this);
  }

  /**
   * Shows a text for 3000 ms. Each call restarts the time, so download reports stay visible as
   * long as they keep coming. An empty text keeps the old words and marks them as over at once.
   */
  showMessage(text: string) {
    clearTimeout(this.messageTimer);
    this.message = text || this.message; // it fades with its words
    this.isMessageOver = text === '';
    this.messageTimer = window.setTimeout(() => {
      this.isMessageOver = true;
      this.draw();
    }, MESSAGE_TIME);
    this.draw();
  }

  /**
   * Doesn't draw: the button shows the new height at the next draw, at the latest when the slider
   * closes. A value of '0.75' then reads 75 cm.
   */
  onLiftChange(metres: string) {
    this.lift = metres;
    this.ar.lift(metres);
  }

  /** Confirms that the picture was taken. */
  vibrate() {
    // A failed tap of the haptic engine is swallowed, since nothing depends on it.
    if (this.isAndroid) platform.vibration?.vibrate(250);
    else platform.tapticFeedback?.notify('success').catch(() => {});
  }

  onTouch(event: TouchEvent) {
    // Keeps the browser from making a scroll or a click of the gesture, which belongs to the
    // viewer.
    event.preventDefault();
    event.stopPropagation();
    const { ar } = this;
    if (event.type === 'touchstart') {
      // Touching the scene ends the lifting; the same touch still reaches the viewer.
      this.closeLiftModal();
      ar.touchBegan(event);
    } else if (event.type === 'touchmove') ar.touchMoved(event);
    else if (event.type === 'touchend') ar.touchEnded(event);
    else ar.touchCancelled(event);
  }

  onScreenshotClick() {
    const { text, productCode } = this.options;
    this.vibrate();
    ARScreenshotModalView.showModal({ text, productCode });
  }

  onLiftClick(event: Event) {
    event.preventDefault();
    const modal = ARLiftModalView.showModal({ lift: this.lift }, () => {
      // Acts only when the slider closes by itself. After closeLiftModal the field is already
      // empty, so the button isn't restored twice.
      if (modal === this.liftModal) this.showLiftButton();
    });
    this.listenTo(modal, 'lift', this.onLiftChange);
    this.liftModal = modal;
    this.draw();
  }

  closeLiftModal() {
    const { liftModal } = this;
    if (!liftModal) return;
    // Goes before close, because closing triggers 'close' and the callback of onLiftClick must
    // find the field cleared.
    this.showLiftButton();
    liftModal.close();
  }

  /** Takes the place of the slider again. */
  showLiftButton() {
    // Both callers make sure that a slider is set. Its listener has to go before the field is
    // emptied.
    this.stopListening(this.liftModal);
    this.liftModal = undefined;
    this.draw();
  }

  onCancelClick() {
    this.ar.cancelDownload();
    // Closing waits for a later task, so that cancelDownload has returned before the viewer is
    // destroyed.
    setTimeout(() => this.close());
  }

  /** Makes the app transparent, or covers the scene again. */
  private showThrough(isActive: boolean) {
    // The class sits on the root element, outside this page, and would outlast it if destroyAR
    // didn't take it off.
    const { classList } = document.documentElement;
    this.requestAnimationFrame(() => classList.toggle(this.options.arActiveClassName!, isActive));
  }

  private draw() {
    const { ar, arState, liftModal, lift, message, isMessageOver } = this;
    // Lifting and taking pictures need a placed model, so both depend on the editing state alone.
    const canEdit = arState === ar.STATE_EDITING;
    const progress =
      (arState === ar.STATE_INITIALIZING && 'initializing') ||
      (arState === ar.STATE_LOADING && 'loading') ||
      undefined;
    const content = controls({
      progress,
      message,
      isMessageOver,
      tools: {
        canAdd: !this.options.modelUrl && (canEdit || arState === ar.STATE_READY),
        canEdit,
        isLifting: liftModal !== undefined,
        lift: Number(getTextValue(lift)),
        cartButton: this.getSubView('cart')!.el,
        onAdd: () => this.addModel(),
        onLift: event => this.onLiftClick(event),
        onTakePicture: () => this.onScreenshotClick(),
      },
      onTouch: event => this.onTouch(event),
      onCancel: () => this.onCancelClick(),
      onClose: () => this.close(),
    });
    this.renderTemplate(content);
  }
}

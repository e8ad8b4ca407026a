/*
 * Shows two tabs and remembers which one is chosen. A tap on the other tab stores it, draws the
 * buttons anew and tells the listeners on pubsub; the trackers hear of a tap on either tab, even
 * the chosen one. Login and logout change a class on the element and need no drawing.
 */
import { html } from 'lit-html';
import { __, AppView, type BaseViewOptions, context, pubsub } from '#framework';
import { report } from '#shell';
import './WelcomeView.css';

declare module '../../../framework/pubsub' {
  interface AppEvents {
    'welcome-view:change': [panel: Panel];
  }
}

export type Panel = 'myzelvaro' | 'offers';

const panels: { code: Panel; label: string }[] = [
  { code: 'myzelvaro', label: 'My Zelvaro' },
  { code: 'offers', label: 'Volantino' },
];

interface PanelButtons {
  chosen: Panel;
  onChoose(panel: Panel): void;
}

const panelButtons = ({ chosen, onChoose }: PanelButtons) => html`
  ${panels.map(({ code, label }) => {
    const isChosen = code === chosen;
    const state = isChosen ? __(' tab selezionato') : __(' tab non selezionato');
    return html`
      <button
        class="js-welcome-button-section-home js-${code}-button ${isChosen ? 'active' : ''}"
        data-section=${code}
        aria-label=${__(label) + state}
        @click=${() => onChoose(code)}
      >${__(label)}</button>`;
  })}`;

/** Lets the shopper choose between the page made for them and the flyer. */
export class WelcomeView extends AppView {
  static readonly WELCOME_PANEL_MY_ZELVARO = 'myzelvaro';
  static readonly WELCOME_PANEL_OFFERS = 'offers';

  /**
   * No event announces this first value: whoever depends on the section has to ask
   * getCurrentSection at the start.
   */
  private section: Panel = WelcomeView.WELCOME_PANEL_MY_ZELVARO;

  constructor(options: BaseViewOptions) {
    super(options);
    this.listenTo(pubsub, 'login user:fetch', this.renderLoggedUser);
    this.listenTo(pubsub, 'logout', this.emptyLoggedUser);
  }

  addClass() {
    return 'welcome-view';
  }

  /** Agreed name. */
  getCurrentSection() {
    return this.section;
  }

  onRender() {
    const onChoose = (panel: Panel) => this.onClickChangeSection(panel);
    this.renderTemplate(panelButtons({ chosen: this.section, onChoose }));
  }

  onClickChangeSection(panel: Panel) {
    if (panel !== this.section) {
      // Set before the drawing and the event, because both the buttons and a listener that calls
      // getCurrentSection read it.
      this.section = panel;
      this.render();
      pubsub.trigger('welcome-view:change', panel);
    }
    report(panel === WelcomeView.WELCOME_PANEL_OFFERS ? 'tab-volantino' : 'tab-myzelvaro');
  }

  renderLoggedUser() {
    // The events alone don't prove that there is a user, so the context decides. Without one the
    // class stays as it was; logout is what removes it.
    if (context.user) this.el.classList.add('logged');
  }

  emptyLoggedUser() {
    this.el.classList.remove('logged');
  }
}

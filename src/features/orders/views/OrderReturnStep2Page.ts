/*
 * Lets the shopper choose between refund and exchange and say how the goods travel, then sends a
 * withdrawal at once or leads any other return on to the next page. The choices live in the shared
 * userSelection, not in the page: both fields write to it, its change event draws the page again,
 * and onRender and validateSelections read it back. The constructor first drops stored choices
 * that are no longer offered, so a stale one is neither drawn nor sent.
 */
import { html, nothing } from 'lit-html';
import { __, pubsub, RadioButtonsField, SelectField } from '#framework';
import { createAreaBar, openPage, report } from '#shell';
import type { ReturnType } from '../models/CancelReturnOrder';
import { actionBar } from './actionBar';
import { WITHDRAWAL } from './OrderConsignmentEntryView';
import { OrderReturnStep3Page } from './OrderReturnStep3Page';
import { type OrderReturnStepOptions, OrderReturnStepPage } from './OrderReturnStepPage';

interface OrderReturnStep2PageOptions extends OrderReturnStepOptions {
  hideSearch?: boolean;
}

interface ReturnStep {
  isWithdrawal: boolean;
  /** Refund or exchange, where there is a choice. */
  types?: HTMLElement;
  modes: HTMLElement;
  /** How the product travels, once that is chosen. */
  mode?: string;
  isComplete: boolean;
  onExplainWithdrawal(): void;
  onNext(): void;
}

/**
 * The helper message and the constant IN_STORE are declared further down. That works because this
 * runs when a page is drawn, after the whole module has loaded.
 */
const returnStep = (step: ReturnStep) => html`
  ${
    step.types
      ? html`<section><h2>${__('Informazioni necessarie')}</h2> ${step.types}</section>`
      : nothing
  }
  <section>
    <h2>${__('Scegli la modalità di ritiro merce')}</h2>
    ${step.modes}
  </section>
  ${message(step)}
  ${actionBar({
    label: step.isWithdrawal ? __('Invia') : __('Continua'),
    isReady: step.isComplete,
    hasArrow: true,
    onTap: step.onNext,
  })}`;

const message = ({ mode, isWithdrawal, onExplainWithdrawal }: ReturnStep) => {
  // Nothing is explained until a mode is chosen. After that a withdrawal gets one text for all
  // modes, while a return gets the instructions about the label unless the mode is 'STORE'.
  if (!mode) return nothing;
  if (isWithdrawal) {
    return html`
      <p class="message">
        ${__('Gentile cliente, stai procedendo con una richiesta di recesso, pertanto ti ricordiamo che dovrai riconsegnare i prodotti integri nella loro confezione originale, completi degli accessori e degli eventuali manuali, senza alcuna mancanza.')}<br>
        ${__('Procederemo al rimborso della somma pagata al rientro della merce nei nostri magazzini in seguito al controllo qualità.')}
        <button aria-label=${__('Informazioni sul diritto di recesso')} @click=${onExplainWithdrawal}>
          <i class="icon-question"></i>
        </button>
      </p>`;
  }
  return html`
    <p class="message">
      ${__('Gentile cliente, stai procedendo con una richiesta di reso a causa di un prodotto danneggiato o non funzionante. Ti ricordiamo che dovrai riconsegnare i prodotti nelle medesime condizioni in cui li hai ricevuti, nella loro confezione originale, completi degli accessori e degli eventuali manuali, senza alcuna mancanza. La richiesta di reso sarà sottoposta ad una validazione interna.')}
      ${__('Per maggiori dettagli puoi consultare le nostre politiche di reso.')}<br>
      ${
        mode === IN_STORE
          ? nothing
          : __(
              'Hai scelto di rendere il prodotto recandoti negli uffici postali o organizzando un ritiro a domicilio in autonomia con un corriere a tua scelta. Ti chiediamo di stampare l’etichetta di reso che riceverai per e-mail o che potrai scaricare direttamente nella tua area personale al completamento della procedura, ed apporla sul pacco.',
            )
      }
    </p>`;
};

/** The shopper brings it to a store. */
const IN_STORE = 'STORE';

/** Refund or exchange, and how the product travels. A withdrawal ends here. */
export class OrderReturnStep2Page extends OrderReturnStepPage {
  declare options: OrderReturnStep2PageOptions;
  private isWithdrawal: boolean;
  private types: RadioButtonsField;
  private modes: SelectField;

  constructor(options: OrderReturnStep2PageOptions) {
    super(options);
    const { returnPayload, orderReturnData, userSelection, hideSearch } = options;
    // The defaults stand in for undefined alone. Without isSelfExchangeable an exchange is
    // offered; without selfReturnModes the select has no entries, and the step can't be completed.
    const { isWithdrawal, isSelfExchangeable = true, selfReturnModes = [] } = orderReturnData;
    // This flag comes from the reason in the request and decides the title, the message, the
    // button and whether the return is sent from here. The flag of the same name in
    // orderReturnData sets the return type and hides the radio buttons.
    this.isWithdrawal = returnPayload.selfReturnReason === WITHDRAWAL;
    const types: { value: ReturnType; label: string }[] = [
      { value: 'RETURN', label: __('Rimborso') },
      { value: 'EXCHANGE', label: __('Reso con sostituzione stesso prodotto') },
    ];
    // Takes EXCHANGE away because it is the last entry, so the order of the list above matters.
    if (!isSelfExchangeable) types.pop();
    const modes = selfReturnModes.map(({ code, description }) => ({
      value: code,
      label: description,
    }));
    // The server may offer less than the last time.
    const chosen = userSelection.attributes;
    // A stored choice survives only if it is still in the list. Say EXCHANGE was stored and
    // isSelfExchangeable is now false: types holds RETURN alone, find gives undefined, and outside
    // a withdrawal the modes then start disabled.
    const type = types.find(({ value }) => value === chosen.returnType)?.value;
    const mode = modes.find(({ value }) => value === chosen.returnSelfMethod)?.value;
    const returnType = isWithdrawal ? 'WITHDRAWAL' : type;
    // This comes before the page listens to userSelection, so it can't cause a render while the
    // fields don't exist yet.
    userSelection.set({ returnType, returnSelfMethod: mode });
    this.types = new RadioButtonsField({ radioButtons: types, selectedValue: returnType });
    // The mode waits for a return type. A withdrawal has its type from the start, so there the
    // select can be used at once.
    this.modes = new SelectField({
      field: 'returnSelfMethod',
      collection: modes,
      empty: __('Scegli la modalità di ritiro merce'),
      selectedValue: mode,
      disabled: !returnType,
    });
    this.modes.select.ariaLabel = __('Scegli la modalità di ritiro merce');
    const center = this.isWithdrawal ? __('Recesso') : __('Reso');
    this.addSubView('navigationBar', createAreaBar(this, { center, hideSearch }));
    this.addSubView('types', this.types);
    this.addSubView('modes', this.modes);
    this.listenTo(this.types, 'change', this.onReturnTypeChange);
    this.listenTo(this.modes, 'change', mode => userSelection.set({ returnSelfMethod: mode }));
    this.listenTo(userSelection, 'change', this.render);
    // The method is named by a string, so renaming onClickNext means changing this line too.
    this.debounce('onClickNext');
  }

  onRender(rendered: boolean) {
    const { isWithdrawal, types, modes } = this;
    const step = returnStep({
      isWithdrawal,
      types: this.options.orderReturnData.isWithdrawal ? undefined : types.el,
      modes: modes.el,
      mode: this.options.userSelection.get('returnSelfMethod') ?? undefined,
      isComplete: this.validateSelections(),
      onExplainWithdrawal: () => this.getInfoRecesso(),
      onNext: () => this.onClickNext(),
    });
    this.renderTemplate(step);
    // The template holds the fields' own elements, which stay the same from one render to the
    // next. They are rendered once, after they have been put in place; later passes change what is
    // around them.
    if (rendered) return;
    types.render();
    modes.render();
  }

  /**
   * A mode that was chosen before is kept, so going from refund to exchange leaves a complete step
   * complete.
   */
  onReturnTypeChange(returnType: ReturnType) {
    this.modes.setEnabled(true);
    this.options.userSelection.set({ returnType });
  }

  /** Whether all is chosen. */
  validateSelections() {
    const { returnType, returnSelfMethod } = this.options.userSelection.attributes;
    return Boolean(returnType && returnSelfMethod);
  }

  onClickNext() {
    // The choices are checked again here, whatever the button shows, because finalizeReturn takes
    // both values as given.
    if (!this.validateSelections()) return;
    if (this.isWithdrawal) this.finalizeReturn();
    else this.openNextStep();
  }

  getInfoRecesso() {
    const text = __(
      'Il diritto di recesso non si applica né ai prodotti audiovisivi e ai prodotti software informatici originariamente sigillati e aperti dal consumatore, né ai beni sigillati che non si prestino ad essere restituiti per motivi igienici o connessi alla protezione della salute e che siano stati aperti dopo la consegna.',
    );
    pubsub.trigger('notify', text, { type: 'info' });
  }

  private openNextStep() {
    const { model, state } = this;
    const { returnPayload, orderReturnData, returnPageInstance, userSelection } = this.options;
    // The next page gets the same userSelection object, so it adds the description and the files
    // to the choices made here. It needs returnPageInstance to know where to go back to once the
    // return is accepted.
    const options = { model, returnPayload, orderReturnData, returnPageInstance, userSelection };
    openPage(place => new OrderReturnStep3Page({ ...place, ...options }), { state });
    const returnType = userSelection.get('returnType');
    if (returnType === 'EXCHANGE') {
      report('SceltaSostituzione', { event: `scelta-sostituzione - ${returnType}` });
    } else report('SceltaReso', { event: `scelta-reso - ${returnType}` });
  }
}

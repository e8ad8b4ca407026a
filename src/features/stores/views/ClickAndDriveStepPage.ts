/*
 * Shows the check-in as a chain of pages of one class, where each instance stands for one step and
 * takes its content, title and tracker name from a table. A tap or an answer of the server opens a
 * new instance for the next step with the same model and state, so the code, the vehicle and the
 * details gather in one model. The way is 1, 2, 3, 4, 5, with 2.1 as a branch of 2. Step 3 needs a
 * verified code, and step 5 a request that the server has accepted. Only step 2 uses the scanner,
 * from its activation until it is left.
 */
import { html, type TemplateResult } from 'lit-html';
import { __, ask, context, device, PageView, type PageViewOptions, pubsub } from '#framework';
import { platform } from '#platform';
import { createPageBar, openPage, readUrl, report, whileBusy } from '#shell';
import type { Scanner } from '../../../platform/scanner';
import { ClickAndDrive, type VehicleType } from '../models/ClickAndDrive';
import { QRCodeForm } from './QRCodeForm';
import { VehicleForm } from './VehicleForm';
import './ClickAndDriveStepPage.css';

/** 2.1 is for those whose phone can't read the sign. */
type StepNumber = 1 | 2 | 2.1 | 3 | 4 | 5;

interface StepScreen {
  /** Of a step in which the shopper types something. */
  form?: HTMLElement;
  onArrive(): void;
  onTypeCode(): void;
  onChooseVehicle(type: VehicleType): void;
  onEnd(): void;
}

interface Step {
  content(screen: StepScreen): unknown;
  title?: string | TemplateResult;
  /** For the trackers. */
  name?:
    | 'landing'
    | 'codice_negozio'
    | 'seleziona_mezzo'
    | 'informazioni_mezzo'
    | 'checkin_effettuato';
}

const logo = html`<b class="pickovia">Pickovia</b>`;

/**
 * The Record type demands an entry for each step number, so a new step can't be added to the type
 * and forgotten here.
 */
const steps: Record<StepNumber, Step> = {
  1: {
    name: 'landing',
    content: ({ onArrive }) => html`
      <i class="icon-car"></i>
      <h1>${logo} <span>Compri Online e ritiri in auto</span></h1>
      <hr>
      <p>
        Il servizio di Zelvaro che ti permetterà di ritirare i tuoi acquisti online direttamente nel
        punto di ritiro merci all'esterno del negozio.
      </p>
      <h2>Sei già in uno<br>dei nostri negozi?</h2>
      <button class="main" @click=${onArrive}>Sì, sono arrivato!</button>`,
  },
  2: {
    name: 'codice_negozio',
    content: ({ onTypeCode }) => html`
      <div class="viewfinder"></div>
      <button @click=${onTypeCode}>Inserisci il codice a mano</button>`,
  },
  2.1: {
    title: 'Inserisci il codice',
    content: ({ form }) => form,
  },
  3: {
    name: 'seleziona_mezzo',
    title: logo,
    // The list of vehicles is declared further down. That works because this function runs at a
    // render, long after the module has been read.
    content: ({ onChooseVehicle }) => html`
      <h2>Con quale mezzo sei arrivato?</h2>
      <div class="vehicles">
        ${vehicles.map(
          ([type, icon, name]) => html`
            <button @click=${() => onChooseVehicle(type)}><i class=${icon}></i> ${name}</button>`,
        )}
      </div>`,
  },
  4: {
    name: 'informazioni_mezzo',
    title: logo,
    content: ({ form }) => form,
  },
  5: {
    name: 'checkin_effettuato',
    content: ({ onEnd }) => html`
      <i class="icon-car"></i>
      <h1><span>Grazie per aver utilizzato</span> ${logo}</h1>
      <p>Attendi il nostro addetto per la consegna dei tuoi acquisti.</p>
      <p>Se sei venuto in auto, te li carichiamo noi nel bagagliaio.</p>
      <p>Buona giornata!</p>
      <button class="main" @click=${onEnd}>Grazie mille!</button>`,
  },
};

const vehicles: [type: VehicleType, icon: string, name: string][] = [
  [ClickAndDrive.VEHICLE_TYPE_CAR, 'icon-car', 'Auto'],
  [ClickAndDrive.VEHICLE_TYPE_MOTORCYCLE, 'icon-motorcycle', 'Moto'],
  [ClickAndDrive.VEHICLE_TYPE_BICYCLE, 'icon-bicycle', 'Bicicletta'],
  [ClickAndDrive.VEHICLE_TYPE_OTHER, 'icon-other', 'Altro'],
];

const handlers = [
  'onClickNext',
  'onClickInsertCode',
  'onSubmitQRCode',
  'onClickVehicleType',
  'onSubmit',
] as const;

interface ClickAndDriveStepPageOptions extends PageViewOptions<ClickAndDrive> {
  step?: StepNumber;
}

/** A step of the check-in: from the question whether the shopper has arrived to the thanks. */
export class ClickAndDriveStepPage extends PageView<ClickAndDrive> {
  declare options: ClickAndDriveStepPageOptions;

  /**
   * This field has to come first, since the colour and the bar below are worked out from it. The
   * modal passes no step and so begins at 1.
   */
  private step = this.options.step ?? 1;
  protected barColor = this.step === 2 ? 'transparent' : '#FFFFFF';
  private bar = createPageBar(this, {
    addClass: 'click-and-drive-page-bar',
    layout: this.step === 1 ? 'modal' : undefined,
    center: steps[this.step].title,
  });
  /** Counts the scans: a late answer of an earlier one does nothing. */
  private scans = 0;

  constructor(options: ClickAndDriveStepPageOptions) {
    super(options);
    this.addSubView('navigationBar', this.bar);
    // Step 2.1 becomes the class "step-2-1", as a dot would have to be escaped in a selector.
    this.el.classList.add(`step-${String(this.step).replace('.', '-')}`);
    for (const handler of handlers) this.debounce(handler);
  }

  addClass() {
    return 'click-and-drive-step-page overflow-scroll';
  }

  getNavigationBar() {
    return this.bar;
  }

  onRender(rendered: boolean) {
    // The content is made once. Another pass would create a second form and report the screen
    // again.
    if (rendered) return;
    const { content, name } = steps[this.step];
    const screen = content({
      form: this.createForm()?.render().el,
      onArrive: () => this.onClickNext(),
      onTypeCode: () => this.onClickInsertCode(),
      onChooseVehicle: type => this.onClickVehicleType(type),
      onEnd: () => this.onClickClose(),
    });
    this.renderTemplate(screen);
    // Step 2.1 has no name and is not reported. The first step goes out as "pickovia_landing".
    if (name) report('screenView', { screenName: `pickovia_${name}` as const });
  }

  onActivate(isPush: boolean) {
    super.onActivate(isPush);
    // This also runs when the shopper comes back from a later step, which is how a scan that
    // failed or was left starts again.
    if (this.step === 2) this.startScan();
  }

  onDeactivate(options?: { closeKeyboard?: boolean }) {
    super.onDeactivate(options);
    this.stopScan();
  }

  onDestroy() {
    super.onDestroy();
    this.stopScan();
  }

  private createForm() {
    const { model, step } = this;
    if (step === 2.1) {
      return this.addForm('qrcodeForm', new QRCodeForm({ model }), this.onSubmitQRCode);
    }
    if (step === 4) return this.addForm('vehicleForm', new VehicleForm({ model }), this.onSubmit);
    return undefined;
  }

  private addForm(name: string, form: QRCodeForm | VehicleForm, onSubmit: () => void) {
    this.listenTo(form, 'submit', onSubmit);
    this.addSubView(name, form);
    return form;
  }

  onClickNext() {
    this.openStep(2);
  }

  onClickInsertCode() {
    this.openStep(2.1);
  }

  onClickVehicleType(type: VehicleType) {
    // The type must be in the model before the next page is made, because the form there works on
    // the same model.
    this.model.set({ type });
    this.openStep(4);
  }

  private onClickClose() {
    this.state!.trigger('close');
  }

  onSubmitQRCode() {
    this.verifyQRCodeAndOrder(this.model.get('qrcode')!);
  }

  /** Calls the staff. */
  async onSubmit() {
    // Whatever isn't iOS counts as Android here.
    const deviceType = device.isIos() ? 'ios' : 'android';
    const deviceId = (await context.airship?.getChannelID()) ?? undefined;
    const isCalled = await whileBusy(
      ask(options =>
        this.model.save({ deviceId, deviceType }, { ...options, customAction: 'request' }),
      ),
      { loss: __('il negozio non è stato avvisato') },
    );
    // After a failure the form stays open with its values, and the shopper can send it again.
    if (isCalled) this.openStep(5);
  }

  /** Shows the picture of the camera behind the page, and reads the sign of the store. */
  private async startScan() {
    const { scanner } = platform;
    document.documentElement.classList.add('click-and-drive-activated');
    if (!scanner) return;
    this.scans += 1;
    // The number of this scan is kept to compare after each wait. If the shopper leaves while the
    // camera prepares, the counter goes from 1 to 2, and the late answer for 1 neither reads signs
    // nor shows an error.
    const scan = this.scans;
    const isReady = await scanner.prepare({ canType: false }).catch(() => false);
    if (scan !== this.scans) return;
    if (isReady) return this.readSigns(scanner, scan);
    const advice = "Non è stato possibile aviare il lettore, prova con l'inserimento manuale.";
    pubsub.trigger('error', __(advice));
  }

  private stopScan() {
    // The pages of the other steps get here too when they close. Without this check, leaving the
    // page for typing could stop a camera that step 2 has just started again.
    if (this.step !== 2) return;
    this.scans += 1;
    platform.scanner?.stop();
    document.documentElement.classList.remove('click-and-drive-activated');
  }

  /** Goes on until a sign is that of the store where the order waits. */
  private async readSigns(scanner: Scanner, scan: number) {
    let last: { text?: string; time: number } = { time: 0 };
    while (scan === this.scans) {
      let text: string | undefined;
      try {
        text = await scanner.scan('QR_CODE', { canType: false });
      } catch {
        pubsub.trigger('error', __('Si è verificato un errore durante la lettura del QRCode'));
        return;
      }
      // The page may have been left while the scanner waited, so the counter is compared again
      // before the sign is used. An empty answer ends the loop as well.
      if (!text || scan !== this.scans) return;

      // A sign that the camera still looks at was answered already.
      const isNew = text !== last.text || Date.now() - last.time > 1000;
      if (isNew && (await this.takeSign(text))) return;
      // The time is renewed at each reading, also of a sign that was skipped. One that stays in
      // view, read every 200 ms or so, is therefore not answered again until more than a second
      // lies between two readings.
      last = { text, time: Date.now() };
      await new Promise(resolve => setTimeout(resolve, 200));
    }
  }

  /** Answers whether the shopper can go on with it. */
  private takeSign(text: string) {
    // A sign whose address ends in "?s=2" gives "2". Text that is no address, or has no such
    // value, is reported, and false keeps the loop going.
    const code = readUrl(text)?.searchParams.get('s');
    if (code) return this.verifyQRCodeAndOrder(code);
    pubsub.trigger('error', __('Il codice non è stato letto, riprova.'));
    return false;
  }

  private openStep(step: StepNumber) {
    const { model, state } = this;
    // The shared state is what carries the closing of the last step to the modal. That last step
    // can't be swiped back, since the request has been sent by then.
    openPage(place => new ClickAndDriveStepPage({ ...place, model, step, swipeBack: step !== 5 }), {
      state,
    });
  }

  /** Answers whether the order can be had at the store. */
  private async verifyQRCodeAndOrder(qrcode: string) {
    // The code has to be set first, because save(null) sends the model as it stands.
    this.model.set({ qrcode });
    const isHere = await whileBusy(
      ask(options => this.model.save(null, { ...options, customAction: 'verify' })),
    );
    if (isHere) this.openStep(3);
    // The loop of the scanner stops on true and reads on after a refusal.
    return isHere;
  }
}

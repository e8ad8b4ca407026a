/*
 * Collects a description of the fault and, unless the reason is a product that doesn't work, up to
 * ten files, then sends the return. Text and files are kept in the shared userSelection, whose
 * change event draws the page again. A chosen file has to pass findRefusal, joins the list with
 * null as its content, and gets its base64 text later in readFile. Where files are needed,
 * validateSelections holds the step back until each listed file has its content.
 */
import { html, nothing } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { __, pubsub, TextField } from '#framework';
import { createAreaBar } from '#shell';
import { acceptedTypes, chooseAttachment } from '../controllers/chooseAttachment';
import type { Attachment } from '../models/CancelReturnOrder';
import type { SelectedFile } from '../models/UserSelection';
import { actionBar } from './actionBar';
import { type OrderReturnStepOptions, OrderReturnStepPage } from './OrderReturnStepPage';

const MAX_FILES = 10;
/**
 * This makes 10,485,760 bytes. The check uses >=, so a file of just that size is refused and one
 * that is a byte smaller passes.
 */
const MAX_SIZE = 10 * 1024 * 1024;

/** Whatever is wrong with a product that doesn't work, no picture shows it. */
const NOT_WORKING = 'NOT_WORKING_PRODUCT';

interface ReturnStep {
  description: HTMLElement;
  /** Nothing where no picture could show the fault. */
  attachments?: Attachments;
  isComplete: boolean;
  onSend(): void;
}

interface Attachments {
  files: SelectedFile[];
  onAdd(): void;
  onDelete(file: SelectedFile): void;
}

const returnStep = ({ description, attachments, isComplete, onSend }: ReturnStep) => html`
  <section>
    <h2>${__('Descrizione')} <small>${__('Campo obbligatorio')}</small></h2>
    ${description}
  </section>
  ${attachments ? attachedFiles(attachments) : nothing}
  ${actionBar({ label: __('Invia'), isReady: isComplete, hasArrow: true, onTap: onSend })}`;

const attachedFiles = ({ files, onAdd, onDelete }: Attachments) => {
  // A file that is still being read gives no row, though it counts in files.length below. With one
  // such file the list is empty, but the button already offers to add another.
  const row = (selected: SelectedFile) =>
    selected.file === null
      ? nothing
      : html`
          <li>
            <i class="icon-attachment"></i> <span>${selected.filename}</span>
            <button @click=${() => onDelete(selected)}>${__('Elimina file')}</button>
          </li>`;
  // The rows are keyed by the file objects themselves, so two files of the same name stay two rows
  // and a deletion takes away the right one.
  return html`
    <section class="attachments">
      <h2>${__('Allegare documentazione fotografica attestante il danno riscontrato')}</h2>
      <p>
        ${__('Seleziona un file da allegare alla tua richiesta (Dimensione massima: 10Mb). Formati permessi: pdf, doc, docx, txt, jpeg, jpg, png, zip, gz, tar, rar, tgz, bmp, gif.')}
      </p>
      ${
        files.length > 0
          ? html`
              <ul>${repeat(files, file => file, row)}</ul>
              <button class="add" @click=${onAdd}>${__('Allega un altro file')}</button>`
          : html`
              <div class="first">
                <button class="other-action" @click=${onAdd}>${__('Scegli file')}</button>
                ${__('Nessun file selezionato')}
              </div>`
      }
    </section>`;
};

/** What is wrong with the product, in words and pictures. Sends the return. */
export class OrderReturnStep3Page extends OrderReturnStepPage {
  private needsFiles: boolean;
  /**
   * Field initializers run as soon as super() has returned, so this.options is already there, and
   * the rest of the constructor can use the field.
   */
  private description = new TextField({
    field: 'description',
    multiline: true,
    value: this.options.userSelection.get('description'),
    placeholder: __(
      "Specificare il danno del tuo prodotto o descrivere brevemente il malfunzionamento riscontrato durante l'utilizzo",
    ),
  });

  constructor(options: OrderReturnStepOptions) {
    super(options);
    const { userSelection } = options;
    // Decides three things together: whether the section for files shows, whether a missing file
    // holds the step back, and whether the request carries attachments.
    this.needsFiles = options.returnPayload.selfReturnReason !== NOT_WORKING;
    this.description.input.ariaLabel = __('Descrizione');
    const center = __('Informazioni necessarie');
    this.addSubView('navigationBar', createAreaBar(this, { center, hideSearch: true }));
    this.addSubView('description', this.description);
    this.listenTo(this.description, 'change', () =>
      userSelection.set({ description: this.description.getValue() }),
    );
    this.listenTo(userSelection, 'change', this.render);
    this.debounce('browseFile');
  }

  get selectedFilesList() {
    return this.options.userSelection.get('selectedFilesList');
  }

  onRender(rendered: boolean) {
    const { description, needsFiles, selectedFilesList: files } = this;
    const attachments = {
      files,
      onAdd: () => this.browseFile(),
      onDelete: (file: SelectedFile) => this.deleteFile(file),
    };
    const step = returnStep({
      description: description.el,
      attachments: needsFiles ? attachments : undefined,
      isComplete: this.validateSelections(),
      onSend: () => this.onClickNext(),
    });
    this.renderTemplate(step);
    // Rendered once, since the template keeps the same element each time.
    if (!rendered) description.render();
  }

  async browseFile() {
    // Without a file nothing changes, and no message appears.
    const file = await chooseAttachment();
    if (file) this.onSelectedFile([file]);
  }

  onSelectedFile(files: File[]) {
    // readFile runs up to its first await at once, so a file is in the list before the next one is
    // checked. With 9 files listed and two more given, the first makes 10 and the second is
    // refused for the count.
    const refusals = files.map(file => {
      const refusal = this.findRefusal(file);
      if (!refusal) this.readFile(file);
      return refusal;
    });
    // Goes through the fixed list and not through the refusals, so three files that are too big
    // cause one message.
    for (const refusal of fileRefusals) {
      if (refusals.includes(refusal)) pubsub.trigger('error', __(refusal));
    }
  }

  deleteFile(file: SelectedFile) {
    // Compares objects, not names. The result is a new array, so set gets a different value from
    // the one it holds.
    const selectedFilesList = this.selectedFilesList.filter(other => other !== file);
    this.options.userSelection.set({ selectedFilesList });
  }

  /** Whether nothing is missing. The shopper reads what is, if asked for. */
  validateSelections(hasMessages = false) {
    const { selectedFilesList } = this;
    // every() is true for an empty list, so the length is asked for as well. A single file without
    // content makes the whole false.
    const hasFiles = selectedFilesList.length > 0 && selectedFilesList.every(isRead);
    const messages = [
      this.description.input.value ? '' : __('Il campo descrizione è obbligatorio.'),
      hasFiles || !this.needsFiles ? '' : __('Carica uno o più file da prima di procedere.'),
    ].filter(Boolean);
    // onRender asks on each draw and must stay silent; the tap on the button passes true.
    if (hasMessages && messages.length > 0) pubsub.trigger('error', messages.join('\n'));
    return messages.length === 0;
  }

  onClickNext() {
    if (!this.validateSelections(true)) return;
    // Spreading false adds no attachments key at all. After the check above the filter drops
    // nothing: it narrows the type to Attachment.
    this.finalizeReturn({
      description: this.description.input.value,
      ...(this.needsFiles && { attachments: this.selectedFilesList.filter(isRead) }),
    });
  }

  private findRefusal({ size, type }: File) {
    // The first reason that applies wins: with ten files listed, one that is also too big is
    // refused for the count.
    if (this.selectedFilesList.length >= MAX_FILES) return fileRefusals[0];
    if (size >= MAX_SIZE) return fileRefusals[1];
    return acceptedTypes.includes(type) ? undefined : fileRefusals[2];
  }

  /** It counts as one of the files at once, and is shown when its content is there. */
  private async readFile(file: File) {
    const selected: SelectedFile = { filename: file.name, contentType: file.type, file: null };
    // The array is changed in place, and so is the entry once its content arrives. Neither goes
    // through set, hence the change event that is triggered by hand at the end.
    this.selectedFilesList.push(selected);
    try {
      selected.file = await readAsBase64(file);
    } catch {
      // The entry has to go, as its null content would keep validateSelections from ever being
      // satisfied.
      this.deleteFile(selected);
      pubsub.trigger('error', __('Non siamo riusciti a leggere il file. Scegline un altro.'));
    }
    this.options.userSelection.trigger('change'); // the page may have been opened anew
  }
}

/** In the order in which the shopper is told of them. */
const fileRefusals = [
  'Attenzione, non puoi caricare più di 10 file',
  'Attenzione, i file non possono superare i 10MB',
  'Attenzione, assicurati di aver caricato file con un formato accettato',
] as const;

/**
 * Asks for null and not for emptiness, so a file whose content is '' counts as read.
 */
function isRead(file: SelectedFile): file is Attachment {
  return file.file !== null;
}

function readAsBase64(file: File) {
  return new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    // A result such as 'data:image/png;base64,AAAA' is split at the marker, and 'AAAA' is kept.
    // Where the marker is missing, the second part is undefined and the content becomes ''.
    reader.onload = () => resolve((reader.result as string).split(';base64,')[1] ?? '');
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
}

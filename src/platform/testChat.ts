/*
 * Shows a support chat in a dialog and carries it over HTTP to the demo shop. The module's
 * functions first collect colours, form fields and entities, which a panel reads later, so
 * `initialize` must run before a chat opens. The panel begins with the form; posting its answers
 * brings an id, which makes the conversation's own address. From then on an `EventSource` delivers
 * the conversation, while the shopper's texts go out by POST and the end by DELETE. What the
 * dialog shows is rendered from the panel's fields by `draw`.
 */
import { html, nothing, render } from 'lit-html';
import { browserDialogs } from './dialogs';
import type { ChatColors, ChatDesk, PrechatEntity, PrechatField } from './liveChat';
import './testChat.css';

/** Where the demo shop's agent answers. */
const desk = '/services/support/chat';

/** How long an answer may take, in ms. */
const PATIENCE = 25_000;

/** What the agent's side sends whenever something in it has changed. */
interface Conversation {
  agent: string;
  isWriting: boolean;
  messages: { isFromAgent: boolean; text: string }[];
}

let colors: ChatColors;
let fields: PrechatField[] = [];
let entities: PrechatEntity[] = [];

export async function initialize(_desk: ChatDesk, chosen: ChatColors) {
  colors = chosen;
}

export function clearPrechatFields() {
  fields = [];
}

export function addPrechatField(field: PrechatField) {
  fields.push(field);
}

export function clearPrechatEntities() {
  entities = [];
}

export function addPrechatEntity(entity: PrechatEntity) {
  entities.push(entity);
}

export async function determineAvailability() {
  const { isAvailable } = await ask('GET', desk);
  // A missing value counts as unavailable, but a failed request rejects.
  return isAvailable === true;
}

export async function openLiveAgentChat() {
  new ChatPanel().open();
}

async function ask(method: string, address: string, content?: object) {
  const signal = AbortSignal.timeout(PATIENCE);
  // Without content `JSON.stringify` gives undefined, so a GET carries no body, which `fetch`
  // would refuse.
  const response = await fetch(address, { method, body: JSON.stringify(content), signal });
  if (!response.ok) throw new Error(response.statusText);
  return response.json();
}

/**
 * A text goes in through `defaultValue`, which a redraw leaves alone while it is unchanged, so
 * what the shopper has typed survives.
 */
const formField = ({ type, label, value, values, required, keyboardType }: PrechatField) => {
  if (type === 'hidden') return html`<input type="hidden" name=${label} value=${value} />`;
  const control = values
    ? html`
        <select name=${label} aria-label=${label} ?required=${required}>
          ${values.map(option => html`<option value=${option.value}>${option.label}</option>`)}
        </select>`
    : html`
        <input
          name=${label}
          type=${keyboardType ? 'email' : 'text'}
          .defaultValue=${value}
          ?required=${required}
        />`;
  return html`<label>${label} ${control}</label>`;
};

/** Lies over the app until the shopper closes it. */
class ChatPanel {
  private dialog = document.createElement('dialog');
  /** Its address, once the shopper has filled in the form. */
  private address?: string;
  /**
   * Undefined until the first event arrives; meanwhile a general name stands in the header and the
   * agent appears to be writing.
   */
  private conversation?: Conversation;
  private source?: EventSource;
  private isBusy = false;
  private problem = '';

  open() {
    const { dialog } = this;
    dialog.className = 'test-chat';
    dialog.ariaLabel = 'Chat con l’assistenza';
    dialog.style.setProperty('--brand', colors.brandPrimary);
    dialog.style.setProperty('--brand-dark', colors.brandSecondary);
    dialog.oncancel = event => {
      // Otherwise Escape would close the dialog at once, without the question and without ending
      // the conversation.
      event.preventDefault();
      this.leave();
    };
    document.body.append(dialog);
    this.draw();
    dialog.showModal();
  }

  private leave() {
    // Before the form is answered there is no conversation to lose, so no question is asked.
    if (!this.address) return this.close();
    const answer = (button: number) => button === 2 && this.close();
    browserDialogs.confirm('Vuoi terminare la chat?', answer, '', ['Continua', 'Termina']);
  }

  private close() {
    // A source left open would reconnect by itself and go on drawing into the removed dialog.
    this.source?.close();
    if (this.address) ask('DELETE', this.address).catch(() => {}); // the agent notices in time
    this.dialog.remove();
  }

  private start(form: HTMLFormElement) {
    const answers = Object.fromEntries(new FormData(form));
    return this.attempt('La chat non si è aperta. Riprova tra poco.', async () => {
      const { id } = await ask('POST', desk, { answers, entities });
      // Having an address is what turns the form into the conversation, at the `draw` that ends
      // `attempt`.
      this.address = `${desk}/${id}`;
      this.listen(this.address);
    });
  }

  private listen(address: string) {
    const source = new EventSource(address);
    this.source = source;
    source.onmessage = ({ data }) => {
      // Each event replaces the conversation as a whole, so nothing has to be merged after a lost
      // connection.
      this.conversation = JSON.parse(data);
      this.problem = '';
      this.draw();
    };
    source.onerror = () => {
      // After a break the browser tries again by itself and the state is CONNECTING; CLOSED means
      // that it has given up.
      const isOver = source.readyState === EventSource.CLOSED;
      this.problem = isOver ? 'La chat è terminata.' : 'Connessione interrotta: attendi…';
      this.draw();
    };
  }

  private send(form: HTMLFormElement) {
    const text = String(new FormData(form).get('text')).trim();
    if (!text) return;
    return this.attempt('Messaggio non inviato. Riprova.', async () => {
      await ask('POST', this.address!, { text });
      // Only reached when the text was accepted: after a failure it stays in the field for another
      // try.
      form.reset();
    });
  }

  private async attempt(problem: string, work: () => Promise<void>) {
    // A second submit during a request is dropped, so a double tap neither opens two chats nor
    // sends a text twice.
    if (this.isBusy) return;
    this.isBusy = true;
    this.problem = '';
    this.draw();
    // The failure ends here as a message to the shopper, so the lines below run in either case and
    // free the button again.
    await work().catch(() => {
      this.problem = problem;
    });
    this.isBusy = false;
    this.draw();
  }

  private draw() {
    const { agent = 'Assistenza Zelvaro' } = this.conversation ?? {};
    const onSubmit = (event: SubmitEvent) => {
      event.preventDefault();
      const form = event.target as HTMLFormElement;
      if (this.address) this.send(form);
      else this.start(form);
    };
    const content = html`
      <header>
        <h2>${agent}</h2>
        <button type="button" @click=${() => this.leave()}>Chiudi</button>
      </header>
      ${this.address ? this.talk(onSubmit) : this.questions(onSubmit)}`;
    render(content, this.dialog);
    // Looked up after rendering, so that the height includes the newest message; the form has no
    // such list.
    const list = this.dialog.querySelector('ol');
    list?.scrollTo({ top: list.scrollHeight, behavior: 'smooth' });
  }

  private questions(onSubmit: (event: SubmitEvent) => void) {
    return html`
      <form class="questions" @submit=${onSubmit}>
        <p>Ancora un momento: così chi ti risponde sa già di che cosa si tratta.</p>
        ${fields.map(formField)}
        <p role="status">${this.problem}</p>
        <button ?disabled=${this.isBusy}>${this.isBusy ? 'Un momento…' : 'Inizia la chat'}</button>
      </form>`;
  }

  private talk(onSubmit: (event: SubmitEvent) => void) {
    const { messages = [], isWriting = true } = this.conversation ?? {};
    return html`
      <ol aria-live="polite">
        ${messages.map(({ isFromAgent, text }) => html`<li class=${isFromAgent ? 'agent' : ''}>${text}</li>`)}
        ${isWriting ? html`<li class="agent writing" aria-label="Sta scrivendo"><i></i><i></i><i></i></li>` : nothing}
      </ol>
      <p role="status">${this.problem}</p>
      <form class="answer" @submit=${onSubmit}>
        <input name="text" aria-label="Messaggio" placeholder="Scrivi un messaggio" autocomplete="off" />
        <button ?disabled=${this.isBusy}>Invia</button>
      </form>`;
  }
}

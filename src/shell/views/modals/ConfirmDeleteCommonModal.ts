import { html, nothing } from 'lit-html';
import { __, context, ModalView, type ModalViewOptions } from '#framework';
import './ConfirmDeleteCommonModal.css';

export interface ConfirmDeleteCommonModalOptions extends ModalViewOptions {
  /** The caller's own question ("confirm-delete-common"), or one about a product in the cart. */
  type?: 'delete' | 'add-to-wishlist' | 'confirm-delete-common';
  /** Whether other products cost less, as long as this one is in the cart. */
  isInOffer?: boolean;
  title?: string;
  message?: string;
  /** A link below the caller's message. It closes the dialog without an answer. */
  linkDescription?: string;
  linkFunction?(): void;
  /** One more class for the box. */
  customClass?: string;
}

type Callback = (error: null, isConfirmed: boolean, addToWishlist: boolean) => void;

interface Question {
  isInOffer?: boolean;
  title?: string;
  message?: string;
  link?: string;
  onLink?(): void;
}

const endOfOffer =
  "Questo prodotto fa parte di un'offerta: se lo togli, gli altri possono tornare al prezzo pieno.";

const question = ({ isInOffer, title, message, link, onLink }: Question) => html`
  <h2>${title}</h2>
  ${isInOffer ? html`<p>${__(endOfOffer)}</p>` : nothing}
  <p>${message}</p>
  ${link ? html`<button class="link" @click=${onLink}>${link}</button>` : nothing}`;

/** Asks before something is done. Triggers "close" (isConfirmed, addToWishlist). */
export class ConfirmDeleteCommonModal extends ModalView {
  declare options: ConfirmDeleteCommonModalOptions;

  /** Calls back once. Without options it asks about a product in the cart. */
  static show(callback: Callback): void;
  static show(options: ConfirmDeleteCommonModalOptions, callback?: Callback): void;
  static show(first: ConfirmDeleteCommonModalOptions | Callback, second?: Callback) {
    const [options, callback] = typeof first === 'function' ? [{}, first] : [first, second];
    const modal = new ConfirmDeleteCommonModal(options);
    modal.once('close', (isConfirmed: boolean, addToWishlist: boolean) =>
      callback?.(null, isConfirmed, addToWishlist),
    );
    context.viewstack.pushView(modal, { animated: true });
  }

  constructor(options: ConfirmDeleteCommonModalOptions = {}) {
    const buttons = { cancel: __('Annulla'), confirm: __('Elimina') };
    super({ ...options, buttons: options.buttons ?? buttons });
  }

  addClass() {
    return 'confirm-delete-modal';
  }

  onRender(rendered: boolean) {
    super.onRender(rendered);
    if (rendered) return;
    const content = this.getQuestion();
    const { customClass, isInOffer, linkDescription, linkFunction } = this.options;
    const hasLink = linkDescription && linkFunction;
    this.el.ariaLabel = content.title ?? '';
    if (customClass) this.container.classList.add(customClass);
    this.container.classList.add(hasLink ? 'modal-contain-link' : 'modal-with-limited-height');
    this.renderTemplate(question({ isInOffer, ...content }), this.content);
  }

  onConfirm() {
    this.answer(true, false);
  }

  onCancel() {
    this.answer(false, false);
  }

  /** Whoever waits for an answer also gets one when the back key or a link closes the dialog. */
  onPop() {
    this.trigger('close', false, false);
  }

  private answer(isConfirmed: boolean, addToWishlist: boolean) {
    this.trigger('close', isConfirmed, addToWishlist);
    this.close();
  }

  private getQuestion(): Question {
    const { type, title, message, linkDescription, linkFunction } = this.options;
    if (type === 'confirm-delete-common') {
      const onLink = () => {
        this.off('close');
        linkFunction!();
        this.close();
      };
      return { title, message, link: linkFunction && linkDescription, onLink };
    }
    if (type === 'add-to-wishlist') {
      return {
        title: __('Vuoi salvare questo prodotto nella tua lista desideri?'),
        message: __(
          'Il prodotto verrà eliminato automaticamente dal carrello e lo potrai ritrovare nel tuo profilo nella sezione "lista dei desideri".',
        ),
      };
    }
    return {
      title: __('Sei sicuro di volere eliminare questo prodotto dal carrello?'),
      message: __("Puoi anche salvarlo all'interno della tua lista desideri."),
      link: __('Salva nella mia lista dei desideri'),
      onLink: () => this.answer(true, true),
    };
  }
}

interface Proposal {
  title: string;
  message?: string;
  /** The button that agrees: "Elimina", unless given. */
  confirm?: string;
  customClass?: string;
}

/** Asks before something is done: `if (await askFirst({ title: __('Esci?') })) leave()`. */
export function askFirst({ confirm = __('Elimina'), ...question }: Proposal) {
  const buttons = { cancel: __('Annulla'), confirm };
  const options = { ...question, buttons, type: 'confirm-delete-common' } as const;
  return new Promise<boolean>(resolve => {
    ConfirmDeleteCommonModal.show(options, (_error, isConfirmed) => resolve(isConfirmed));
  });
}

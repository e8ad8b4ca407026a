/*
 * Renders the loyalty card as a template with two sides, of which the hidden one is inert and so
 * takes neither focus nor taps. It keeps no state: the turning buttons call back, and the caller
 * has to render again with another `isTurned`.
 */
import { html, nothing } from 'lit-html';
import { __ } from '#framework';
import { barcode } from './barcode';
import './clubCard.css';

/** Unknown until the server has answered. */
export type CardStatus = 'unknown' | 'unreadable' | 'none' | 'linked';

interface ClubCard {
  status: CardStatus;
  /**
   * The back draws a barcode whenever this is set, whatever the status; the front shows it only
   * when the status is "linked".
   */
  number?: string;
  holder: string;
  /** Shows its back. */
  isTurned: boolean;
  onTurn(): void;
  onTurnBack(): void;
}

/** The loyalty card: who holds it in front, and its barcode on the back. */
export const clubCard = (card: ClubCard) => html`
  <div class="club-card ${card.status} ${card.isTurned ? 'turned' : ''}">
    <div class="front" ?inert=${card.isTurned}>
      <b class="logo"><i class="icon-zelvaro"></i> Zelvaro <span>Club</span></b>
      ${card.status === 'linked' ? cardData(card) : nothing}
      ${card.status === 'none' ? html`<p class="no-card">${__('Nessuna Zelvaro Club')}</p>` : nothing}
    </div>
    <div class="back" ?inert=${!card.isTurned}>
      ${card.number ? barcode(card.number) : nothing}
      <button class="tool-button close" aria-label=${__('Chiudi')} @click=${card.onTurnBack}>
        <i class="icon-close"></i>
      </button>
    </div>
  </div>`;

/**
 * Called for a linked card only.
 */
const cardData = ({ number, holder, onTurn }: ClubCard) => html`
  <div>
    <p class="holder"><span>${__('Intestatario')}</span> ${holder}</p>
    <p class="number">N° ${number}</p>
  </div>
  <button class="show-barcode" @click=${onTurn}>
    <i class="icon-barcode"></i> ${__('Mostra barcode')}
  </button>`;

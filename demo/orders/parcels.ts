import type { Service } from '../cart/services.ts';
import type { Sums } from '../cart/sums.ts';
import type { Product } from '../catalogue/assortment/product.ts';

/** How far a parcel has come, in this order. */
export const stages = [
  'received',
  'confirmed',
  'preparing',
  'travelling',
  'ready',
  'failed',
  'delivered',
] as const;

export type Stage = (typeof stages)[number];

export interface Step {
  /** The age of the order, in hours. */
  at: number;
  stage: Stage;
  /** As the carrier writes it, with markup. */
  text: string;
}

const beginning: Step[] = [
  { at: 0, stage: 'received', text: 'Acquisizione ordine' },
  { at: 2, stage: 'confirmed', text: 'Conferma ordine' },
];

const untilTheDoor: Step[] = [
  ...beginning,
  { at: 8, stage: 'preparing', text: 'In lavorazione dal magazzino centrale' },
  { at: 24, stage: 'travelling', text: "Spedito dal magazzino centrale verso l'hub locale" },
  { at: 40, stage: 'travelling', text: "Ricevuto dall'hub locale" },
  { at: 44, stage: 'travelling', text: 'Consegna in programmazione' },
  { at: 48, stage: 'travelling', text: 'Consegna programmata<br/>fra le 9 e le 13' },
];

const missed: Step[] = [
  ...untilTheDoor,
  { at: 72, stage: 'travelling', text: 'Consegna saltata<br/>destinatario assente' },
];

const roads = {
  home: [...untilTheDoor, { at: 72, stage: 'delivered', text: 'Consegna eseguita' }],
  store: [
    ...beginning,
    { at: 6, stage: 'preparing', text: 'In lavorazione' },
    { at: 24, stage: 'travelling', text: 'In viaggio verso il negozio' },
    { at: 48, stage: 'ready', text: 'Pronto per il ritiro' },
    { at: 240, stage: 'delivered', text: 'Ritirato in negozio' },
  ],
  /** Nobody is at home the first time. */
  secondTry: [...missed, { at: 96, stage: 'delivered', text: 'Consegna eseguita' }],
  /** Nobody is ever at home. */
  backToSender: [
    ...missed,
    { at: 96, stage: 'failed', text: 'Consegna non eseguita' },
    { at: 120, stage: 'failed', text: 'Reso al mittente' },
  ],
} satisfies Record<string, Step[]>;

/** One piece of an order on its way. Ages are those of the order, in hours. */
export interface Parcel {
  /** Its number in the order, from 1. */
  sequence: number;
  product: Product;
  /** What was bought for it. */
  services: Service[];
  /** What belongs to it of all that the order costs. */
  sums: Sums;
  road: keyof typeof roads;
  /** How many hours it waits before the warehouse takes it up. */
  delay: number;
  cancelledAt?: number;
  return?: ReturnRequest;
}

export interface ReturnRequest {
  /** Names it, and its label. */
  code: string;
  reason: string;
  /** Missing until the shopper has told all that is needed. */
  sent?: {
    at: number;
    mode: string;
    /** Another one comes in place of the money. */
    isExchange?: boolean;
  };
}

/** All that has happened to a parcel until now, the latest first. */
export function listSteps({ road, delay, cancelledAt = Infinity, ...parcel }: Parcel, age: number) {
  const way: Step[] = roads[road].map(step => {
    const isWaiting = beginning.includes(step);
    return isWaiting ? step : { ...step, at: step.at + delay };
  });
  const { sent } = parcel.return ?? {};
  if (sent) way.push({ at: sent.at + 72, stage: 'delivered', text: 'Reso ricevuto in magazzino' });
  way.push({ at: cancelledAt, stage: 'confirmed', text: 'Annullamento in corso' });
  return way.filter(({ at }) => at <= Math.min(age, cancelledAt)).reverse();
}

export function getStage(parcel: Parcel, age: number) {
  return listSteps(parcel, age)[0]!.stage;
}

export function hasReached(parcel: Parcel, stage: Stage, age: number) {
  return stages.indexOf(getStage(parcel, age)) >= stages.indexOf(stage);
}

/** When it came to the shopper. */
export function getDeliveryAge(parcel: Parcel, age: number) {
  return listSteps(parcel, age).findLast(({ stage }) => stage === 'delivered')?.at;
}

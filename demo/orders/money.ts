/** What has become of the money for an order, in cents. */
export interface Money {
  /** Set aside on the shopper's card or account. */
  held: number;
  /** The shop has it: it takes it when it sends the goods. */
  taken: number;
  /** Went back to the shopper, whether it was held or taken. */
  givenBack: number;
}

export const noMoney: Money = { held: 0, taken: 0, givenBack: 0 };

export function takeMoney(money: Money) {
  money.taken += money.held;
  money.held = 0;
}

/** Gives back as much of the amount as there is: first what is only held. */
export function giveMoneyBack(money: Money, amount: number) {
  const held = Math.min(amount, money.held);
  const taken = Math.min(amount - held, money.taken);
  money.held -= held;
  money.taken -= taken;
  money.givenBack += held + taken;
}

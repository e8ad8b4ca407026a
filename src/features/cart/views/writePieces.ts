/** Such as "€ 88,90 × 2". A price without a number is that of a single piece. */
export function writePieces(price: string | undefined, quantity: number) {
  return quantity > 1 ? `${price} × ${quantity}` : price;
}

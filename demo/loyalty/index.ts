/*
 * Joins the loyalty routes: cards, promotions and wish list hang below a user's path, while
 * stickers and club sit at the root because their routes carry full paths.
 */
import { Hono } from 'hono';
import { commerce } from '../addresses.ts';
import { cards } from './cards.ts';
import { club } from './club.ts';
import { promotions } from './promotions.ts';
import { stickerPictures } from './stickers.ts';
import { wishList } from './wishList.ts';

export const loyalty = new Hono()
  .route(`${commerce}/users/:user`, cards)
  .route(`${commerce}/users/:user`, promotions)
  .route(`${commerce}/users/:user/wishlist`, wishList)
  .route('/', stickerPictures)
  .route('/', club);

import { Hono } from 'hono';
import { commerce } from '../addresses.ts';
import { createHomepage } from './homepage.ts';
import { pictures } from './pictures.ts';

/** What the home page shows. */
export const home = new Hono()
  .get(
    `${commerce}/catalogs/mobileAppContentCatalog/Staged/homepage/fullcomponentlist`,
    context => {
      const label = context.req.query('label') ?? '';
      return context.json(
        createHomepage({ isTablet: label.includes('tablet'), isStaff: label.includes('test') }),
      );
    },
  )
  .route('/online/_ui/home', pictures);

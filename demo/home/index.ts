import { Hono } from 'hono';
import { commerce } from '../addresses.ts';
import { createHomepage, type Layout } from './homepage.ts';
import { pictures } from './pictures.ts';
import { videoService } from './videos.ts';

let layout: Layout = 'standard';

/**
 * What the home page shows. Another layout stays until the next start, or until it is changed back:
 *
 *     curl localhost:5173/demo/home -d '{ "layout": "special" }'
 */
export const home = new Hono()
  .get(
    `${commerce}/catalogs/mobileAppContentCatalog/Staged/homepage/fullcomponentlist`,
    context => {
      const label = context.req.query('label') ?? '';
      const isTablet = label.includes('tablet');
      return context.json(createHomepage({ layout, isTablet, isStaff: label.includes('test') }));
    },
  )
  .post('/demo/home', async context => {
    const wish: { layout?: Layout } = await context.req.json();
    layout = wish.layout ?? 'standard';
    return context.json({ layout });
  })
  .route('/services/videos', videoService)
  .route('/online/_ui/home', pictures);

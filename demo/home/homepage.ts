/*
 * Puts together the JSON of the home page, in one of two layouts, from the builders in parts.ts.
 * The route passes in a reader, and createHomepage picks the page by its layout; both pages share
 * the same heroes. Blocks of different kinds sit under separate keys, so their order on the page
 * is carried by position numbers, and by rows for the grid banners. Everything is built anew on
 * each call, since the timelines hold end times counted from now.
 */
import type { BannerRecord, TabHeroItem } from '../../src/features/home/models/BannerAttributes';
import { promotions } from '../catalogue/assortment/promotions.ts';
import { stores } from '../stores/chain/stores.ts';
import {
  createCategorySlider,
  createCell,
  createHero,
  createMosaicBlock,
  createTimeline,
  getPicture,
  listIdeas,
  listOffers,
} from './parts.ts';

/** "special" has a film on top, and what a retailer rarely sends or sends wrong. */
export type Layout = 'standard' | 'special';

/** What the page is made for. */
interface Reader {
  /**
   * Comes from a variable of the server rather than from the request's label, so it is the same
   * for all readers until changed.
   */
  layout: Layout;
  /**
   * Changes only the size of the top sellers' cell in the standard layout.
   */
  isTablet: boolean;
  /** Staff see the draft of the next page. */
  isStaff: boolean;
}

export function createHomepage(reader: Reader) {
  // Any value other than "special" ends up at the standard page.
  return reader.layout === 'special' ? createSpecialPage(reader) : createStandardPage(reader);
}

/** As the retailer has laid it out. */
function createStandardPage(reader: Reader) {
  // The positions run from 1 to 7 across the keys and must stay distinct, because the keys alone
  // don't tell the order. The category sliders all carry row 1 from createCell, so only their
  // position sets them apart. The timeline list sits in an object under the same name again, while
  // the special page gives the list directly. The numbers beside the codes are hours from now: 30
  // ends tomorrow or the day after, depending on the time of day.
  return {
    zelTabHeroComponents: listHeroes(reader),
    zelTimeLinePromotionComponents: {
      zelTimeLinePromotionComponents: [
        {
          ...createTimeline('Ultime ore<br>per questi prezzi', [
            ['C2101', 5],
            ['C7103', 9],
            ['C8A01', 30],
            ['C3101', 74],
          ]),
          position: 1,
        },
      ],
    },
    zelCategoryComponents: [
      { ...createCategorySlider('C1'), position: 2 },
      { ...createCategorySlider('C4'), position: 3 },
      { ...createCategorySlider('C6'), position: 4 },
    ],
    nvtBannerCarouselComponents: [
      {
        uid: 'idee',
        title: 'Idee per la tua casa',
        position: 5,
        nvtBanners: listIdeas(['C52', 'C8P', 'C74', 'C32', 'C8A', 'C73']),
      },
    ],
    zelMosaicTabComponents: [
      {
        uid: 'ispirati-cucina',
        title: 'Cucina',
        position: 6,
        mosaicComponents: [
          createMosaicBlock('Type_2x3', ['C8B', 'C8A', 'C63'], {
            image1: '/online/_ui/home/films/cucina.bin',
            ariaLabel: 'Idee per la cucina',
          }),
        ],
      },
      {
        uid: 'ispirati-salotto',
        title: 'Salotto',
        position: 7,
        mosaicComponents: [
          createMosaicBlock('Type_1x3', ['C21', 'C42', 'C81'], {
            ariaLabel: 'Idee per il salotto',
          }),
        ],
      },
    ] satisfies BannerRecord[],
    zelAppComponents: listGridBanners(reader),
  };
}

/**
 * Each code needs at least one product that is on offer and in stock, because createHero reads the
 * code of the first one and throws without it. With toProduct the button gets no address, though
 * the picture still leads to the link. Without a button text, as in the last hero, the button is
 * marked as not visible.
 */
function listHeroes({ isStaff }: Reader) {
  const heroes = [
    createHero({
      code: 'offerte_tv',
      title: 'Grande schermo,<br>piccolo prezzo',
      subtitle: 'TV fino al 40% in meno',
      description: 'I televisori più richiesti, con consegna al piano.',
      link: '/promotions/offerte_tv/Offerte%20TV',
      button: 'Guarda le offerte',
    }),
    createHero({
      code: 'C7103',
      title: 'Pulisce lui,<br>riposi tu',
      subtitle: 'Robot aspirapolvere',
      description: 'Mappa la casa e torna da solo alla base.',
      link: '/productlist/C7103',
      button: 'Scopri il più amato',
      toProduct: true,
    }),
    createHero({
      code: 'caffe_in_regalo',
      title: '100 caffè<br>in regalo',
      subtitle: 'Con la tua nuova macchina',
      description: 'Scegli quella che fa per te: la scorta la mettiamo noi.',
      link: '/promotions/caffe_in_regalo/100%20caff%C3%A8%20in%20regalo',
    }),
  ];
  // Reversing works in place, which affects no other reader because the array is made within this
  // call.
  return isStaff ? heroes.reverse() : heroes;
}

/** Each on a row of its own: a narrow one would leave the rest of a tablet's row empty. */
function listGridBanners({ isTablet }: Reader): BannerRecord[] {
  // Found by the start of its code, so the rest of the code may change. At least one such
  // promotion must exist, or reading its code below throws.
  const flyer = promotions.find(({ code }) => code.startsWith('volantino'))!;
  // Entries without a size take the one from createCell, THREEXONE. The helpers pictureSize and
  // picture are declared further down, which works because they are read only when this function
  // is called, after the module has loaded.
  const banners: BannerRecord[] = [
    {
      uid: 'negozio',
      compType: 'STORE',
      size: pictureSize,
      title: 'Scegli il tuo negozio',
      backgroundImage: { url: `/online/_ui/stores/${stores[0]!.code}/facciata.png` },
      appActionUrl: '/negozi',
    },
    // On phones the size still tells how many products stand side by side.
    { uid: 'piu-venduti', compType: 'TOPSELLERS', size: isTablet ? 'THREEXONE' : 'ONEXONE' },
    {
      uid: 'gioco-shake',
      compType: 'IMAGE',
      size: pictureSize,
      title: 'Scuoti e vinci',
      description: 'Un gioco per chi ha la Zelvaro Card',
      backgroundImage: { url: '/online/_ui/home/games/shake.png' },
      flagDarkText: true,
      appActionUrl: 'zelvaro://gamification/shake',
    },
    {
      uid: 'scuola',
      compType: 'PROMOTIONS',
      title: 'Ritorno a scuola',
      canvasCode: 'ritorno_a_scuola',
      category: { code: 'C1' },
      ...picture('ritorno_a_scuola'),
    },
    {
      uid: 'meta-prezzo',
      compType: 'EXTRADISCOUNT',
      title: 'Più di metà prezzo',
      category: { code: 'C7' },
      ...picture('C72'),
    },
    {
      uid: 'estate',
      compType: 'HERO',
      size: pictureSize,
      title: 'Estate fresca',
      subtitle: 'Il caldo resta fuori',
      description: 'Ventilatori e climatizzatori in offerta',
      ...picture('estate_fresca'),
      appActionUrl: '/promotions/estate_fresca/Estate%20fresca',
      appShareUrl: '{origin}/online/estate-fresca',
    },
    {
      uid: 'prova-video',
      compType: 'VIDEO',
      title: 'In prova: la scopa senza fili',
      description: 'Due minuti per conoscerla',
      videoUrl: '{origin}/services/videos/watch?v=zelScopa001',
      product1: listOffers('C7101')[0],
    },
    {
      uid: 'del-mese',
      compType: 'PRODUCT',
      title: 'Il prodotto del mese',
      description: 'Scelto dai nostri esperti',
      product1: listOffers('C4101')[0],
    },
    {
      uid: 'tasso-zero',
      compType: 'IMAGE',
      size: pictureSize,
      title: 'Tasso zero in 20 rate',
      description: 'Senza interessi né spese',
      ...picture('tasso_zero'),
      appActionUrl: '/promotions/tasso_zero/Tasso%20zero',
    },
    {
      uid: 'gioco-promoscanner',
      compType: 'IMAGE',
      size: pictureSize,
      title: 'Sei in negozio?',
      description: 'Scansiona un codice e scopri la tua promo',
      backgroundImage: { url: '/online/_ui/home/games/promoscanner.png' },
      flagDarkText: true,
      appActionUrl: 'zelvaro://deeplink/gamification/promoscannerpage',
    },
    {
      uid: 'marchi',
      compType: 'SLIDER',
      image1: { url: getPicture('slide', 'C81') },
      imageActionUrl1: '/productlist/C81',
      image2: { url: getPicture('slide', 'C51') },
      imageActionUrl2: '/productlist/C51',
      image3: { url: getPicture('slide', 'C62') },
      imageActionUrl3: '/productlist/C62',
    },
  ];
  // The banner is spread after the cell, so its own size wins over the default; the other way
  // round, every banner would be THREEXONE. Rows start at 1: the store gets row 1, the top sellers
  // row 2. The flyer stands outside the numbering and has no cell.
  return [
    { uid: 'volantino', compType: 'FLYER', canvasCode: flyer.code },
    ...banners.map((banner, index) => ({ ...createCell(index + 1), ...banner })),
  ];
}

/** On a tablet a lower banner would cut the picture above and below. */
const pictureSize = 'THREEXTWO';

/** They are all light. */
const picture = (code: string) => ({
  backgroundImage: { url: getPicture('banner', code) },
  flagDarkText: true,
});

/**
 * Leaves out the category sliders and the idea carousel altogether, so the app also meets a page
 * without those keys.
 */
function createSpecialPage(reader: Reader) {
  // The view sits within the banner component. The standard page has a grid banner whose compType
  // is VIDEO, but no view of that value, and the test tells the layouts apart by this.
  const film: TabHeroItem = {
    uid: 'hero-film',
    tabTitle: 'Pulizie',
    zelBannerComponent: {
      uid: 'film',
      view: 'VIDEO',
      title: 'Pulisce lui: guarda come',
      backgroundImage: { url: '/online/_ui/home/films/pulizie.bin', code: 'pulizie' },
      buttonLink: { url: '/productlist/C7103' },
    },
  };
  // Each entry is one odd case for the app: a slider with no pictures, one with only the third, a
  // picture address that no route in pictures.ts matches, a video address that is just a word, a
  // hero in a narrow cell, an unknown compType and a product banner without a product. Filling in
  // what an entry lacks would remove its case.
  const banners: BannerRecord[] = [
    { uid: 'vuoto', compType: 'SLIDER' },
    { uid: 'uno', compType: 'SLIDER', image3: { url: getPicture('slide', 'C81') } },
    { uid: 'finita', compType: 'PROMOTIONS', title: 'Promozione finita', canvasCode: 'finita' },
    {
      uid: 'senza-foto',
      compType: 'IMAGE',
      backgroundImage: { url: '/online/_ui/home/niente.png' },
    },
    { uid: 'senza-video', compType: 'VIDEO', videoUrl: 'video', product1: listOffers('C31')[0] },
    { uid: 'stretto', compType: 'HERO', size: 'ONEXONE', title: 'Stretto', ...picture('C42') },
    { uid: 'ignoto', compType: 'GIOCO' },
    { uid: 'senza-prodotto', compType: 'PRODUCT' },
  ];
  // The film follows the shared heroes, so it stays last for staff too, whose reversal happens
  // before. In the timeline, 0.01 hours is 36 seconds, and -1 gives an end an hour ago with
  // promoExpired set. The second mosaic has a type that the standard page doesn't use, and both
  // name one category, so their other tiles are undefined and drop out of the JSON. Rows are 2 *
  // index + 1, that is 1, 3, 5 and so on, which leaves gaps in the grid.
  return {
    zelTabHeroComponents: [...listHeroes(reader), film],
    // One offer is over, one ends while you look at it.
    zelTimeLinePromotionComponents: [
      {
        ...createTimeline('Ultimi minuti', [
          ['C2101', 0.01],
          ['C3101', -1],
        ]),
        position: 1,
      },
    ],
    zelMosaicTabComponents: [
      {
        uid: 'animata',
        position: 2,
        mosaicComponents: [
          createMosaicBlock('Type_2x3', ['C8B'], { image1: '/online/_ui/home/moka.gif' }),
          createMosaicBlock('Type_9x9', ['C8B']),
        ],
      },
    ],
    zelAppComponents: banners.map((banner, index) => ({ ...createCell(2 * index + 1), ...banner })),
  };
}

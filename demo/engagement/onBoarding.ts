/*
 * Answers a GET on its root with a constant list of slides as JSON, under the key onBoardingList.
 */
import { Hono } from 'hono';

/**
 * Titles and subtitles hold HTML line breaks and a link, so a reader must render them as markup.
 */
const onBoardingList = [
  {
    page: '1',
    title: 'Benvenuto in <br />Zelvaro',
    subtitle: 'La tecnologia che cerchi, a casa tua o nel negozio più vicino.',
  },
  {
    page: '2',
    title: 'La tua privacy',
    subtitle:
      'Scegli tu quali dati condividere. Trovi tutto nella nostra ' +
      '<a href="/in-app/infoprivacy" class="js-link-onboarding">Privacy Policy</a>.',
  },
  {
    page: '3',
    title: 'Tutto in<br />un’app',
    subtitle: 'Segui i tuoi ordini, chiedi aiuto in chat e scopri quando un prodotto torna.',
  },
];

/** The texts of the first-run slides. */
export const onBoarding = new Hono().get('/', context => context.json({ onBoardingList }));

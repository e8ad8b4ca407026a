import logo from './logo.png?inline';

/** The brand mark for the band of augmented-reality screenshots, which is dark blue. */
export const arScreenshot = logo;

/** What the buyer of an air conditioner promises. */
export const installationCommitment =
  'Mi impegno ad ottemperare a quanto previsto dall’art. 16, comma 3, lettera d), del D.P.R. 16 novembre 2018, n. 146, assumendomi l’obbligo che l’installazione sarà effettuata da un’impresa certificata a norma dell’articolo 10 del regolamento (UE) n. 517/2014.';

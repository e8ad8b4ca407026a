/**
 * Invented makers, by what they make. The first three letters of a name begin its product codes: no
 * two names share them.
 */
export const brands = {
  screens: ['Samondo', 'Goldora', 'Sonavia', 'Lumelia', 'Nubelo'],
  phones: ['Samondo', 'Mirovia', 'Nubelo', 'Pixenna', 'Orbello'],
  computers: ['Hewara', 'Quarzia', 'Tiralto', 'Nubelo', 'Zenovia'],
  accessories: ['Cavigo', 'Orbello', 'Zenovia', 'Tasterra', 'Kirello'],
  sound: ['Sonavia', 'Armonea', 'Timbralo', 'Goldora', 'Cavigo'],
  photo: ['Sonavia', 'Obiettia', 'Lucedoro', 'Volalto'],
  games: ['Ludovara', 'Pixenna', 'Giocanda', 'Sonavia'],
  appliances: ['Canoro', 'Samondo', 'Smeralda', 'Goldora', 'Brumello', 'Lavinova'],
  cleaning: ['Pulizzo', 'Rombella', 'Ariosta', 'Samondo'],
  climate: ['Ariosta', 'Frescalto', 'Samondo', 'Ventallo'],
  kitchen: ['Smeralda', 'Fornella', 'Kafferia', 'Brumello', 'Ventallo'],
  care: ['Belluria', 'Rasovia', 'Ventallo', 'Dentalba'],
};

const SEPARATORS = /[ ,;:<>_\-!"£$&/()=?^'[\]{}]+/;

/** Finds words in short texts, such as the names of a list that a person filters while typing. */
export const search = {
  /** Whether the text holds every word of the needle. With `stem`, other endings count too. */
  words(needle: string, text: string, stem = true) {
    const lowerText = text.toLowerCase();
    return search.splitWords(needle, stem).every(word => lowerText.includes(word));
  },

  /** Whether the text holds every word that was typed, whatever the accents and apostrophes. */
  typedWords(typed: string, text: string) {
    return search.words(toPlainLetters(typed), toPlainLetters(text));
  },

  /** The words in lower case. With `stem`, the longer ones come without their last letter. */
  splitWords(text: string, stem = false) {
    const words = text.toLowerCase().split(SEPARATORS);
    const stemmed = words.map((word, index) => {
      // The last word may still be growing: only a vowel or a plural "s" is an ending there.
      const hasEnding = index < words.length - 1 || /[aeious]$/.test(word);
      return stem && hasEnding && word.length >= 6 && word.length <= 23 ? word.slice(0, -1) : word;
    });
    return stemmed.filter(word => word !== '');
  },
};

/**
 * A text as people type it: "Forlì" becomes "forli", and "L’Aquila", as phones write it, "l'aquila".
 * Each letter keeps its place.
 */
export function toPlainLetters(text: string) {
  return text
    .normalize('NFD')
    .replace(/\p{Mark}/gu, '')
    .replace(/[‘’]/g, "'")
    .toLowerCase();
}

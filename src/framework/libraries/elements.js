// @ts-nocheck The modules have no types of their own.
import { jQuery } from 'jquery/src/core.js';

// jQuery lets a project bring its own way to find elements. Here the browser finds them: there are no
// selectors beyond CSS, such as ":visible".

function find(selector, context, results, candidates) {
  const found = candidates
    ? candidates.filter(element => element.matches(selector))
    : (context ?? document).querySelectorAll(selector);
  return jQuery.merge(results ?? [], found);
}

find.matches = (selector, elements) => find(selector, null, null, elements);
find.matchesSelector = (element, selector) => element.matches(selector);

jQuery.extend({ find, expr: { match: { needsContext: /^[>+~]/ } } });

export { jQuery };

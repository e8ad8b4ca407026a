/*
 * Puts a ComparePage into a modal, handing the place it is given on to the page.
 */
import { PageModalView } from '#shell';
import { ComparePage } from './ComparePage';
import './CompareModalView.css';

/** The comparison fills the screen. */
export class CompareModalView extends PageModalView {
  constructor() {
    super({ createPage: place => new ComparePage(place) });
  }

  addClass() {
    return 'compare-modal';
  }
}

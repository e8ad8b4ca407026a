/*
 * Wraps the card number form in a page with a modal bar. The left button of the bar passes its
 * event on as "close", while a linked card comes up from the content as "associated".
 */
import { __, PageView, type PageViewOptions } from '#framework';
import { createPageBar } from '#shell';
import type { ZelvaroCard } from '../models/ZelvaroCard';
import { ZelvaroCardCodeInsertionView } from './ZelvaroCardCodeInsertionView';

/** The page of a dialog that links a card. Triggers "associated", or "close" when given up. */
export class ZelvaroCardCodeInsertionPage extends PageView<ZelvaroCard> {
  protected barColor = 'C0';
  private content: ZelvaroCardCodeInsertionView;

  constructor(options: PageViewOptions<ZelvaroCard>) {
    super(options);
    const bar = createPageBar(this, { center: __('Inserisci numero card'), layout: 'modal' });
    this.addSubView('navigationBar', bar);
    this.listenTo(bar, 'leftClick', event => this.trigger('close', event));
    this.content = new ZelvaroCardCodeInsertionView({ model: this.model });
    this.addSubView('content', this.content);
    this.listenTo(this.content, 'associated', this.onAssociated);
  }

  addClass() {
    return 'zelvaro-card-code-insertion-page overflow-scroll';
  }

  onRender(rendered: boolean) {
    if (!rendered) this.el.append(this.content.render().el);
  }

  private onAssociated() {
    // The event goes out before the page closes, so listeners hear of the new card while the page
    // is still there.
    this.trigger('associated');
    this.close();
  }
}

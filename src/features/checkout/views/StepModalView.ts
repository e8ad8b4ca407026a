import { context, type PageView } from '#framework';
import { PageModalView, type PageModalViewOptions, type Place } from '#shell';

export type StepModalOptions = Omit<PageModalViewOptions, 'createPage'>;

interface StepModalViewOptions extends StepModalOptions {
  createPage(place: Place): PageView;
  /** What its page triggers when the step is done. */
  event: string;
}

/** A dialog on the way to a payment. Triggers the event of its page, or "close": one of them, once. */
export class StepModalView extends PageModalView {
  constructor({ createPage, event, ...options }: StepModalViewOptions) {
    let isDone = false;
    super({
      ...options,
      createPage: place => {
        const page = createPage(place);
        this.listenTo(page, event, () => {
          isDone = true;
          this.trigger(event);
          this.close();
        });
        this.listenTo(page, 'close', this.close);
        return page;
      },
    });
    this.once('pop', () => isDone || this.trigger('close'));
  }

  /** Shows it, and calls back once: with false when the shopper has given up. */
  protected ask(event: string, callback: (isDone: boolean) => void) {
    this.once(event, () => callback(true));
    this.once('close', () => callback(false));
    context.viewstack.pushView(this, { animated: true });
    return this;
  }
}

/*
 * Shows a user's profile picture in a cover-sized `ImageView`, and redraws when that picture
 * changes. With `canAction` the element is a real button that leads to the user page; without it,
 * it takes no taps. `setModel` keeps the view listening to one user at a time.
 */
import { __, AppView, type BaseViewOptions, context, ImageView } from '#framework';
import type { User } from '../features/account/models/User';
import './UserPictureView.css';

export interface UserPictureViewOptions extends BaseViewOptions<User> {
  viewport?: { width: number; height: number };
  /** Whether a tap opens the user's tab. */
  canAction?: boolean;
}

/** The round picture of a shopper, or a figure in its place. */
export class UserPictureView extends AppView<User> {
  declare options: UserPictureViewOptions;

  private img: ImageView;

  preinitialize({ canAction }: UserPictureViewOptions = {}) {
    super.preinitialize();
    if (!canAction) return;
    this.tagName = 'button';
    this.attributes = { type: 'button', 'aria-label': __('Profilo') };
    this.events = { click: 'onClick' };
  }

  constructor(options: UserPictureViewOptions = {}) {
    super(options);
    const { viewport = { width: 140, height: 140 }, model } = options;
    this.img = new ImageView({ size: 'cover', viewport });
    this.addSubView('img', this.img);
    this.setModel(model);
  }

  addClass() {
    return 'user-picture';
  }

  /** Shows another shopper from the next drawing on, or nobody. */
  setModel(user?: User) {
    // Without this, a change of the former user's picture would still redraw the view.
    if (this.model) this.stopListening(this.model);
    this.model = user!;
    if (user) this.listenTo(user, 'change:profilePicture', this.render);
  }

  onRender(rendered: boolean) {
    const picture = this.model?.get('profilePicture');
    this.img.el.hidden = !picture;
    // The source is set even when there is no picture, so that the former user's doesn't stay.
    this.img.setSource(picture).render();
    if (!rendered) this.el.append(this.img.el);
  }

  onClick(event: Event) {
    // Keeps the tap from also reaching handlers of the elements around the picture.
    event.stopPropagation();
    context.page.navigate('user', { trigger: true });
  }
}

/*
 * Signs in, then opens FullUserDataPage with the user and a clone of it as the model.
 */
import type { User } from '../account/models/User';
import { context } from '../framework';
import { FullUserDataPage } from '../profile';
import { openPage, openSignIn } from '../shell';
import type { ScreenExample } from './Example';

/** Opened from the checkout, when it lacks something. */
export const userDataExample: ScreenExample = {
  title: 'FullUserDataPage',
  open: () =>
    openSignIn(() =>
      openPage(place => {
        // Read inside the callback, since the user is expected only after the sign-in.
        const originalModel = context.user!;
        return new FullUserDataPage({
          ...place,
          originalModel,
          model: originalModel.clone() as User,
        });
      }),
    ),
};

import { AppModel } from '#framework';
import { type OwnedOptions, requireUser } from './requireUser';
import type { User } from './User';

/** A new picture of the shopper, on its way to the server. */
export class UserProfilePicture extends AppModel<{ picture: string }> {
  declare parent: User;

  preinitialize(_attributes?: object, { parent }: OwnedOptions = {}) {
    this.parent = requireUser(parent, 'UserProfilePicture');
  }

  url() {
    return this.parent.getResourceUrl('addProfileImage');
  }
}

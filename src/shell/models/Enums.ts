import { AppCollection, AppModel, LocalCacheCollection } from '#framework';
import { paths } from '../../../config/paths';

export interface EnumAttributes {
  /** What the profile keeps, such as "SELF_EMPLOYED". */
  key: string;
  /** What the shopper reads. */
  value: string;
}

/** One choice of a profile form. */
export class Enum extends AppModel<EnumAttributes> {
  preinitialize() {
    this.idAttribute = 'key';
  }

  toString() {
    return this.get('value');
  }
}

/** The choices of one field, in the order in which they are offered. */
export class Enums extends AppCollection<Enum> {
  preinitialize() {
    this.model = Enum;
  }
}

export interface ProfileEnumsAttributes {
  genders?: EnumAttributes[];
  interests?: EnumAttributes[];
  professions?: EnumAttributes[];
}

/** The server's choices for all fields: one record that holds the lists. */
export class ProfileEnums extends LocalCacheCollection<AppModel<ProfileEnumsAttributes>> {
  url() {
    return this.composeBaseURL() + paths.profileEnums;
  }

  /** What the server leaves out today must not be missing at every later start. */
  async cacheSave(answer: ProfileEnumsAttributes) {
    if (answer.genders && answer.professions) await super.cacheSave(answer);
  }
}

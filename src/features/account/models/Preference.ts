import { AppModel, ask, readRecord } from '#framework';
import { type OwnedOptions, requireUser } from './requireUser';
import type { User } from './User';

export interface Preferences {
  /** The shopper's cart on the server. */
  cartCode?: string;
  favouriteStoreId?: string;
}

/** With null a preference is forgotten. */
export type PreferenceChanges = { [Name in keyof Preferences]?: Preferences[Name] | null };

export type PreferenceCallback = (error: JQuery.jqXHR | null, preference: Preference) => void;

/** What the app remembers of a shopper on all their devices. The server keeps it as one text. */
export class Preference extends AppModel<Preferences> {
  declare parent: User;
  /** Changes on their way to the server: an answer that is older must not undo them. */
  private changes: PreferenceChanges[] = [];
  /** As the server has told them last. */
  private stored: Preferences = {};
  private lastSave: Promise<unknown> = Promise.resolve();

  preinitialize(_preferences?: Preferences, { parent }: OwnedOptions = {}) {
    this.parent = requireUser(parent, 'Preference');
  }

  sync(method: string, model: this, options: object) {
    const isRead = method === 'read';
    const url = this.parent.getResourceUrl(isRead ? 'getmobileappinfo' : 'setmobileappinfo');
    return super.sync(method, model, { url, ...options });
  }

  parse({ info }: { info?: unknown }) {
    const stored = readRecord<Preferences>(info);
    if (!stored) return {};
    this.stored = stored;
    // Another device may have forgotten some of those held here.
    const forgotten = Object.fromEntries(
      Object.keys(this.attributes).map(name => [name, undefined]),
    );
    return { ...forgotten, ...this.getSaved() };
  }

  /** What the server has, and will have. The attributes also hold what couldn't be saved. */
  getSaved(): Preferences {
    return Object.assign({}, this.stored, ...this.changes.map(dropNulls));
  }

  toJSON() {
    return { ...this.attributes, info: JSON.stringify(this.attributes) };
  }

  /** Saves these beside what the server holds, which is read first: other devices write there too. */
  // @ts-expect-error: Elsewhere `save` takes the options of the request.
  save(changes: PreferenceChanges, callback: PreferenceCallback = () => {}) {
    this.changes.push(changes);
    this.set(dropNulls(changes));
    const save = async () => {
      try {
        await ask(handlers => this.fetch({ network: 'user:preference:read', ...handlers }));
        await ask(handlers => super.save(null, { network: 'user:preference:save', ...handlers }));
      } finally {
        this.changes = this.changes.filter(other => other !== changes);
      }
    };
    const saved = this.lastSave.then(save);
    this.lastSave = saved.catch(() => {});
    saved.then(
      () => callback(null, this),
      failure => callback(failure, this),
    );
  }
}

function dropNulls(changes: PreferenceChanges): Preferences {
  const entries = Object.entries(changes).map(([name, value]) => [name, value ?? undefined]);
  return Object.fromEntries(entries);
}

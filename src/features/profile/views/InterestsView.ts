/*
 * Shows a switch beside the label of each interest and tells which ones are on. The switches are
 * made once, in the constructor, from the collection given there, and they hold the choice
 * themselves. Setting and reading a value go through them, so both work before the view is
 * rendered.
 */
import { html } from 'lit-html';
import { AppView, SwitchView } from '#framework';
import type { Enums } from '#shell';
import './InterestsView.css';

interface InterestsViewOptions {
  collection: Enums;
}

interface Interests {
  rows: { id: string; label: string; choice: HTMLElement }[];
}

const interestsBlock = ({ rows }: Interests) => html`
  <h2>Interessi</h2>
  ${rows.map(({ id, label, choice }) => html`<div class="interest"><span id=${id}>${label}</span> ${choice}</div>`)}`;

/** Which kinds of products interest a shopper. */
export class InterestsView extends AppView {
  declare collection: never;

  private interests: Enums;
  /** By the keys of the interests. */
  private choices: Map<string, SwitchView>;

  constructor({ collection }: InterestsViewOptions) {
    super();
    this.interests = collection;
    // Must come after `super`, since the switches are added as subviews and labelled by the `cid`
    // of this view.
    this.choices = new Map(collection.map(({ id }) => [String(id), this.createChoice(String(id))]));
  }

  addClass() {
    return 'interests';
  }

  onRender(rendered: boolean) {
    if (rendered) return;
    const rows = this.interests.models.flatMap(interest => {
      const choice = this.choices.get(interest.get('key'));
      const id = this.nameLabel(interest.get('key'));
      // An interest that joined the collection after construction has no switch and gets no row.
      return choice ? { id, label: interest.get('value'), choice: choice.render().el } : [];
    });
    this.renderTemplate(interestsBlock({ rows }));
  }

  /** The keys of what interests the shopper. */
  getValue() {
    const chosen = [...this.choices].filter(([key, choice]) => {
      // An interest removed from the collection since then no longer counts, even if its switch is
      // still on.
      return choice.getValue() === 1 && this.interests.has(key);
    });
    return chosen.map(([key]) => key);
  }

  /** Adds these interests to those that are chosen. Agreed name. */
  setValue(keys: unknown) {
    if (Array.isArray(keys)) for (const key of keys) this.choices.get(key)?.selectButton(1);
    return this;
  }

  private createChoice(key: string) {
    const choice = new SwitchView({
      attributes: { 'aria-labelledby': this.nameLabel(key) },
      buttons: [{ value: 0 }, { value: 1 }],
    });
    this.addSubView(`switchButton-${key}`, choice);
    return choice;
  }

  private nameLabel(key: string) {
    // The `cid` keeps the ids of two such views on one page apart.
    return `${this.cid}-${key}`;
  }
}

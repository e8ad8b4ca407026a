/*
 * Draws one row of the preference center: a title that can be tapped and a description below it.
 * The row doesn't open itself: it triggers "accordionclick", and the form answers through
 * `setOpen`. A group that may be chosen gets a switch, whose changes go straight to
 * `updateConsent`, before anything is saved by the form's buttons.
 */
import { html, nothing } from 'lit-html';
import { __, BaseView, type BaseViewOptions, SwitchView } from '#framework';
import type { ConsentGroup, PreferenceCenterData } from '#platform';
import { richText } from '#shell';
import { openCookiePolicy } from '../controllers/cookiePolicy';
import { updateConsent } from '../models/onetrust';
import type { GroupConsent } from './OneTrustPreferenceCenterFormView';
import './OneTrustTogglerView.css';

interface OneTrustTogglerViewOptions extends BaseViewOptions {
  groupData: PreferenceCenterData;
  /** Without one the row tells about all of them. */
  group?: ConsentGroup;
  groupConsent?: GroupConsent;
  title?: string;
}

/** A kind of cookies: a tap on its name shows what it is for, and the switch. */
export class OneTrustTogglerView extends BaseView {
  declare options: OneTrustTogglerViewOptions;

  private choice?: SwitchView;
  private isOpen = false;

  /**
   * Without a group the status is undefined, so the general row leaves early as well. `choice`
   * then stays undefined, which `describeGroup` takes as the sign to show the text for groups that
   * are always active.
   */
  constructor(options: OneTrustTogglerViewOptions) {
    super(options);
    const { group, groupConsent } = options;
    // The others are always on.
    if (group?.Status !== 'active' && group?.Status !== 'inactive') return;
    const { CustomGroupId, GroupId, GroupName } = group;
    // The switch starts on "active" only for a status above 0: 1 does, while 0 and -1 don't.
    // Without a known consent `Number` gives NaN, which isn't above 0 either, so the default is no
    // consent.
    this.choice = new SwitchView({
      field: `switch-${GroupId}`,
      fieldId: `switch-${GroupId}`,
      buttons: [
        { label: __('Acconsento'), value: 'active' },
        { label: __('Non acconsento'), value: 'inactive' },
      ],
      selected: Number(groupConsent?.consentStatus) > 0 ? 'active' : 'inactive',
    });
    this.choice.el.ariaLabel = GroupName;
    this.addSubView('switchView', this.choice);
    // Consent is filed under `CustomGroupId`, whereas `GroupId` only names the field.
    this.listenTo(this.choice, 'select', value => updateConsent(CustomGroupId, value === 'active'));
  }

  addClass() {
    return 'one-trust-toggler';
  }

  setOpen(isOpen: boolean) {
    this.isOpen = isOpen;
    this.el.classList.toggle('accordion-active', isOpen);
    // The form calls this in its constructor, before the row is rendered. Then the flag is only
    // kept, and the first rendering picks it up.
    if (this.rendered) this.render();
  }

  /**
   * Runs in full each time, unlike the form's, because `aria-expanded` and `hidden` follow
   * `isOpen`.
   */
  onRender() {
    const { group, title } = this.options;
    const content = html`
      <h2>
        <button
          type="button"
          aria-expanded=${this.isOpen}
          @click=${() => this.trigger('accordionclick', this)}
        >
          ${group?.GroupName ?? title}<i class="icon-arrow-down"></i>
        </button>
      </h2>
      <div class="description" ?hidden=${!this.isOpen}>
        ${group ? this.describeGroup(group) : this.describeAll()}
      </div>`;
    this.renderTemplate(content);
  }

  private describeGroup({ GroupDescription }: ConsentGroup) {
    const { AlwaysActiveText } = this.options.groupData;
    // The switch is one view kept for the life of the row, so its position survives closing and
    // reopening.
    return html`
      <p>${richText(GroupDescription)}</p>
      ${this.choice ? this.choice.render().el : html`<p class="always">${AlwaysActiveText}</p>`}`;
  }

  /**
   * Without an `AboutText` there is no button to the policy, as `nothing` renders no content.
   */
  private describeAll() {
    const { AboutText, MainInfoText } = this.options.groupData;
    return html`
      <p>${richText(MainInfoText)}</p>
      ${
        AboutText
          ? html`
            <button type="button" class="link" @click=${() => openCookiePolicy(this.state!)}>
              ${AboutText}
            </button>`
          : nothing
      }`;
  }
}

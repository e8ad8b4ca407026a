/*
 * Builds one row that explains cookies in general and one for each group, and keeps exactly one of
 * them open. The rows report taps on their titles to the form, which then tells every row whether
 * it is the open one. Moving a switch is passed on by the row itself, and the buttons here save
 * with "PC_CONFIRM" or "PC_ALLOW_ALL" and trigger the closing event.
 */
import { html } from 'lit-html';
import { FormView, type FormViewOptions, pubsub } from '#framework';
import type { PreferenceCenterData } from '#platform';
import { saveConsent } from '../models/onetrust';
import { OneTrustTogglerView } from './OneTrustTogglerView';

export interface GroupConsent {
  customGroupId: string;
  consentStatus: number;
}

interface OneTrustPreferenceCenterFormViewOptions extends FormViewOptions {
  groupData: PreferenceCenterData;
  groupConsent: GroupConsent[];
}

/** A row for each kind of cookies, of which one is open. Only the buttons make the choices count. */
export class OneTrustPreferenceCenterFormView extends FormView {
  declare options: OneTrustPreferenceCenterFormViewOptions;

  private rows: OneTrustTogglerView[] = [];

  constructor(options: OneTrustPreferenceCenterFormViewOptions) {
    super(options);
    const { groupConsent, groupData } = options;
    const { state } = this;
    this.addRow('about', new OneTrustTogglerView({ state, groupData, title: 'La tua privacy' }));
    for (const group of groupData.Groups) {
      // May find nothing, and then the row's switch starts as "inactive".
      const consent = groupConsent.find(
        ({ customGroupId }) => customGroupId === group.CustomGroupId,
      );
      const row = new OneTrustTogglerView({ state, groupData, group, groupConsent: consent });
      this.addRow(group.GroupId, row);
    }
    // The row "about" is added before the loop, so there is a first row even when `Groups` is
    // empty.
    this.open(this.rows[0]!);
    this.debounce('onSave');
    this.debounce('onAcceptAll');
  }

  addClass() {
    return 'one-trust-preference-center-form';
  }

  private addRow(name: string, row: OneTrustTogglerView) {
    this.addSubView(`togglerPrivacyView-${name}`, row);
    this.listenTo(row, 'accordionclick', this.open);
    this.rows.push(row);
  }

  private open(opened: OneTrustTogglerView) {
    // A tap on the open row leaves it open, since it is compared with itself.
    for (const row of this.rows) row.setOpen(row === opened);
  }

  onRender(rendered: boolean) {
    // The layout is built once. Later changes are drawn by the rows themselves in `setOpen`.
    if (rendered) return;
    const { ConfirmText, PreferenceCenterConfirmText } = this.options.groupData;
    const content = html`
      ${this.rows.map(row => row.render().el)}
      <div class="buttons">
        <button type="button" class="other-action" @click=${() => this.onSave()}>
          ${PreferenceCenterConfirmText}
        </button>
        <button type="button" class="main-action" @click=${() => this.onAcceptAll()}>
          ${ConfirmText}
        </button>
      </div>`;
    this.renderTemplate(content);
  }

  onSave() {
    saveConsent('PC_CONFIRM');
    pubsub.trigger('onetrustmodalclose');
  }

  onAcceptAll() {
    saveConsent('PC_ALLOW_ALL');
    pubsub.trigger('onetrustmodalclose');
  }
}

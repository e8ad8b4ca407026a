/*
 * Prepares what a live chat needs before it begins: the questions for the shopper and the rules by
 * which the answers become CRM records. The two lists are tied by their labels: each label in a
 * field map is also the label of a prechat field, translated or left plain in both places alike.
 * Change a label in one list and it must change in the other.
 */
import { __ } from '#framework';
import type { LiveChat, PrechatEntity, PrechatField } from '#platform';
import type { User } from '../../account/models/User';

/**
 * Sent as they stand: only the label in the picker is translated, so the agent's side gets the
 * same value in any language. The first one is preselected.
 */
const topics = [
  'Ordini online',
  'Pagamenti online',
  'Disponibilità prodotti',
  'Informazioni generali',
];

/** What the agent wants to know before: shoppers are only asked for what their profile lacks. */
export function listPrechatFields(chat: LiveChat, user?: User): PrechatField[] {
  const hide = (label: string, value: string): PrechatField => ({
    type: 'hidden',
    label,
    value,
    required: true,
  });
  // A known value goes along hidden; a missing or empty one becomes a text field, and only then do
  // the keyboard settings count. Without a user, name, surname and email are all asked for.
  const ask = (label: string, value?: string | null, keyboard?: Partial<PrechatField>) =>
    value ? hide(label, value) : { ...hide(label, ''), type: 'text' as const, ...keyboard };
  return [
    hide(__('Subject'), __('Live Agent Chat support')),
    hide('Case Origin', 'Chatter Answers'),
    hide('Status', '20'),
    ask(__('Nome'), user?.get('firstName')),
    ask(__('Cognome'), user?.get('lastName')),
    ask(__('Email'), user?.get('email'), {
      keyboardType: chat.KEYBOARD_TYPE_EMAIL_ADDRESS,
      autocorrectionType: chat.AUTOCORRECTION_TYPE_NO,
    }),
    {
      ...hide(__('Argomento'), topics[0]!),
      type: 'picker',
      values: topics.map(value => ({ label: __(value), value })),
    },
  ];
}

/** How the CRM files the chat. Who types an address must not get at the records of somebody else. */
export function listPrechatEntities(isKnown: boolean): PrechatEntity[] {
  // Turns pairs of CRM field and prechat label into map entries. All of them may create a record;
  // doFind decides whether an existing one may be looked up by that field.
  const map = (isExactMatch: boolean, doFind: boolean, names: Record<string, string>) =>
    Object.entries(names).map(([fieldName, label]) => ({
      fieldName,
      label,
      isExactMatch,
      doCreate: true,
      doFind,
    }));
  // Account links to Contact and Contact to Case. With isKnown false no entry has doFind, so
  // nothing is looked up. With true, the account is sought by email and the contact by both names
  // and email, while the case is still not looked up.
  return [
    {
      name: 'Account',
      linkToEntityName: 'Contact',
      linkToEntityField: 'AccountId',
      saveToTranscript: 'AccountId',
      showOnCreate: true,
      fieldMap: [
        ...map(true, false, {
          Name: __('Nome'),
          Nome_Cliente__c: __('Nome'),
          Cognome_Cliente__c: __('Cognome'),
        }),
        ...map(true, isKnown, { Email_Hybris__c: __('Email') }),
      ],
    },
    {
      name: 'Contact',
      linkToEntityName: 'Case',
      linkToEntityField: 'ContactId',
      saveToTranscript: 'ContactId',
      showOnCreate: false,
      fieldMap: map(true, isKnown, {
        FirstName: __('Nome'),
        LastName: __('Cognome'),
        Email: __('Email'),
      }),
    },
    {
      name: 'Case',
      saveToTranscript: 'CaseId',
      showOnCreate: true,
      fieldMap: map(false, false, {
        Origin: 'Case Origin',
        Status: 'Status',
        Subject: __('Subject'),
        In_cosa_possiamo_aiutarti__c: __('Argomento'),
      }),
    },
  ];
}

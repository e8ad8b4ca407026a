import { __, call, context, env, REQUEST_TIME, type State } from '#framework';
import { platform } from '#platform';
import {
  ConfirmDeleteCommonModal,
  callNumber,
  coverApp,
  loadCode,
  openLegalPage,
  openPage,
} from '#shell';
import { listPrechatEntities, listPrechatFields } from '../models/prechat';

/** Shows at once: the shopper waits for an agent. */
const OVERLAY_DELAY = -200;

const privacyTitle = 'Privacy policy assistenza clienti';

/** Opens the live chat, if an agent is free and the shopper accepts the terms. */
export async function chat(callback: (isOpen: boolean) => void = () => {}) {
  if (!platform.liveChat) return void setTimeout(callback, 0, false);
  // A service that doesn't answer has nobody for the shopper either.
  const silence = new Promise<boolean>(resolve => setTimeout(resolve, REQUEST_TIME, false));
  const isAvailable = await coverApp(Promise.race([prepareChat(), silence]), {
    delay: OVERLAY_DELAY,
  });
  if (isAvailable) {
    askForConsent(callback);
  } else {
    explainAbsence();
    callback(false);
  }
}

/** Tells the service who answers, and in which colours. */
export function initializeChat(callback: (error?: unknown) => void) {
  if (!platform.liveChat) return void setTimeout(callback);
  const desk = {
    liveAgentPod: env.SALESFORCE_CHAT_LIVE_AGENT_POD,
    orgId: env.SALESFORCE_CHAT_ORGID,
    deploymentId: env.SALESFORCE_CHAT_DEPLOYMENT_ID,
    buttonId: env.SALESFORCE_CHAT_BUTTON_ID,
  };
  const colors = { brandPrimary: '#f79433', brandSecondary: '#50475e' };
  platform.liveChat.initialize(desk, colors).then(() => callback(), callback);
}

export function isChatAvailable(callback: (isAvailable: boolean) => void) {
  if (!platform.liveChat) return void setTimeout(callback, 0, false);
  platform.liveChat.determineAvailability().then(callback, () => callback(false));
}

/** Lets the phone call the retailer. */
export function phone() {
  callNumber(env.CUSTOMERS_SERVICE_PHONE);
}

/** Opens the form for those who would rather write. */
export async function email(callback = () => {}) {
  const code = await loadCode(() => import('../views/EmailSupportPage'));
  if (code) openPage(place => new code.EmailSupportPage(place));
  callback();
}

/** What becomes of the data that a shopper tells the assistance. */
export function openAssistancePrivacy(
  screenName: 'info/privacy-informative' | 'info/privacy-policy-assistenza-clienti',
  state?: State,
) {
  openLegalPage('infoprivacyassistenzaclienti', privacyTitle, screenName, state);
}

async function prepareChat() {
  const liveChat = platform.liveChat!;
  await call(initializeChat).catch(() => {}); // then nobody is available either
  liveChat.clearPrechatFields();
  const user = context.auth.isLoggedIn() ? context.user : undefined;
  for (const field of listPrechatFields(liveChat, user)) liveChat.addPrechatField(field);
  liveChat.clearPrechatEntities();
  for (const entity of listPrechatEntities(Boolean(user))) liveChat.addPrechatEntity(entity);
  return new Promise<boolean>(isChatAvailable);
}

function askForConsent(callback: (isOpen: boolean) => void) {
  ConfirmDeleteCommonModal.show(
    {
      type: 'confirm-delete-common',
      title: __('Accettazione della privacy'),
      message: __(
        'Ho letto e compreso la Privacy Policy Assistenza Clienti. Ti invitiamo a non fornire categorie particolari di dati personali o di dati di terzi',
      ),
      buttons: { cancel: __('Non accetto'), confirm: __('Accetto') },
      linkDescription: __(privacyTitle),
      linkFunction() {
        openAssistancePrivacy('info/privacy-informative');
        callback(false);
      },
    },
    (_error, isAccepted) => {
      if (isAccepted) openChat(callback);
      else callback(false);
    },
  );
}

async function openChat(callback: (isOpen: boolean) => void) {
  const isOpen = await platform.liveChat!.openLiveAgentChat().then(
    () => true,
    () => false,
  );
  if (!isOpen) explainAbsence();
  callback(isOpen);
}

/** Within its hours everybody in the chat is busy; outside them there is nobody. */
export function explainAbsence() {
  const { configuration, dialogs } = context;
  const [title, message] = configuration.chatIsActive()
    ? [
        'Supporto via chat',
        "A causa dell'elevato numero di persone in attesa ti preghiamo di riprovare più tardi.",
      ]
    : ['Supporto online al momento non disponibile', configuration.chatOfflineMessage()];
  dialogs.alert(__(message), () => {}, __(title), __('Chiudi'));
}

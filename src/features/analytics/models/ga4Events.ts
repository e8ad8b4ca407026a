/*
 * Turns an event of the app into the name and parameters that the analysts' service takes.
 * mapToEvent looks the name up in one table, which starts from the commerce events and adds those
 * for search, banners, accounts, the club and checkout errors. An entry picks fields from its
 * payload and returns a MappedEvent as plain data, so sending it is left to the caller. Events
 * without an entry give undefined.
 */
import type { EventParameters } from '#platform';
import type {
  AnalyticsEvent,
  AnalyticsEvents,
  PasswordRequest,
  PromotionBanner,
} from '../../../shell/analytics';
import { commerceEvents } from './ga4Commerce';
import { number, text } from './values';

export interface MappedEvent {
  name: string;
  parameters: EventParameters;
  /** What this event and all that follow carry. */
  defaults?: EventParameters;
  /** With texts of any length. */
  isAsIs?: boolean;
}

export type EventMap = {
  [Name in AnalyticsEvent]?: (
    payload: AnalyticsEvents[Name] & { event?: string },
  ) => MappedEvent | undefined;
};

/**
 * The commerce events are spread first, so an entry below with the same name would replace theirs.
 */
const events: EventMap = {
  ...commerceEvents,

  search: ({ data }) => ({ name: 'search', parameters: { query: data.label } }),
  viewSearchResults: ({ searchTerm }) => ({
    name: 'view_search_results',
    parameters: { search_term: text(searchTerm) },
  }),
  viewPromotionBanner: banner => describePromotion('view_promotion', banner),
  promotionBannerClick: banner => describePromotion('select_promotion', banner),
  // What is left after content_type and item_id goes on as content, from which the content groups
  // are read as defaults. Not every kind of content has a select_menu, hence the check with "in".
  select_content: ({ content_type, item_id, ...content }) => ({
    name: 'select_content',
    parameters: {
      content_type,
      item_id,
      select_menu: 'select_menu' in content ? content.select_menu : '',
    },
    defaults: readContentGroups(content),
  }),
  cookieBanner: ({ action }) => ({ name: 'cookie_banner', parameters: { cookie_action: action } }),

  login: ({ method }) => ({ name: 'login', parameters: { method } }),
  signup: ({ method }) => ({ name: 'sign_up', parameters: { method } }),
  signUpConfirmation: ({ method }) => ({ name: 'sign_up_confirmation', parameters: { method } }),
  requestChangePassword: request => describeRequest('request_change_password', request),
  requestResetPassword: request => describeRequest('request_reset_password', request),
  zelvaroClubRegistration: ({ section }) => ({
    name: 'zelvaro_club_registration',
    parameters: { section: text(section) },
  }),
  zelvaroClubCheckout: ({ spentLoyaltyPoints }) => ({
    name: 'zelvaro_club_checkout',
    parameters: { zelvaro_club: number(spentLoyaltyPoints) },
  }),
  // Just the value true gives "yes": a missing flag gives "no". With isAsIs set, an event text of
  // 120 characters arrives whole.
  checkout_error: error => ({
    name: 'checkout_error',
    parameters: {
      event: text(error.event),
      eventCategory: text(error.eventCategory),
      error_validation_type: text(error.error_validation_type),
      error_detail: text(error.error_detail),
      error_pre_authorization: error.error_pre_authorization === true ? 'yes' : 'no',
    },
    isAsIs: true,
  }),
};

/** The analysts' event for one of the app's, or nothing when they don't ask for it. */
export function mapToEvent(name: AnalyticsEvent, payload: object) {
  // The cast is needed because TypeScript can't tie a name known at run time to its payload.
  // Nothing checks here that the two belong together.
  return events[name]?.(payload as never);
}

/**
 * The slot goes out as a text: 3 becomes "3", and a slot of 0 stays "0" because ?? replaces just
 * null and undefined.
 */
function describePromotion(name: string, banner: PromotionBanner): MappedEvent {
  const parameters = {
    creative_name: text(banner.creativeName),
    creative_slot: String(banner.creativeSlot ?? ''),
    promotion_id: text(banner.promotionId),
    promotion_name: text(banner.promotionName),
  };
  return { name, parameters };
}

function describeRequest(name: string, request: PasswordRequest<string, string>): MappedEvent {
  const parameters = {
    password_page: request.passwordPage,
    password_request: request.passwordRequest,
    password_user_type: request.pwdUserTypeFromMenu ? 'psw_self_reset' : 'psw_forced_reset',
  };
  return { name, parameters };
}

const contentGroups = [
  'canvas_id',
  'content_group',
  'content_group2',
  'content_group3',
  'content_group4',
];

/**
 * The result has all five names, even those the content lacks, so the defaults have the same keys
 * for each content.
 */
function readContentGroups(content: Record<string, unknown>) {
  return Object.fromEntries(contentGroups.map(name => [name, text(content[name])]));
}

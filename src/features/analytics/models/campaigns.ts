/*
 * Recognises a campaign in the query of an opened link and maps it to the hit of a screen view, or
 * to nothing when the campaign has no name.
 */
import { readUrl } from '#shell';
import type { AnalyticsEvents } from '../../../shell/analytics';
import type { MappedHit } from './universalHits';

const longNames = ['utm_campaign', 'utm_source', 'utm_medium', 'utm_term', 'utm_content'];
const shortNames = ['cn', 'cs', 'cm', 'ck', 'cc'];

/** A link of a campaign counts as a view of the screen that it opens, with what the campaign is. */
export function readCampaign({
  url = '',
  screenName = 'home',
  screenType = 'home',
}: AnalyticsEvents['openUrl']): MappedHit | undefined {
  // Only the first question mark opens the query and the fragment is dropped: "home?cn=a?b#top"
  // leaves "cn=a?b".
  const query = new URLSearchParams(url.split('?').slice(1).join('?').split('#')[0]);
  const [name, source, medium, keyword, content] = findCampaign(query);
  if (!name) return undefined;
  const screen = query.get('screen_name');
  return {
    screenType,
    hit: {
      '&t': 'appview',
      '&cd': screen ? `${screenName}?screen_name=${screen}` : screenName,
      '&cn': name,
      '&cs': source || findHost(url),
      '&cm': source ? medium : 'referrer',
      '&ck': keyword,
      '&cc': content,
    },
  };
}

function findCampaign(query: URLSearchParams) {
  const referrer = query.get('referrer');
  // A referrer holds a whole query of its own and wins over the link's other parameters, even when
  // it names no campaign.
  if (referrer) return readAll(new URLSearchParams(referrer), longNames);
  return readAll(query, query.has('utm_campaign') ? longNames : shortNames);
}

function readAll(query: URLSearchParams, names: string[]) {
  return names.map(name => query.get(name) ?? undefined);
}

/** Links of the app's own scheme have none. */
function findHost(url: string) {
  return /^https?:/i.test(url) ? (readUrl(url)?.hostname ?? '') : '';
}

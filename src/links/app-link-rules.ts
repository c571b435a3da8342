import { CONFIG } from '@/core/api/config';
import { APP_SCHEME, isOrderQrToken, isQuoteToken, isStayToken, parseStayToken } from './link-token-rules';

const webHost = CONFIG.WEB_URL.toLowerCase().replace(/^https?:\/\//, '');
/** Hosts whose links the phone hands to the app. */
export const APP_LINK_HOSTS: readonly string[] = [webHost, `www.${webHost}`];

// "invalid-link" is no token of any kind, so these open the screens that say so.
export const INVALID_STAY_PATH = '/stay/invalid-link';
export const INVALID_QUOTE_PATH = '/quote/invalid-link';
export const INVALID_ORDER_PATH = '/order/invalid-link';

/** How long the front desk shows a stay link as a QR code: whoever photographs it can open the stay. */
export const GUEST_QR_VISIBLE_MS = 10 * 60_000;

// Each path rule gives null for a path that isn't its own. Paths come without query and fragment.

const isWithin = (path: string, screen: string) => path === screen || path.startsWith(`${screen}/`);

/** The one segment after the screen's; undefined when there are more. */
const segmentAfter = (path: string, screen: string) => new RegExp(`^${screen}/([^/?#]*)/?$`).exec(path)?.[1];

function stayPath(path: string): string | null {
  if (!isWithin(path, '/stay')) return null;
  if (path === '/stay' || path === '/stay/') return '/stay';
  const token = segmentAfter(path, '/stay');
  return isStayToken(token) ? `/stay/${token}` : INVALID_STAY_PATH;
}

function orderPath(path: string): string | null {
  if (!isWithin(path, '/order')) return null;
  const token = segmentAfter(path, '/order')?.toLowerCase();
  return isOrderQrToken(token) ? `/order/${token}` : INVALID_ORDER_PATH;
}

function quotePath(path: string): string | null {
  if (!isWithin(path, '/quote')) return null;
  if (path === '/quote' || path === '/quote/') return '/quote';
  const token = segmentAfter(path, '/quote');
  return isQuoteToken(token) ? `/quote/${token.toLowerCase()}` : INVALID_QUOTE_PATH;
}

const linkPath = (path: string) => stayPath(path) ?? quotePath(path) ?? orderPath(path);

const WEB_LINK = /^https?:\/\/([^/?#\s]+)([^?#\s]*)/i;
const SCHEME_LINK = new RegExp(`^${APP_SCHEME}:///?([^?#\\s]*)`, 'i');

/** The route for whatever the phone hands the app when it is opened by a link. */
export function appLinkPath(input: string | null | undefined): string {
  const text = input?.trim() ?? '';
  if (!text) return '/';

  const [isWebLink, host = '', webPath] = WEB_LINK.exec(text) ?? [];
  if (isWebLink) {
    const isOurs = /^https:/i.test(text) && APP_LINK_HOSTS.includes(host.toLowerCase().replace(/:443$/, ''));
    if (!isOurs || !webPath) return '/';
    // A shared quotation is a page of the website; the app gets its link pasted.
    return stayPath(webPath) ?? orderPath(webPath) ?? '/';
  }

  const schemeLink = SCHEME_LINK.exec(text);
  if (schemeLink) {
    const path = `/${schemeLink[1]}`;
    return linkPath(path) ?? path;
  }

  if (!text.startsWith('/')) return text;
  return linkPath(text.replace(/[?#].*$/s, '')) ?? text;
}

type LinkDecision = 'invalid' | 'same' | 'confirm-replace' | 'open';

/** What a stay link does when a stay may already be open on this phone. */
export function linkDecision(openToken: string | null | undefined, incomingToken: unknown): LinkDecision {
  if (!isStayToken(incomingToken)) return 'invalid';
  if (incomingToken === openToken) return 'same';
  return isStayToken(openToken) ? 'confirm-replace' : 'open';
}

/** The link when the front desk may show it as a QR code. */
export function guestLinkForQr(url: string | null | undefined): string | null {
  const link = url?.trim() ?? '';
  return /^https:\/\/[^/\s?#]+\/stay\/[\w-]+\/?$/.test(link) && parseStayToken(link) ? link : null;
}

export function opensInApp(link: string): boolean {
  const host = /^https:\/\/([^/?#]+)/i.exec(link)?.[1];
  return host !== undefined && APP_LINK_HOSTS.includes(host.toLowerCase());
}

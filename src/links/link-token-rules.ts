// Guests come from a link or a QR code without an account: the token in it names, and opens, one stay, one outlet's
// menu or one quotation.

export const APP_SCHEME = 'zizavazuraza';

/** Its letter case counts: never change it. */
export const STAY_TOKEN = /^[A-Za-z0-9_-]{30,100}$/;
export const ORDER_QR_TOKEN = /^[a-f0-9]{64}$/;
/** Travels in lower case, whatever case it came in. */
export const QUOTE_TOKEN = /^[0-9a-f]{64}$/i;

export class InvalidStayLinkError extends Error {
  constructor() {
    super('This stay link is not valid. Ask the front desk for a new one.');
  }
}

export class InvalidOrderQrError extends Error {
  constructor() {
    super('This QR code is not valid. Ask the staff for a new one.');
  }
}

export class InvalidQuoteLinkError extends Error {
  constructor() {
    super('This quotation link is not valid. Ask your travel agent for a new one.');
  }
}

const matches = (value: unknown, pattern: RegExp) => typeof value === 'string' && pattern.test(value);

export function isStayToken(value: unknown): value is string {
  return matches(value, STAY_TOKEN);
}

export function isOrderQrToken(value: unknown): value is string {
  return matches(value, ORDER_QR_TOKEN);
}

export function isQuoteToken(value: unknown): value is string {
  return matches(value, QUOTE_TOKEN);
}

const linkTo = (screen: string) =>
  new RegExp(`(?:^|\\s)(?:https://[^/\\s?#]+|${APP_SCHEME}:///?)/?${screen}/([\\w-]+)/?(?:[?#\\s]|$)`);

const STAY_LINK = linkTo('stay');
const QUOTE_LINK = linkTo('quote');

/** The token in what a guest pasted: the token alone or a whole link, of any host, also within a message. */
function tokenIn(pasted: string | null | undefined, link: RegExp, token: RegExp): string | null {
  const text = pasted?.trim() ?? '';
  const found = token.test(text) ? text : link.exec(text)?.[1];
  return found && token.test(found) ? found : null;
}

export function parseStayToken(pasted: string | null | undefined): string | null {
  return tokenIn(pasted, STAY_LINK, STAY_TOKEN);
}

export function parseQuoteToken(pasted: string | null | undefined): string | null {
  return tokenIn(pasted, QUOTE_LINK, QUOTE_TOKEN)?.toLowerCase() ?? null;
}

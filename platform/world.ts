import type { Context } from 'hono';
import type { Account } from './accounts';

/** What every resource of the local platform shares. Each resource keeps its own records. */
export interface World {
  now(): Date;
  /** A fresh UUID. */
  id(): string;
  /** Codes and links that a real platform would send by e-mail or text message. */
  send(message: { to: string; text: string; code?: string; link?: string }): void;
  /** The signed-in account of a request; answers 401 when the bearer token is missing, bad or expired. */
  signedIn(c: Context): Account;
  /** The same, or nothing for a request without a bearer token. */
  maybeSignedIn(c: Context): Account | undefined;
}

import type { Context } from 'hono';
import type { Account, Accounts } from './accounts/accounts';
import type { Codes } from './accounts/codes';
import type { Inboxes } from './accounts/inboxes';
import type { Sessions } from './accounts/sessions';

/** A message that a real platform would send by e-mail or text message. */
export interface Message {
  /** An e-mail address or a mobile number. */
  to: string;
  /** Never holds a code: the text also stands in the receiver's inbox in the app. */
  text: string;
  subject?: string;
  /** The inbox sorts by it: "booking", "cancellation", "payment", "otp" and so on. */
  about?: string;
  code?: string;
  /** A long one-time token, to be pasted into the app. */
  token?: string;
  /** Where it leads; a path is one of the app. */
  link?: string;
}

/** What all parts of the local platform share. Each folder keeps its own records, see `records`. */
export interface World {
  now(): Date;
  /** When this platform began: sample data is dated from here, however late it is made. */
  startedAt: Date;
  /** A fresh UUID. */
  id(): string;
  /** Puts the message into the outbox, and into the receiver's inbox when they have an account. */
  send(message: Message): void;
  /** The signed-in account of a request; answers 401 when the bearer token is missing, bad or expired. */
  signedIn(c: Context): Account;
  /** The same, or nothing for a request without a bearer token. */
  maybeSignedIn(c: Context): Account | undefined;
  accounts: Accounts;
  sessions: Sessions;
  codes: Codes;
  inboxes: Inboxes;
  /** All that `records` has made so far, by its door. */
  records: Map<unknown, unknown>;
  /** Called before an account is deleted. A resource refuses by throwing a Failure. */
  beforeDeletion: ((account: Account) => void)[];
}

/**
 * Makes the door to one folder's records: `const taskRecords = records((world) => ({ tasks: sampleTasks(world) }))`,
 * then `taskRecords(world).tasks`. They come into being, with their sample data, when somebody first asks for them, so
 * a new platform starts at once however much data there is.
 */
export function records<Kept>(create: (world: World) => Kept): (world: World) => Kept {
  const door = (world: World): Kept => {
    if (!world.records.has(door)) world.records.set(door, create(world));
    return world.records.get(door) as Kept;
  };
  return door;
}

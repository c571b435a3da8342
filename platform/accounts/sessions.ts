/*
 * Keeps the signed-in sessions in memory and hands out the tokens that prove them. `open` stores a
 * session with a fresh pair of tokens, `of` finds it again by the access token of a request, and
 * `refresh` swaps the pair once the short-lived access token has run out. The stored objects are
 * changed in place, so whoever holds a `Session` sees its later tokens and times. Time and ids
 * come from functions given to the constructor, which lets a caller fix the clock.
 */
import { randomBytes } from 'node:crypto';
import type { Context } from 'hono';
import { Failure } from '../http';

/**
 * Fifteen minutes, against thirty days for the refresh token below, both in milliseconds.
 */
const ACCESS_MS = 15 * 60_000;
const REFRESH_MS = 30 * 24 * 3_600_000;

interface Device {
  deviceName?: string;
  browser?: string;
  os?: string;
  deviceType?: string;
  city?: string;
  country?: string;
  ipAddress?: string;
}

export interface Session {
  id: string;
  accountId: string;
  device: Device;
  lastActiveAt: Date;
  accessToken: string;
  /**
   * Epoch milliseconds, like `refreshUntil`; at this very instant the token has already run out.
   */
  accessUntil: number;
  refreshToken: string;
  refreshUntil: number;
  /** The phones that get push notifications for as long as this session lives. */
  pushTokens: Set<string>;
}

const newToken = () => randomBytes(32).toString('hex');

/**
 * The first matching pattern wins, so the order of the list matters; without a match the result is
 * undefined.
 */
const firstMatch = (text: string, names: [RegExp, string][]) => names.find(([form]) => form.test(text))?.[1];

export function describeDevice(userAgent: string): Device {
  // Android browsers also name Linux, and iPhones say "like Mac OS X", so the narrower patterns
  // have to come before the wider ones.
  const os = firstMatch(userAgent, [
    [/Android|okhttp/, 'Android'],
    [/iPhone|iPad/, 'iOS'],
    [/Windows/, 'Windows'],
    [/Mac OS X/, 'macOS'],
    [/Linux/, 'Linux'],
  ]);
  // The Android app itself names only its HTTP library.
  if (userAgent.includes('okhttp')) return { deviceName: 'Talvor app on Android', os, deviceType: 'mobile' };
  // Edge also calls itself Chrome and Safari, and Chrome calls itself Safari, hence this order.
  // When the system is unknown and nothing points to a phone, `deviceType` stays undefined rather
  // than claiming a desktop.
  return {
    os,
    browser: firstMatch(userAgent, [
      [/Edg\//, 'Edge'],
      [/Firefox\//, 'Firefox'],
      [/Chrome\//, 'Chrome'],
      [/Safari\//, 'Safari'],
    ]),
    deviceType: /Mobile|Android|iPhone/.test(userAgent) ? 'mobile' : os && 'desktop',
  };
}

export class Sessions {
  private readonly byId = new Map<string, Session>();

  constructor(
    private readonly now: () => Date,
    private readonly newId: () => string,
  ) {}

  open(accountId: string, device: Device, lastActiveAt = this.now()): Session {
    const session: Session = {
      id: this.newId(),
      accountId,
      device,
      lastActiveAt,
      pushTokens: new Set(),
      ...this.newTokens(),
    };
    this.byId.set(session.id, session);
    return session;
  }

  /** The session of a request's bearer token; nothing when the request has no such header. */
  of(c: Context): Session | undefined {
    const header = c.req.header('authorization');
    if (!header) return undefined;
    const token = header.replace(/^Bearer /, '');
    const session = this.all().find(({ accessToken }) => accessToken === token);
    // A missing header means "not signed in" and gives undefined, but a token that is unknown or
    // out of date throws, so the client learns that it should refresh or sign in again.
    if (!session || session.accessUntil <= this.now().getTime()) {
      throw new Failure(401, 'Your session has expired. Please sign in again.');
    }
    session.lastActiveAt = this.now();
    return session;
  }

  /** Each refresh token buys one new pair. */
  refresh(accountId: string, refreshToken: string): Session {
    // The search covers the sessions of the named account alone, so a valid token sent with
    // another account's id is refused.
    const session = this.ofAccount(accountId).find((one) => one.refreshToken === refreshToken);
    if (!session || session.refreshUntil <= this.now().getTime()) {
      throw new Failure(401, 'Your session has ended. Please sign in again.');
    }
    // The same object lives on with its id, device and push tokens. Overwriting the pair is what
    // makes the old tokens useless, and the thirty days start anew.
    return Object.assign(session, this.newTokens(), { lastActiveAt: this.now() });
  }

  ofAccount(accountId: string): Session[] {
    return this.all().filter((session) => session.accountId === accountId);
  }

  /** Ends sessions of one account, all of them unless told which; answers how many. */
  end(accountId: string, which: (session: Session) => boolean = () => true): number {
    const ended = this.ofAccount(accountId).filter(which);
    for (const { id } of ended) this.byId.delete(id);
    return ended.length;
  }

  addPushToken(session: Session, token: string): void {
    // A phone belongs to one session at a time. Taking it from the others first keeps it from
    // getting messages meant for whoever used it before.
    for (const other of this.all()) other.pushTokens.delete(token);
    session.pushTokens.add(token);
  }

  pushTokens(accountId: string): string[] {
    return this.ofAccount(accountId).flatMap((session) => [...session.pushTokens]);
  }

  /**
   * Refresh tokens stay valid, so a client's next request fails with 401 and `refresh` can then
   * bring the session back.
   */
  expireAccessTokens(): void {
    for (const session of this.all()) session.accessUntil = 0;
  }

  private all(): Session[] {
    return [...this.byId.values()];
  }

  private newTokens() {
    const now = this.now().getTime();
    return {
      accessToken: newToken(),
      accessUntil: now + ACCESS_MS,
      refreshToken: newToken(),
      refreshUntil: now + REFRESH_MS,
    };
  }
}

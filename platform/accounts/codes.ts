import { randomBytes, randomInt } from 'node:crypto';
import { Failure } from '../http';

const CODE_MS = 10 * 60_000;
const TOKEN_MS = 60 * 60_000;
const MAX_TRIES = 5;
const MAX_SENDS = 5;
const SENDS_WINDOW_MS = 15 * 60_000;

type Purpose = 'login_2fa' | 'email_verification' | 'password_reset';

interface Issued {
  accountId: string;
  purpose: Purpose;
  code: string;
  codeUntil: number;
  triesLeft: number;
  token: string;
  tokenUntil: number;
}

/** One-time codes, each with a longer token that serves the same purpose. A new one replaces the last. */
export class Codes {
  private issued: Issued[] = [];
  private readonly sends = new Map<string, number[]>();

  constructor(private readonly now: () => Date) {}

  issue(accountId: string, purpose: Purpose): { code: string; token: string } {
    const now = this.now().getTime();
    const key = `${purpose} ${accountId}`;
    const sends = (this.sends.get(key) ?? []).filter((time) => time > now - SENDS_WINDOW_MS);
    if (sends.length >= MAX_SENDS) {
      throw new Failure(429, 'Too many codes were requested. Please try again in 15 minutes.');
    }
    this.sends.set(key, [...sends, now]);

    this.drop(accountId, purpose);
    const code = this.unusedCode();
    const token = randomBytes(24).toString('hex');
    this.issued.push({
      accountId,
      purpose,
      code,
      codeUntil: now + CODE_MS,
      triesLeft: MAX_TRIES,
      token,
      tokenUntil: now + TOKEN_MS,
    });
    return { code, token };
  }

  /** The account that the code was sent to. Without an account, a wrong code costs every open one a try. */
  useCode(code: string, purpose: Purpose, accountId?: string): string | undefined {
    const open = this.issued.filter(
      (one) =>
        one.purpose === purpose &&
        (!accountId || one.accountId === accountId) &&
        one.triesLeft > 0 &&
        one.codeUntil > this.now().getTime(),
    );
    const match = open.find((one) => one.code === code);
    if (match) this.drop(match.accountId, purpose);
    else for (const one of open) one.triesLeft -= 1;
    return match?.accountId;
  }

  /** The account that a token was sent to. The token stays good until its purpose is dropped. */
  ownerOf(token: string, purpose: Purpose): string | undefined {
    return this.issued.find(
      (one) => one.purpose === purpose && one.token === token && one.tokenUntil > this.now().getTime(),
    )?.accountId;
  }

  /** Whether a code was sent lately, so that another may follow. */
  isPending(accountId: string, purpose: Purpose): boolean {
    return this.issued.some(
      (one) =>
        one.accountId === accountId && one.purpose === purpose && one.tokenUntil > this.now().getTime(),
    );
  }

  drop(accountId: string, purpose?: Purpose): void {
    this.issued = this.issued.filter(
      (one) => one.accountId !== accountId || (purpose && one.purpose !== purpose),
    );
  }

  /** A code to verify an e-mail address comes back without a name, so no two may be alike. */
  private unusedCode(): string {
    let code: string;
    do code = String(randomInt(1_000_000)).padStart(6, '0');
    while (this.issued.some((one) => one.code === code));
    return code;
  }
}

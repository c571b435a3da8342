import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { createInterface } from 'node:readline';
import { after, before } from 'node:test';
import { chromium, type Browser, type BrowserContext, type Page } from 'playwright-core';
import { SAMPLE_PASSWORD, sampleAccounts } from '../platform/accounts/sample-accounts';
import type { Fault } from '../platform/faults';
import type { Message } from '../platform/world';
import { browserPath } from '../scripts/browser.mjs';

/** Where the built app looks for its platform. The browser leads it to the one that the journeys of a file share. */
const APP = 'http://talvor.localhost';

let browser: Browser;
let address: string;

async function call(method: string, path: string, body?: unknown, headers?: Record<string, string>) {
  const reply = await fetch(`${address}${path}`, {
    method,
    headers: { 'content-type': 'application/json', ...headers },
    body: body === undefined ? undefined : JSON.stringify(body),
  });
  if (!reply.ok) throw new Error(`${method} ${path}: ${reply.status} ${await reply.text()}`);
  const text = await reply.text();
  return text ? JSON.parse(text) : undefined;
}

export const platform = {
  outbox: (): Promise<Message[]> => call('GET', '/__test/outbox'),
  fault: (fault: Fault): Promise<void> => call('POST', '/__test/faults', fault),
  clearFaults: (): Promise<void> => call('DELETE', '/__test/faults'),
  expireAccessTokens: (): Promise<void> => call('POST', '/__test/expire-access-tokens'),
  setClockAhead: (minutesAhead: number): Promise<void> => call('POST', '/__test/clock', { minutesAhead }),
  /** Starts the platform afresh, with none of what was done. */
  reset: (): Promise<void> => call('POST', '/__test/reset'),
  /** What a colleague does meanwhile: `platform.act('cook', 'POST /ops/…', body)`. */
  act: async (as: keyof typeof sampleAccounts, request: string, body?: unknown) => {
    const reply = await call('POST', '/__test/act', { as, request, body });
    if (reply.status >= 400) throw new Error(`${request}: ${reply.message}`);
    return reply.data;
  },
  /** A call of the platform's API, as another client would make it. */
  api: async (method: string, path: string, body?: unknown, token?: string) =>
    (await call(method, `/api/v1${path}`, body, token ? { authorization: `Bearer ${token}` } : {})).data,
};

/** Starts a platform and a browser for the journeys of one file. */
export function startJourneys() {
  const server = spawn(process.execPath, ['--import', 'tsx', 'platform/server.ts'], {
    env: { ...process.env, PORT: '0', WEB_APP: process.env.WEB_APP ?? 'build/web' },
    stdio: ['ignore', 'pipe', 'inherit'],
  });

  before(async () => {
    for await (const line of createInterface(server.stdout)) {
      const port = line.match(/localhost:(\d+)/)?.[1];
      if (!port) continue;
      address = `http://127.0.0.1:${port}`;
      break;
    }
    server.stdout.resume();
    browser = await chromium.launch({
      executablePath: browserPath(),
      args: [`--host-resolver-rules=MAP talvor.localhost:80 ${address.slice('http://'.length)}`],
    });
  });

  after(async () => {
    await browser?.close();
    server.kill();
    await once(server, 'exit');
  });
}

interface Visit {
  /** The sample account that is signed in already. */
  as?: keyof typeof sampleAccounts;
  /** What the phone's secure storage holds besides. */
  stored?: Record<string, string>;
}

/** Opens the app on a phone of its own and gives its page. Whatever a journey leaves behind ends with it. */
export async function openApp(path = '/', { as, stored = {} }: Visit = {}): Promise<Page> {
  const phone: BrowserContext = await browser.newContext({
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    locale: 'en-IN',
    timezoneId: 'Asia/Kolkata',
    // A panel that fades out still takes the focus from the field that a journey goes on with.
    reducedMotion: 'reduce',
  });
  if (as) {
    const { email } = sampleAccounts[as];
    const session = await platform.api('POST', '/auth/login', { email, password: SAMPLE_PASSWORD });
    stored = {
      talvor_access_token: session.accessToken,
      talvor_refresh_token: session.refreshToken,
      talvor_session_id: session.sessionId,
      talvor_user_id: session.user.id,
      ...stored,
    };
  }
  const page = await phone.newPage();
  page.setDefaultTimeout(15_000);
  await page.goto(`${APP}/privacy`);
  await page.evaluate((items) => {
    for (const [key, value] of Object.entries(items)) localStorage.setItem(key, value);
  }, stored);
  await page.goto(`${APP}${path}`);
  return page;
}

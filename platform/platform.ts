/*
 * Runs the whole booking platform in memory, with sample accounts, messages and sessions, and
 * answers requests without a network. createPlatform makes a world that the routes share, fills it
 * with sample data and mounts the routes on one app. Callers reach that app in two ways: fetch
 * behaves like a browser's and can be disturbed by faults, while act signs in as somebody and goes
 * straight to the app.
 */
import { randomUUID } from 'node:crypto';
import type { Context } from 'hono';
import { cors } from 'hono/cors';
import { Hono } from 'hono/quick';
import { Accounts, keptPassword, type Account } from './accounts/accounts';
import { Codes } from './accounts/codes';
import { Inboxes } from './accounts/inboxes';
import { SAMPLE_PASSWORD, sampleAccounts } from './accounts/sample-accounts';
import { sampleNotifications } from './accounts/sample-notifications';
import { Sessions } from './accounts/sessions';
import { quotationPage } from './agent/invitation-api';
import { Faults, type Fault } from './faults';
import { Failure } from './http';
import { OPS_ROUTES, ROUTES } from './routes';
import { opsRoutes } from './staff/ops-routes';
import { uploadRoutes } from './uploads';
import type { Message, World } from './world';

interface Answer {
  status: number;
  message?: string;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- whoever asks knows what comes
  data?: any;
}

export interface Platform {
  /** Rejects like a browser's fetch when a fault loses the request or its reply. */
  fetch(request: Request): Promise<Response>;
  /** Every message sent so far, oldest first. */
  outbox: Message[];
  /**
   * Somebody else does something meanwhile: sends any request, such as "POST /bookings", as a sample account (or
   * whoever signs in with that e-mail address, login ID or mobile number), or as nobody. Faults don't touch it.
   */
  act(who: string | null, line: string, body?: object): Promise<Answer>;
  fault(fault: Fault): void;
  clearFaults(): void;
  /** Makes the next request of every signed-in client get a 401, as after 15 minutes. */
  expireAccessTokens(): void;
  world: World;
}

export function createPlatform({ now = () => new Date() }: { now?: () => Date } = {}): Platform {
  // One array shared by the world, which adds to it, and the returned platform, so callers see new
  // messages without asking again.
  const outbox: Message[] = [];
  const faults = new Faults();
  const world = createWorld(now, outbox);
  addSampleData(world);

  const app = new Hono();
  app.use(cors());
  app.onError((error, c) => {
    // Failures are refusals meant for the caller, so their message and status pass through; any
    // other error is logged and answered with a general text.
    if (error instanceof Failure) return c.json({ message: error.message }, error.status);
    console.error(error);
    return c.json({ message: 'Something went wrong on our side.' }, 500);
  });
  app.notFound((c) => c.json({ message: `Cannot ${c.req.method} ${c.req.path}` }, 404));
  app.route('/', uploadRoutes(world));
  // Each group of routes gets the same world, so what one saves the others see.
  for (const routes of ROUTES) app.route('/api/v1', routes(world));
  app.route('/api/v1', opsRoutes(world, ...OPS_ROUTES));
  // Lies outside /api/v1, so act, which adds that prefix, cannot reach it.
  app.get('/quote/:token', (c) => quotationPage(world, c));

  return {
    async fetch(request) {
      // A browser asks first whether it may call another origin; faults are for the call itself.
      const fault = request.method === 'OPTIONS' ? undefined : faults.take(request);
      // The steps run in a fixed order: delay, wait, lost request, false status, then the app. One
      // fault can therefore both slow a request down and make it fail.
      if (fault?.delay) await new Promise((resolve) => setTimeout(resolve, fault.delay));
      await fault?.wait?.();
      // The app is never asked, so nothing has changed. A TypeError is what a browser's fetch
      // rejects with.
      if (fault?.lose === 'request') throw new TypeError('Failed to fetch');
      // This answer is made without the app and its CORS handling, so it needs its own header, or
      // a browser would hide it from a page of another origin.
      if (fault?.status) {
        return Response.json(
          { message: fault.message ?? 'Something went wrong on our side.' },
          { status: fault.status, headers: { 'access-control-allow-origin': '*' } },
        );
      }
      const reply = await app.fetch(request);
      // The app has already done its work, and what it changed stays; only the answer is lost.
      if (fault?.lose === 'reply') throw new TypeError('Failed to fetch');
      return reply;
    },
    outbox,
    async act(who, line, body) {
      // Splits at spaces, so a path must not contain one.
      const [method, path] = line.split(' ');
      // Opens a real session, so the routes check this caller like any other.
      const session = who === null ? undefined : world.sessions.open(accountOf(world, who).id, {});
      // Goes to the app directly and not through fetch above, which is why faults don't touch it.
      const reply = await app.request(`/api/v1${path}`, {
        method,
        headers: session ? { authorization: `Bearer ${session.accessToken}` } : {},
        body: body instanceof FormData ? body : body && JSON.stringify(body),
      });
      // Ends just the session opened here; other sessions of the account stay signed in.
      if (session) world.sessions.end(session.accountId, ({ id }) => id === session.id);
      // Needs a JSON reply, whose members are laid beside the status.
      return { status: reply.status, ...(await reply.json()) };
    },
    fault: (fault) => faults.add(fault),
    clearFaults: () => faults.clear(),
    expireAccessTokens: () => world.sessions.expireAccessTokens(),
    world,
  };
}

function accountOf({ accounts }: World, who: string): Account {
  // Looks through the entries, not by index, so that a word such as "constructor" doesn't match an
  // inherited member.
  const sample = Object.entries(sampleAccounts).find(([key]) => key === who)?.[1];
  // The sample gives only the id; the account comes from this world, where it may have changed
  // since.
  const account = sample ? accounts.get(sample.id) : accounts.withIdentifier(who);
  if (!account) throw new Error(`The platform knows nobody called "${who}".`);
  return account;
}

function createWorld(now: () => Date, outbox: Message[]): World {
  const accounts = new Accounts();
  const sessions = new Sessions(now, randomUUID);
  const inboxes = new Inboxes();

  // Gives undefined when there is no session, for routes that also serve strangers; signedIn turns
  // that into a 401.
  function maybeSignedIn(c: Context) {
    const session = sessions.of(c);
    return session && accounts.get(session.accountId);
  }

  return {
    now,
    startedAt: now(),
    id: randomUUID,
    accounts,
    sessions,
    inboxes,
    codes: new Codes(now),
    records: new Map(),
    beforeDeletion: [],
    maybeSignedIn,
    signedIn(c) {
      const account = maybeSignedIn(c);
      if (!account) throw new Failure(401, 'Please sign in.');
      return account;
    },
    send(message) {
      // Recorded before the account is looked up, so messages to people without an account are in
      // the outbox too, though in no inbox.
      outbox.push(message);
      const account = accounts.withIdentifier(message.to);
      if (!account) return;
      inboxes.add(account.id, {
        id: randomUUID(),
        subject: message.subject ?? '',
        body: message.text,
        type: message.to.includes('@') ? 'email' : 'sms',
        referenceType: message.about ?? 'system',
        metadata: { read: false },
        createdAt: now().toISOString(),
      });
    },
  };
}

/**
 * Worked out once when the module loads and then used for each platform made.
 */
const samplePassword = keptPassword(SAMPLE_PASSWORD);

function addSampleData({ accounts, sessions, inboxes, now, id }: World): void {
  // Counts back from the world's own clock, so sample times fit a fixed clock as well.
  const before = (minutes: number) => new Date(now().getTime() - minutes * 60_000);

  // Cloned, so that changes to accounts in one platform don't leak into the samples or the next
  // platform.
  accounts.addAll(structuredClone(Object.values(sampleAccounts)), samplePassword);

  const guest = sampleAccounts.guest.id;
  for (const { minutesAgo, subject, text, about, sms, read } of sampleNotifications) {
    inboxes.add(guest, {
      id: id(),
      subject,
      body: text,
      type: sms ? 'sms' : 'email',
      referenceType: about,
      metadata: { read: read ?? false },
      createdAt: before(minutesAgo).toISOString(),
    });
  }
  const place = { city: 'Bengaluru', country: 'India' };
  // Two older sign-ins of the guest, three hours and nine days back, give the account sessions on
  // different devices from the start.
  sessions.open(
    guest,
    { deviceName: 'Pixel 8', os: 'Android', deviceType: 'mobile', ...place, ipAddress: '203.0.113.24' },
    before(3 * 60),
  );
  sessions.open(
    guest,
    { browser: 'Chrome', os: 'Windows', deviceType: 'desktop', ...place, ipAddress: '203.0.113.88' },
    before(9 * 24 * 60),
  );
}

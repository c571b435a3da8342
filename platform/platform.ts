import { randomUUID } from 'node:crypto';
import { Hono, type Context } from 'hono';
import { cors } from 'hono/cors';
import { Accounts } from './accounts/accounts';
import { bookingRoutes } from './bookings/booking-api';
import { Codes } from './accounts/codes';
import { Faults, type Fault } from './faults';
import { Failure } from './http';
import { Inboxes, notificationRoutes } from './accounts/notifications';
import { ownAccountRoutes } from './accounts/own-account';
import { SAMPLE_PASSWORD, sampleAccounts, sampleNotifications } from './accounts/sample-accounts';
import { Sessions } from './accounts/sessions';
import { signInRoutes } from './accounts/sign-in';
import type { Message, World } from './world';

export interface Platform {
  /** Rejects like a browser's fetch when a fault loses the request or its reply. */
  fetch(request: Request): Promise<Response>;
  /** Every message sent so far, oldest first. */
  outbox: Message[];
  fault(fault: Fault): void;
  clearFaults(): void;
  /** Makes the next request of every signed-in client get a 401, as after 15 minutes. */
  expireAccessTokens(): void;
  world: World;
}

export function createPlatform({ now = () => new Date() }: { now?: () => Date } = {}): Platform {
  const outbox: Message[] = [];
  const faults = new Faults();
  const world = createWorld(now, outbox);
  addSampleData(world);

  const app = new Hono();
  app.use(cors());
  app.onError((error, c) => {
    if (error instanceof Failure) return c.json({ message: error.message }, error.status);
    console.error(error);
    return c.json({ message: 'Something went wrong on our side.' }, 500);
  });
  app.notFound((c) => c.json({ message: `Cannot ${c.req.method} ${c.req.path}` }, 404));
  app.route('/api/v1', signInRoutes(world));
  app.route('/api/v1', ownAccountRoutes(world));
  app.route('/api/v1', notificationRoutes(world));
  app.route('/api/v1', bookingRoutes(world));

  return {
    async fetch(request) {
      // A browser asks first whether it may call another origin; faults are for the call itself.
      const fault = request.method === 'OPTIONS' ? undefined : faults.take(request);
      if (fault?.delay) await new Promise((resolve) => setTimeout(resolve, fault.delay));
      if (fault?.lose === 'request') throw new TypeError('Failed to fetch');
      if (fault?.status) {
        return Response.json(
          { message: fault.message ?? 'Something went wrong on our side.' },
          { status: fault.status, headers: { 'access-control-allow-origin': '*' } },
        );
      }
      const reply = await app.fetch(request);
      if (fault?.lose === 'reply') throw new TypeError('Failed to fetch');
      return reply;
    },
    outbox,
    fault: (fault) => faults.add(fault),
    clearFaults: () => faults.clear(),
    expireAccessTokens: () => world.sessions.expireAccessTokens(),
    world,
  };
}

function createWorld(now: () => Date, outbox: Message[]): World {
  const accounts = new Accounts();
  const sessions = new Sessions(now, randomUUID);
  const inboxes = new Inboxes();

  function maybeSignedIn(c: Context) {
    const session = sessions.of(c);
    return session && accounts.get(session.accountId);
  }

  return {
    now,
    id: randomUUID,
    accounts,
    sessions,
    inboxes,
    codes: new Codes(now),
    beforeDeletion: [],
    maybeSignedIn,
    signedIn(c) {
      const account = maybeSignedIn(c);
      if (!account) throw new Failure(401, 'Please sign in.');
      return account;
    },
    send(message) {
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

function addSampleData({ accounts, sessions, inboxes, now, id }: World): void {
  const before = (minutes: number) => new Date(now().getTime() - minutes * 60_000);

  for (const account of Object.values(sampleAccounts))
    accounts.add(structuredClone(account), SAMPLE_PASSWORD);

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

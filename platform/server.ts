/*
 * Serves the platform's API over HTTP on the local machine, together with control routes for
 * browser tests and, if there is one, the web app. API and upload requests go to the current
 * `platform`, and new outbox messages are then printed to the console. `platform`, `minutesAhead`,
 * `printed` and `address` are shared by the handlers, and a reset replaces the platform while the
 * server keeps running. The catch-all routes for the web app are registered last, because Hono
 * tries routes in the order of registration.
 */
import { existsSync } from 'node:fs';
import { serve } from '@hono/node-server';
import type { HttpBindings } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import { Hono } from 'hono';
import { SAMPLE_PASSWORD, sampleAccounts } from './accounts/sample-accounts';
import type { Fault } from './faults';
import { createPlatform } from './platform';
import { sendSampleLinks } from './sample-links';

/** The built web app, served too when it is there. */
const webApp = process.env.WEB_APP ?? './dist';
const port = Number(process.env.PORT ?? 4010);
/** Where the app runs when it isn't served from here: links lead there. */
const appAddress = process.env.APP_ADDRESS;

/** How far the platform's clock is ahead of this machine's. */
let minutesAhead = 0;
/**
 * Read afresh at each call, so a new `minutesAhead` also moves the clock of a platform that is
 * already running. With 90 the platform is an hour and a half ahead.
 */
const now = () => new Date(Date.now() + minutesAhead * 60_000);

let platform = createPlatform({ now });
/**
 * How many messages of the outbox have been printed. It must be set again whenever `platform` is
 * replaced, as the new outbox starts over.
 */
let printed = 0;
let address = appAddress ?? '';

/** Whoever tries the app by hand has no mailbox: the codes stand on the console. */
function printNewMessages() {
  for (const { to, subject, code, token, link } of platform.outbox.slice(printed)) {
    console.log(`\nTo ${to}: ${subject ?? 'Message'}`);
    if (code) console.log(`  code:  ${code}`);
    if (token) console.log(`  token: ${token}`);
    if (link) console.log(`  link:  ${link.startsWith('/') ? address + link : link}`);
  }
  printed = platform.outbox.length;
}

const page = (title: string, text: string) =>
  `<!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${title} · Talvor</title>
<body style="font:16px/1.6 system-ui;max-width:40rem;margin:3rem auto;padding:0 1rem"><h1>${title}</h1><p>${text}</p>`;

const app = new Hono<{ Bindings: HttpBindings }>();

app.on('ALL', ['/api/*', '/uploads/*'], async (c) => {
  try {
    return await platform.fetch(c.req.raw);
  } catch {
    // Cut off in the middle: a browser sends a request again by itself when nothing at all came back.
    const { outgoing } = c.env;
    // Two bytes are announced and one is sent before the connection is destroyed, so the browser
    // sees an answer that breaks off.
    outgoing.writeHead(200, { 'content-length': 2, 'access-control-allow-origin': '*' });
    outgoing.write('{', () => outgoing.destroy());
    return RESPONSE_ALREADY_SENT;
  } finally {
    // Runs after a broken answer too, since the platform may have sent a message before it failed.
    printNewMessages();
  }
});

// For journeys in a browser. The server listens on this machine alone.
app.get('/__test/outbox', (c) => c.json(platform.outbox));
app.post('/__test/faults', async (c) => {
  platform.fault(await c.req.json<Fault>());
  return c.body(null, 204);
});
app.delete('/__test/faults', (c) => {
  platform.clearFaults();
  return c.body(null, 204);
});
app.post('/__test/expire-access-tokens', (c) => {
  platform.expireAccessTokens();
  return c.body(null, 204);
});
app.post('/__test/clock', async (c) => {
  ({ minutesAhead } = await c.req.json<{ minutesAhead: number }>());
  return c.body(null, 204);
});
app.post('/__test/act', async (c) => {
  const { as = null, request, body } = await c.req.json<{ as?: string; request: string; body?: object }>();
  const answer = await platform.act(as, request, body);
  printNewMessages();
  return c.json(answer);
});
app.post('/__test/reset', (c) => {
  // The clock goes back first, so that the new platform is created at the machine's own time.
  minutesAhead = 0;
  platform = createPlatform({ now });
  sendSampleLinks(platform.world, address);
  // Counts the sample links as printed, so a reset doesn't repeat them on the console.
  printed = platform.outbox.length;
  return c.body(null, 204);
});

app.get('/privacy', (c) =>
  c.html(page('Privacy policy', 'We use your details to arrange your stays, and for nothing else.')),
);
app.get('/terms', (c) =>
  c.html(page('Terms of service', 'The terms of each stay are shown before you book it.')),
);

if (appAddress) {
  app.get('*', (c) => {
    const { pathname, search } = new URL(c.req.url);
    return c.redirect(`${appAddress}${pathname}${search}`);
  });
} else if (existsSync(webApp)) {
  // Existing files are served first; other paths get `index.html`, so that the web app can route
  // them itself.
  app.use(serveStatic({ root: webApp }));
  app.get('*', serveStatic({ root: webApp, path: 'index.html' }));
}

serve({ fetch: app.fetch, hostname: '127.0.0.1', port }, (server) => {
  const ownAddress = `http://localhost:${server.port}`;
  // Has to come before the sample links are sent, as they contain the address. A configured
  // `APP_ADDRESS` is kept.
  address ||= ownAddress;
  console.log(`Talvor's local platform: ${ownAddress}`);
  console.log(`Sample accounts, all with the password ${SAMPLE_PASSWORD}:`);
  for (const [key, { role, email, phoneNumber }] of Object.entries(sampleAccounts)) {
    console.log(`  ${key.padEnd(23)} ${role.padEnd(13)} ${email}  ${phoneNumber}`);
  }
  sendSampleLinks(platform.world, address);
  printNewMessages();
});

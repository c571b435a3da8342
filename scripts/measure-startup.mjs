// What opening the app costs, beside an empty app of the same toolchain: for the home of each kind of user, what it
// loads and the time until it shows, taken in turns in one run.
// `npm run startup` builds both first; `npm run startup -- --built` measures what the last run has built.
import { execFileSync } from 'node:child_process';
import { createServer } from 'node:http';
import { cpSync, mkdirSync, readFileSync, rmSync, statSync, symlinkSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { browserPath } from './browser.mjs';
import { program, root, setup } from './setup.mjs';

setup();
const { getRequestListener } = await import('@hono/node-server');
const { chromium } = await import('playwright-core');
const { tsImport } = await import('tsx/esm/api');
const { createPlatform } = await tsImport('../platform/platform.ts', import.meta.url);
const { SAMPLE_PASSWORD, sampleAccounts } = await tsImport(
  '../platform/accounts/sample-accounts.ts',
  import.meta.url,
);

const RUNS = 15;
const ADDRESS = 'http://platform.localhost';
const build = path.join(root, 'build/startup');

const HOMES = [
  { name: 'empty app', app: 'empty', text: 'Hello' },
  { name: 'guest', app: 'talvor', text: 'Find Your Sanctuary' },
  { name: 'hotelier', app: 'talvor', text: 'Hotelier Portal', as: 'hotelier' },
  { name: 'agent', app: 'talvor', text: 'Agent Workspace', as: 'agent' },
  { name: 'staff', app: 'talvor', text: 'Business date', as: 'staff' },
  { name: 'administrator', app: 'talvor', text: 'Super Admin', as: 'admin' },
];

function exportWeb(project, name) {
  console.log(`Building: ${name}`);
  execFileSync(
    ...program('expo/bin/cli', 'export', '-p', 'web', '--clear', '--output-dir', path.join(build, name)),
    {
      cwd: project,
      stdio: 'inherit',
      env: {
        ...process.env,
        CI: '1',
        EXPO_OFFLINE: '1',
        EXPO_NO_TELEMETRY: '1',
        EXPO_PUBLIC_PLATFORM_URL: ADDRESS,
        TMPDIR: build,
      },
    },
  );
}

if (!process.argv.includes('--built')) {
  const emptyApp = path.join(build, 'source-of-empty');
  rmSync(build, { recursive: true, force: true });
  mkdirSync(path.join(emptyApp, 'src/app'), { recursive: true });
  for (const file of ['app.json', 'assets', 'babel.config.js', 'package.json', 'plugins']) {
    cpSync(path.join(root, file), path.join(emptyApp, file), { recursive: true });
  }
  symlinkSync(path.join(root, 'node_modules'), path.join(emptyApp, 'node_modules'), 'junction');
  writeFileSync(path.join(emptyApp, 'index.js'), `import 'expo-router/entry';\n`);
  writeFileSync(
    path.join(emptyApp, 'src/app/index.js'),
    `import { Text } from 'react-native';\nexport default () => <Text>Hello</Text>;\n`,
  );
  exportWeb(emptyApp, 'empty');
  exportWeb(root, 'talvor');
}

const platform = createPlatform();
let folder;
let loaded;

function answer(request) {
  const { pathname } = new URL(request.url);
  if (pathname.startsWith('/api/') || pathname.startsWith('/uploads/')) return platform.fetch(request);
  const file = path.join(folder, path.normalize(decodeURIComponent(pathname)));
  const isFound = statSync(file, { throwIfNoEntry: false })?.isFile();
  const content = readFileSync(isFound ? file : path.join(folder, 'index.html'));
  if (file.endsWith('.js')) loaded.push({ file: path.basename(file), size: content.length });
  const types = { '.js': 'text/javascript', '.png': 'image/png', '.ico': 'image/png' };
  const type = (isFound && types[path.extname(file)]) || 'text/html';
  return new Response(content, { headers: { 'content-type': type } });
}

const server = createServer(getRequestListener(answer));
await new Promise((resolve) => server.listen(0, '127.0.0.1', resolve));
/** What the app keeps of a session. */
async function sessionOf(account) {
  if (!account) return {};
  const reply = await platform.fetch(
    new Request(`${ADDRESS}/api/v1/auth/login`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ email: sampleAccounts[account].email, password: SAMPLE_PASSWORD }),
    }),
  );
  const { data } = await reply.json();
  return {
    talvor_access_token: data.accessToken,
    talvor_refresh_token: data.refreshToken,
    talvor_session_id: data.sessionId,
    talvor_user_id: data.user.id,
  };
}

async function open({ app, text, as }) {
  folder = path.join(build, app);
  loaded = [];
  // A browser of its own each time: nothing is kept from the last.
  const browser = await chromium.launch({
    executablePath: browserPath(),
    args: [`--host-resolver-rules=MAP platform.localhost:80 127.0.0.1:${server.address().port}`],
  });
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
  const page = await context.newPage();
  await page.addInitScript(
    ({ wanted, session }) => {
      for (const [key, value] of Object.entries(session)) localStorage.setItem(key, value);
      const look = () => {
        if (document.body?.textContent.includes(wanted)) window.shownAfter = performance.now();
        else requestAnimationFrame(look);
      };
      requestAnimationFrame(look);
    },
    { wanted: text, session: await sessionOf(as) },
  );
  await page.goto(`${ADDRESS}/`, { waitUntil: 'commit' });
  const time = await (await page.waitForFunction(() => window.shownAfter)).jsonValue();
  const scripts = loaded;
  await browser.close();
  return { time, scripts };
}

const times = HOMES.map(() => []);
const scripts = [];
for (let run = 0; run < RUNS; run += 1) {
  for (const [index, home] of HOMES.entries()) {
    const opened = await open(home);
    times[index].push(opened.time);
    scripts[index] = opened.scripts;
  }
}
server.close();
server.closeAllConnections();

const median = (list) => [...list].sort((a, b) => a - b)[Math.floor(list.length / 2)];
const sizeOf = (list) => list.reduce((sum, { size }) => sum + size, 0);
for (const [index, { name }] of HOMES.entries()) {
  console.log(`\n${name}`);
  for (const { file, size } of scripts[index]) console.log(`  ${Math.round(size / 1024)} KB  ${file}`);
}
console.log(`\nMedians of ${RUNS} runs; "times" compares with the empty app.`);
console.table(
  Object.fromEntries(
    HOMES.map(({ name }, index) => [
      name,
      {
        'until shown (ms)': Math.round(median(times[index])),
        'times the time': Number((median(times[index]) / median(times[0])).toFixed(2)),
        'scripts (KB)': Math.round(sizeOf(scripts[index]) / 1024),
        'times the size': Number((sizeOf(scripts[index]) / sizeOf(scripts[0])).toFixed(2)),
      },
    ]),
  ),
);

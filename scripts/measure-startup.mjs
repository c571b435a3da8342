// What opening the app costs, beside an empty app of the same toolchain: what it loads, and the time until its
// first screen shows, taken in turns in one run.
import { execFileSync } from 'node:child_process';
import { createServer } from 'node:http';
import { cpSync, mkdirSync, readFileSync, rmSync, statSync, symlinkSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { root, setup } from './setup.mjs';

setup();
const { chromium } = await import('playwright-core');

const RUNS = 15;
const build = path.join(root, 'build/startup');
const emptyApp = path.join(build, 'empty');
rmSync(build, { recursive: true, force: true });
mkdirSync(path.join(emptyApp, 'src/app'), { recursive: true });
for (const file of ['app.json', 'assets', 'babel.config.js', 'package.json']) {
  cpSync(path.join(root, file), path.join(emptyApp, file), { recursive: true });
}
symlinkSync(path.join(root, 'node_modules'), path.join(emptyApp, 'node_modules'));
writeFileSync(
  path.join(emptyApp, 'src/app/index.js'),
  `import { Text } from 'react-native';\nexport default () => <Text>Hello</Text>;\n`,
);

function exportWeb(project, name) {
  console.log(`Building: ${name}`);
  const output = path.join(build, name.replace(' ', '-'));
  execFileSync(
    path.join(root, 'node_modules/.bin/expo'),
    ['export', '-p', 'web', '--clear', '--output-dir', output],
    {
      cwd: project,
      env: {
        ...process.env,
        CI: '1',
        EXPO_OFFLINE: '1',
        EXPO_NO_TELEMETRY: '1',
        EXPO_PUBLIC_PLATFORM_URL: 'http://platform.localhost',
        TMPDIR: build,
      },
    },
  );
  return output;
}

const apps = [
  { name: 'empty app', folder: exportWeb(emptyApp, 'empty app'), text: 'Hello' },
  { name: 'Talvor', folder: exportWeb(root, 'Talvor'), text: 'Find Your Sanctuary' },
];

const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium' });

async function open({ folder, text }) {
  const loaded = [];
  const server = createServer((request, response) => {
    const file = path.join(folder, path.normalize(decodeURIComponent(request.url.split('?')[0])));
    const found = file !== path.join(folder, '/') && statSync(file, { throwIfNoEntry: false })?.isFile();
    const content = readFileSync(found ? file : path.join(folder, 'index.html'));
    if (file.endsWith('.js')) loaded.push({ file: path.basename(file), size: content.length });
    const types = { '.js': 'text/javascript', '.png': 'image/png', '.ico': 'image/png' };
    response.setHeader('Content-Type', (found && types[path.extname(file)]) || 'text/html');
    response.end(content);
  });
  await new Promise((resolve) => server.listen(0, '127.0.0.1', resolve));
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
  const page = await context.newPage();
  await page.addInitScript((wanted) => {
    const look = () => {
      if (document.body?.textContent.includes(wanted)) window.shownAfter = performance.now();
      else requestAnimationFrame(look);
    };
    requestAnimationFrame(look);
  }, text);
  await page.goto(`http://127.0.0.1:${server.address().port}/`, { waitUntil: 'commit' });
  const time = await (await page.waitForFunction(() => window.shownAfter)).jsonValue();
  await context.close();
  server.closeAllConnections();
  server.close();
  return { time, loaded };
}

const times = apps.map(() => []);
for (let run = 0; run < RUNS; run += 1) {
  for (const [index, app] of apps.entries()) {
    const { time, loaded } = await open(app);
    times[index].push(time);
    app.loaded = loaded;
  }
}
await browser.close();

const median = (list) => [...list].sort((a, b) => a - b)[Math.floor(list.length / 2)];
const sizes = apps.map(({ loaded }) => loaded.reduce((sum, { size }) => sum + size, 0));
for (const [index, { name, loaded }] of apps.entries()) {
  console.log(
    `\n${name}: ${Math.round(median(times[index]))} ms, ${Math.round(sizes[index] / 1024)} KB of scripts`,
  );
  for (const { file, size } of loaded) console.log(`  ${Math.round(size / 1024)} KB  ${file}`);
}
console.log(
  `\nTalvor takes ${(median(times[1]) / median(times[0])).toFixed(2)} times the empty app's time ` +
    `and ${(sizes[1] / sizes[0]).toFixed(2)} times its scripts (medians of ${RUNS} runs).`,
);

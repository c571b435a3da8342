// The browser of the journeys, without a window, which takes a third of the work.
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { program } from './setup.mjs';

const OF_DEBIAN = '/usr/bin/chromium-headless-shell';

/** Where it is; nothing for Playwright's own. */
export const browserPath = () => process.env.CHROMIUM_PATH ?? (existsSync(OF_DEBIAN) ? OF_DEBIAN : undefined);

/** As root on Debian from its packages, which bring what the browser needs; elsewhere Playwright downloads its own. */
export function installBrowser() {
  const canAddPackages = process.getuid?.() === 0 && existsSync('/usr/bin/apt-get');
  if (!browserPath() && canAddPackages) installOfDebian();
  if (browserPath()) return;
  const withWhatItNeeds = canAddPackages ? ['--with-deps'] : [];
  const { status } = spawnSync(
    ...program('playwright-core/cli.js', 'install', 'chromium-headless-shell', ...withWhatItNeeds),
    { stdio: 'inherit' },
  );
  if (status === 0) return;
  console.error('The journeys need Chromium: name one in CHROMIUM_PATH. The other steps run without:');
  console.error('npm test -- types lint format tests android');
  process.exit(1);
}

function installOfDebian() {
  console.log('Installing Chromium…');
  for (const args of [
    ['update'],
    ['install', '-y', 'chromium-headless-shell', 'fonts-noto-core', 'fonts-noto-color-emoji'],
  ]) {
    spawnSync('apt-get', ['-qq', ...args], {
      stdio: 'ignore',
      env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    });
  }
}

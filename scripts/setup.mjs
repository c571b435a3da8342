// What every command needs first: the packages of the lock file, installed once and again when it changes.
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { createHash } from 'node:crypto';
import path from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = path.resolve(path.dirname(fileURLToPath(import.meta.url)), '..');

export function setup() {
  if (parseInt(process.versions.node, 10) < 20) {
    console.error(`Required: Node.js 20.19.4 or later. This is ${process.versions.node}.`);
    process.exit(1);
  }
  const mark = path.join(root, 'node_modules', '.installed-lock');
  const lock = createHash('sha256')
    .update(readFileSync(path.join(root, 'package-lock.json')))
    .digest('hex');
  if (existsSync(mark) && readFileSync(mark, 'utf8') === lock) return;
  console.log('Installing packages…');
  const { status } = spawnSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    cwd: root,
    stdio: 'inherit',
    shell: process.platform === 'win32',
  });
  if (status !== 0) process.exit(status ?? 1);
  writeFileSync(mark, lock);
}

/** A package's program with its arguments, run by Node.js itself: Windows can't start what stands in node_modules/.bin. */
export const program = (file, ...args) => [
  process.execPath,
  [path.join(root, 'node_modules', file), ...args],
];

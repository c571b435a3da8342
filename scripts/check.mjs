// Every check of the project. A failed step prints all it said.
// `npm test -- lint types` runs the named steps alone.
import { spawn } from 'node:child_process';
import { readdirSync, rmSync } from 'node:fs';
import path from 'node:path';
import { installBrowser } from './browser.mjs';
import { program, root, setup } from './setup.mjs';

setup();

const env = {
  ...process.env,
  CI: '1',
  EXPO_OFFLINE: '1',
  EXPO_NO_TELEMETRY: '1',
  // The journeys' browser leads this name to the platform that each journey starts.
  EXPO_PUBLIC_PLATFORM_URL: 'http://talvor.localhost',
};

const journeys = readdirSync(path.join(root, 'e2e'))
  .filter((file) => file.endsWith('.test.ts'))
  .map((file) => `e2e/${file}`);

const node = (...args) => [process.execPath, args];
const jest = (...args) => program('jest/bin/jest.js', ...args);
const runJourneys = (...files) => node('--import', 'tsx', '--test', '--test-reporter=spec', ...files);

const STEPS = {
  types: [program('typescript/bin/tsc', '--noEmit')],
  lint: [
    program('oxlint/bin/oxlint', '-A', 'all', '--import-plugin', '-D', 'import/no-cycle'),
    program('eslint/bin/eslint.js', '.', '--max-warnings', '0'),
  ],
  format: [program('prettier/bin/prettier.cjs', '--check', '.')],
  tests: [jest()],
  android: [
    program(
      ...['expo/bin/cli', 'export', '-p', 'android', '--output-dir', 'build/android'],
      ...['--no-bytecode', '--no-minify'],
    ),
    node('--import', 'tsx', 'e2e/phone/run.ts', 'build/android'),
    node('scripts/check-android.mjs'),
  ],
  journeys: [
    program('expo/bin/cli', 'export', '-p', 'web', '--output-dir', 'build/web'),
    runJourneys('--test-concurrency=3', ...journeys),
  ],
};

/**
 * What runs the failed tests of a step once more, when all else has ended: on a busy machine a screen can come later than
 * a test waits.
 */
const AGAIN = {
  tests(output) {
    const failed = output.match(/(?<=^FAIL .*)\S+\.test\.tsx?/gm);
    return failed && jest('--runTestsByPath', ...new Set(failed));
  },
  journeys(output) {
    const failed = output.split('failing tests:')[1]?.match(/e2e[\\/][\w-]+\.test\.ts/g);
    return failed && runJourneys('--test-concurrency=1', ...new Set(failed));
  },
};

function run([command, args]) {
  return new Promise((resolve) => {
    const child = spawn(command, args, { cwd: root, env, stdio: ['ignore', 'pipe', 'pipe'] });
    let output = '';
    child.stdout.on('data', (text) => (output += text));
    child.stderr.on('data', (text) => (output += text));
    child.on('close', (code) => resolve({ passed: code === 0, output }));
  });
}

async function runStep(name) {
  const start = Date.now();
  let output = '';
  let passed = true;
  for (const command of STEPS[name]) {
    const result = await run(command);
    output += result.output;
    passed = result.passed;
    if (!passed) break;
  }
  const summary =
    output.match(/^(Tests: .*|ℹ (pass|fail) .*|Android project: .*|\d+ passed, .*)$/gm)?.join(', ') ?? '';
  console.log(`${passed ? '✓' : '✗'} ${name} (${Math.round((Date.now() - start) / 1000)} s) ${summary}`);
  if (!passed) console.log(output);
  return { name, passed, output };
}

async function runFailedAgain({ name, passed, output }) {
  const command = passed ? undefined : AGAIN[name]?.(output);
  if (!command) return passed;
  const again = await run(command);
  console.log(`${again.passed ? '✓' : '✗'} ${name}, the failed ones again`);
  if (!again.passed) console.log(again.output);
  return again.passed;
}

const asked = process.argv.slice(2);
const names = asked.length > 0 ? asked : Object.keys(STEPS);
const unknown = names.filter((name) => !(name in STEPS));
if (unknown.length > 0) {
  console.error(`Unknown: ${unknown.join(', ')}. Steps: ${Object.keys(STEPS).join(', ')}`);
  process.exit(1);
}
if (names.includes('journeys')) installBrowser();
for (const name of names)
  rmSync(path.join(root, 'build', name === 'journeys' ? 'web' : name), { recursive: true, force: true });

// The tests take every core, so they wait for the short steps. The journeys mostly wait for a browser, beside both.
const isShort = (name) => name !== 'tests' && name !== 'journeys';
const shortSteps = names.filter(isShort).map(runStep);
const longSteps = names
  .filter((name) => !isShort(name))
  .map(async (name) => {
    if (name === 'tests') await Promise.all(shortSteps);
    return runStep(name);
  });

const results = [];
for (const result of await Promise.all([...shortSteps, ...longSteps])) {
  results.push(await runFailedAgain(result));
}
const failed = results.filter((passed) => !passed).length;
console.log(`${results.length - failed} passed, ${failed} failed`);
process.exit(failed > 0 ? 1 : 0);

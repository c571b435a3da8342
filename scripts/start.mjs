// Starts the local platform and the app in a browser. Ctrl+C ends both.
import { spawn } from 'node:child_process';
import { program, root, setup } from './setup.mjs';

setup();

const platform = `http://127.0.0.1:${process.env.PLATFORM_PORT ?? 4010}`;
const appPort = process.env.APP_PORT ?? '8081';
const children = [
  spawn(...program('tsx/dist/cli.mjs', 'platform/server.ts'), {
    cwd: root,
    stdio: 'inherit',
    env: { ...process.env, PORT: new URL(platform).port, APP_ADDRESS: `http://localhost:${appPort}` },
  }),
  spawn(...program('expo/bin/cli', 'start', '--web', '--port', appPort), {
    cwd: root,
    stdio: 'inherit',
    env: { EXPO_NO_TELEMETRY: '1', ...process.env, EXPO_PUBLIC_PLATFORM_URL: platform },
  }),
];

const stop = (code) => {
  for (const child of children) child.kill();
  process.exit(code);
};
for (const child of children) child.on('exit', (code) => stop(code ?? 0));
process.on('SIGINT', () => stop(0));
process.on('SIGTERM', () => stop(0));

// Turns the exported bundle into what the phone's engine runs, then makes the Android project as a build would and checks
// what it declares: the package, the links that open the app, and the permissions that the app uses and no others.
import { execFileSync } from 'node:child_process';
import { cpSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import path from 'node:path';
import { program, root } from './setup.mjs';

const USED = ['ACCESS_NETWORK_STATE', 'INTERNET', 'POST_NOTIFICATIONS', 'VIBRATE'];

const systems = { linux: 'linux64-bin/hermesc', darwin: 'osx-bin/hermesc', win32: 'win64-bin/hermesc.exe' };
const compiler = path.join(root, 'node_modules/hermes-compiler/hermesc', systems[process.platform]);
const bundles = path.join(root, 'build/android/_expo/static/js/android');
for (const file of readdirSync(bundles).filter((name) => name.endsWith('.js'))) {
  const bytecode = path.join(root, 'build/android/app.hbc');
  execFileSync(compiler, ['-emit-binary', '-O', '-w', '-out', bytecode, path.join(bundles, file)]);
}

// Inside the project, where what is made finds its packages.
const folder = path.join(root, 'build/android/project');
rmSync(folder, { recursive: true, force: true });
for (const file of ['app.json', 'app.config.js', 'package.json', 'assets', 'plugins']) {
  cpSync(path.join(root, file), path.join(folder, file), { recursive: true });
}
execFileSync(...program('expo/bin/cli', 'prebuild', '-p', 'android', '--no-install'), {
  cwd: folder,
  env: {
    ...process.env,
    CI: '1',
    EXPO_OFFLINE: '1',
    EXPO_NO_TELEMETRY: '1',
    EXPO_PUBLIC_PLATFORM_URL: 'https://talvor.example',
  },
});

const manifest = readFileSync(path.join(folder, 'android/app/src/main/AndroidManifest.xml'), 'utf8');
const gradle = readFileSync(path.join(folder, 'android/app/build.gradle'), 'utf8');
const { android, scheme } = JSON.parse(readFileSync(path.join(root, 'app.json'), 'utf8')).expo;

const permissionTags = (xml) => xml.match(/<uses-permission[^>]*>/g) ?? [];
const nameOf = (tag) => tag.match(/android:name="(?:android\.permission\.)?([^"]+)"/)?.[1];
const removed = permissionTags(manifest)
  .filter((tag) => tag.includes('tools:node="remove"'))
  .map(nameOf);
const direct = Object.keys(JSON.parse(readFileSync(path.join(root, 'package.json'), 'utf8')).dependencies);
const libraries = direct
  .map((name) => path.join(root, 'node_modules', name, 'android/src/main/AndroidManifest.xml'))
  .flatMap((file) => {
    try {
      return [readFileSync(file, 'utf8')];
    } catch {
      return [];
    }
  });
const permissions = [...new Set([manifest, ...libraries].flatMap(permissionTags).map(nameOf))]
  .filter((name) => !removed.includes(name))
  .sort();

const verified =
  manifest.match(/<intent-filter android:autoVerify="true"[\s\S]*?<\/intent-filter>/)?.[0] ?? '';
const linked = (part) => [
  ...new Set([...verified.matchAll(new RegExp(`android:${part}="([^"]+)"`, 'g'))].map(([, value]) => value)),
];
const webLinks = [...linked('host'), ...linked('path'), ...linked('pathPrefix')].join(' ');

const classes = path.join(folder, 'android/app/src/main/java', ...android.package.split('.'));
const classText = (name) => readFileSync(path.join(classes, `${name}.kt`), 'utf8');

const problems = [];
if (!classText('MainApplication').includes('prepareRequests()') || !classText('Requests'))
  problems.push('a broken connection sends a request twice');
if (!/setIntent[\s\S]*putParcelable[\s\S]*removeExtra[\s\S]*getParcelable/.test(classText('MainActivity')))
  problems.push('an old link or notification opens again');
if (!/configChanges="[^"]*\bfontScale\b/.test(manifest))
  problems.push('another text size starts the app anew');
if (!/configChanges="[^"]*\bnavigation\b/.test(manifest))
  problems.push('a keyboard that connects starts the app anew');
if (!gradle.includes(`applicationId '${android.package}'`)) problems.push('the package is not the one set');
if (!manifest.includes(`android:scheme="${scheme}"`)) problems.push('the link scheme is missing');
if (webLinks !== 'talvor.example www.talvor.example /stay /order /stay/ /order/') {
  problems.push(`the web links are ${webLinks}`);
}
if (permissions.join() !== USED.join()) problems.push(`permissions are ${permissions.join(', ')}`);
if (problems.length > 0) throw new Error(`Android project: ${problems.join('; ')}`);
console.log(`Android project: ${android.package}, ${scheme}://, ${permissions.join(', ')}`);

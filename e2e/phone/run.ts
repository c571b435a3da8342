// Runs the app's Android bundle with the phone's native side played by a script, and opens every address as a user who
// works there: with whole replies, with replies that leave out what a platform may leave out, and with `null` in its place.
// A crash, an error on the console, a text outside <Text>, and "null" or "undefined" on a screen fail.
import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import vm from 'node:vm';
import { SAMPLE_PASSWORD, sampleAccounts } from '../../platform/accounts/sample-accounts';
import { createPlatform } from '../../platform/platform';
import { addresses } from './addresses';
import { withGaps } from './gaps';
import { startPhone } from './phone';

const USERS = [
  { who: 'guest', opens: /^\/(\(guest\)|\(auth\)|account|stay|order|quote)/ },
  { who: 'hotelier', opens: /^\/\(hotelier\)/ },
  { who: 'agent', opens: /^\/\(agent\)/ },
  { who: 'admin', opens: /^\/\(admin\)/ },
  { who: 'manager', opens: /^\/\(ops\)/, property: 'Rathore Haveli' },
] as const;

const REPLIES = { whole: undefined, 'with gaps': 'absent', 'with null': null } as const;

const scripts = path.resolve(process.argv[2] ?? 'build/android', '_expo/static/js/android');
const [file = ''] = readdirSync(scripts).filter((name) => name.endsWith('.js'));
const script = new vm.Script(readFileSync(path.join(scripts, file), 'utf8'), { filename: 'app.js' });
const only = process.argv[3] ?? '';

let passed = 0;
let failed = 0;

async function phoneOf({ who, ...user }: (typeof USERS)[number], gap: 'absent' | null | undefined) {
  const platform = createPlatform();
  const body = { email: sampleAccounts[who].email, password: SAMPLE_PASSWORD };
  const { data } = await platform.act(null, 'POST /auth/login', body);
  let isOpen = false;
  const phone = await startPhone({
    script,
    async fetch(request) {
      const reply = await platform.fetch(request);
      if (!isOpen || gap === undefined || !reply.ok) return reply;
      return Response.json(withGaps(await reply.json(), gap), { status: reply.status });
    },
    stored: {
      talvor_access_token: data.accessToken,
      talvor_refresh_token: data.refreshToken,
      talvor_user_id: data.user.id,
    },
  });
  if ('property' in user) await phone.press(user.property);
  isOpen = true;
  return { ...phone, world: platform.world };
}

async function visit(user: (typeof USERS)[number], replies: keyof typeof REPLIES) {
  let phone = await phoneOf(user, REPLIES[replies]);
  for (const address of addresses(phone.world)) {
    if (!user.opens.test(address) || !address.includes(only)) continue;
    await phone.open(address);
    const failures = phone.takeFailures();
    const words = phone.text().match(/.{0,60}\b(null|undefined|NaN)\b.{0,30}|Something went wrong.{0,90}/);
    if (words) failures.push(words[0]);
    const isMissing =
      /(not found|is not valid|No property chosen).{0,60}$|(Invalid \w+ link|Could not load|Can’t receive).{0,60}/.exec(
        phone.text(),
      );
    if (isMissing && replies === 'whole') failures.push(`Shows no record: ${isMissing[0]}`);
    if (failures.length === 0) {
      passed += 1;
      await phone.back();
    } else {
      failed += 1;
      console.log(`✗ ${user.who}, replies ${replies}: ${address}\n  ${failures[0]?.slice(0, 900)}`);
      phone = await phoneOf(user, REPLIES[replies]);
    }
  }
}

async function main() {
  for (const replies of Object.keys(REPLIES) as (keyof typeof REPLIES)[]) {
    for (const user of USERS) await visit(user, replies);
  }
  console.log(`${passed} passed, ${failed} failed`);
  process.exit(failed > 0 ? 1 : 0);
}
void main();

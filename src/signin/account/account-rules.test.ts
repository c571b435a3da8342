/*
 * Checks the rules for profiles, sessions and notifications, mostly with tables of input and
 * expected output. One user and the form made from it serve as the base, and each profile case
 * spreads its own changes over that form, so no case alters what another one sees. The ages in the
 * time table are counted back from a fixed moment, which keeps them independent of the clock.
 */
import { UserRole, UserStatus } from '@/core/domain/enums';
import { userOf, userSessionOf } from '@/core/testing/records';
import {
  isRead,
  notificationCategory,
  plainText,
  profileForm,
  profileIssue,
  profilePatch,
  sessionPlace,
  sessionTitle,
  sortSessions,
  timeAgo,
} from './account-rules';

/**
 * The stored last name ends in a space, so the form holds one too; comparing without trimming both
 * sides would report Iyer as a change.
 */
const user = userOf({
  id: 'u1',
  firstName: 'Ananya',
  lastName: 'Iyer ',
  phone: '+91 98765 43210',
  role: UserRole.GUEST,
  status: UserStatus.ACTIVE,
});
const form = profileForm(user);

// The second case breaks two rules at once and expects only the last name to be reported, which
// pins the order of the checks. An empty phone number passes because the number is optional, while
// 123456 fails with six characters where seven are the least.
test.each([
  [{ firstName: ' A ' }, 'firstName', 'First name must be at least 2 characters.'],
  [{ lastName: 'I', phoneNumber: 'x' }, 'lastName', 'Last name must be at least 2 characters.'],
  [{ lastName: 'y'.repeat(101) }, 'lastName', 'Names must be at most 100 characters.'],
  [{ companyName: 'c'.repeat(256) }, 'companyName', 'Company name must be at most 255 characters.'],
  [{ phoneNumber: '123456' }, 'phoneNumber', 'Enter a valid phone number, e.g. +91 98765 43210.'],
  [{ phoneNumber: '' }, undefined, null],
  [{}, undefined, null],
])('a profile with %j: %s, %s', (changed, field, message) => {
  expect(profileIssue({ ...form, ...changed })).toEqual(message ? { field, message } : null);
});

test('only what was really changed is saved, an emptied field too', () => {
  expect(profilePatch(user, { ...form, firstName: ' Ananya', lastName: 'Iyer' })).toEqual({});
  expect(profilePatch(user, { ...form, lastName: ' Rao ', phoneNumber: ' ' })).toEqual({
    lastName: 'Rao',
    phoneNumber: '',
  });
});

test.each([
  [{ deviceName: 'Pixel 8', browser: 'Chrome' }, 'Pixel 8'],
  [{ deviceName: '', browser: 'Chrome', os: 'Windows' }, 'Chrome on Windows'],
  [{ browser: 'Chrome', os: 'UnKnown' }, 'Chrome'],
  [{ browser: 'unknown', os: '', deviceType: 'tablet' }, 'Tablet device'],
  [{}, 'Unknown device'],
])('the session %j is called %s', (session, title) => {
  expect(sessionTitle(userSessionOf(session))).toBe(title);
});

test.each([
  [{ city: 'Pune', country: 'India', ipAddress: '203.0.113.7' }, 'Pune, India · 203.0.113.7'],
  [{ country: 'India', ipAddress: '203.0.113.7' }, 'India · 203.0.113.7'],
  [{ ipAddress: '203.0.113.7' }, '203.0.113.7'],
  [{}, ''],
])('the session %j is in "%s"', (session, place) => {
  expect(sessionPlace(userSessionOf(session))).toBe(place);
});

test('the device in hand comes first, then the latest used, unknown times last', () => {
  const sessions = [
    { id: 'never' },
    { id: 'old', lastActiveAt: '2026-01-01T00:00:00Z' },
    { id: 'new', lastActiveAt: '2026-02-01T00:00:00Z' },
  ].map(userSessionOf);
  const order = (currentId: string | null) => sortSessions(sessions, currentId).map(({ id }) => id);
  expect(order('old')).toEqual(['old', 'new', 'never']);
  expect(order(null)).toEqual(['new', 'old', 'never']);
});

const minute = 60_000;
test.each([
  [-5 * minute, 'just now'],
  [59_000, 'just now'],
  [59 * minute, '59 min ago'],
  [60 * minute, '1 h ago'],
  [24 * 60 * minute - 1, '23 h ago'],
  [47 * 60 * minute, '1 day ago'],
  [7 * 24 * 60 * minute - 1, '6 days ago'],
  [7 * 24 * 60 * minute, '2026-03-01'],
])('%d ms ago reads "%s"', (age, text) => {
  // Exactly seven days before this moment is 1 March, 00:30 UTC, so that case reads as a date,
  // whereas one millisecond less still counts as 6 days.
  const now = Date.parse('2026-03-08T00:30:00Z');
  expect(timeAgo(new Date(now - age).toISOString(), now)).toBe(text);
});

test('an unknown time reads as nothing', () => {
  expect([timeAgo(undefined), timeAgo('soon')]).toEqual(['', '']);
});

test.each([
  [undefined, ''],
  [
    '<style type="a">p {\n}</style><P>Hello  <b>Asha</b></P>\n\n<div>Bye<BR/>now</div>',
    'Hello Asha\nBye\nnow',
  ],
  [
    '<script>a<b</script>&lt;b&gt; &quot;R&amp;D&quot;&nbsp;&#39;x&#39; &amp;lt; &copy;',
    `<b> "R&D" 'x' < &copy;`,
  ],
  ['x'.repeat(10), 'x'.repeat(10)],
  ['x'.repeat(11), `${'x'.repeat(9)}…`],
  ['12345678  0123', '12345678…'],
  ['12345678😀123', '12345678…'],
])('the message %j reads %j', (body, text) => {
  // Bodies with an opening angle bracket get a limit of 100, so those cases test only the
  // conversion. The others get 10: ten characters fit, eleven are cut to nine plus the ellipsis.
  expect(plainText(body, 10 + (body?.includes('<') ? 90 : 0))).toBe(text);
});

test('a message is read only when it says so, and what is unknown is from the system', () => {
  // Plain objects inherit a property named constructor, so that case would fail if the lookup did
  // not stick to the table's own keys.
  const about = (referenceType?: string) => notificationCategory({ referenceType }).label;
  expect([about('password_reset'), about('constructor'), about()]).toEqual(['Security', 'System', 'System']);
  expect(isRead({ metadata: { read: true } })).toBe(true);
  expect(isRead({ metadata: {} })).toBe(false);
});

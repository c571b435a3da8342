/*
 * Pins down how typed mobile numbers are normalised and which forms are refused with which
 * message. The sign-up and sign-in tests share one valid form and change a field at a time, so
 * that a refusal can be traced to that change.
 */
import { guestSignInIssue, guestSignUpIssue, normalizeMobile } from './guest-account-rules';

// The last three rows give null: a ten-digit number starting with 5, a country code starting with
// 0, and no text.
test.each([
  ['98765 43210', '+919876543210'],
  ['0-98765-43210', '+919876543210'],
  ['+91 98765 43210', '+919876543210'],
  ['91 (98765) 43210', '+919876543210'],
  ['+44 20 7946 0958', '+442079460958'],
  ['58765 43210', null],
  ['+0 1234 5678', null],
  [undefined, null],
])('%p is the number %p', (text, number) => {
  expect(normalizeMobile(text)).toBe(number);
});

const form = {
  firstName: ' Ananya ',
  lastName: 'Iyer',
  mobile: '98765 43210',
  password: 'Masala&1',
  confirm: 'Masala&1',
};

test('a new account needs a name, a number and a safe password', () => {
  expect(guestSignUpIssue(form)).toEqual({
    ok: true,
    value: { firstName: 'Ananya', lastName: 'Iyer', phoneNumber: '+919876543210', password: 'Masala&1' },
  });
  const issue = (change: Partial<typeof form>) => guestSignUpIssue({ ...form, ...change });
  expect(issue({ firstName: ' ', lastName: '' })).toMatchObject({ error: 'Enter your first name.' });
  expect(issue({ lastName: 'x'.repeat(101) })).toMatchObject({ error: 'Enter your last name.' });
  expect(issue({ mobile: '12345' })).toMatchObject({ error: expect.stringMatching(/^Enter a valid mobile/) });
  // In turn: 7 characters, no capital, a trailing space, and 4 + 69 = 73 characters, one over the
  // limit.
  for (const password of ['Masala1', 'masala&1', 'Masala&1 ', `Aa1&${'x'.repeat(69)}`]) {
    expect(issue({ password, confirm: password })).toMatchObject({
      error: expect.stringMatching(/^Use 8\+/),
    });
  }
  expect(issue({ confirm: 'Masala&2' })).toMatchObject({ error: 'The passwords do not match.' });
});

test('signing in leaves judging the password to the server', () => {
  // Eight lower-case letters fail at sign-up but pass here, where only the length counts.
  expect(guestSignInIssue({ ...form, password: 'oldstyle' })).toMatchObject({ ok: true });
  for (const password of ['short', 'x'.repeat(73)]) {
    expect(guestSignInIssue({ ...form, password })).toMatchObject({
      error: 'Enter your password (at least 8 characters).',
    });
  }
});

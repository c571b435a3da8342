/*
 * Pins both the messages and their order.
 */
import { passwordIssue } from './password-issue';

const CHARACTERS = 'Use upper and lower case letters, a number and one of @$!%*?& (no other symbols).';

// Some rows break several rules at once: "Secret1#x" also differs from its repetition, and the
// fifth row both repeats the current password and is mistyped, yet only the earlier message is
// given.
test.each([
  ['', 'Secret1!', 'Secret1!', 'Enter your current (temporary) password.'],
  ['Old1!old', 'Sec1!', 'Sec1!', 'The new password must be at least 8 characters long.'],
  ['Old1!old', 'Secret1#x', 'other', CHARACTERS],
  ['Old1!old', 'secret1!', 'secret1!', CHARACTERS],
  ['Secret1!', 'Secret1!', 'other', 'The new password must be different from the current one.'],
  ['Old1!old', 'Secret1!', 'Secret1?', 'The new passwords do not match.'],
  ['Old1!old', 'Secret1!', 'Secret1!', null],
])('%p to %p and %p: %p', (current, next, again, issue) => {
  expect(passwordIssue(current, next, again)).toBe(issue);
});

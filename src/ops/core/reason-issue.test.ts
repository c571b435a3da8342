/*
 * Checks both limits at their edges, and that blanks around the text don't count.
 */
import { reasonIssue } from './reason-issue';

test.each([
  [' ab ', 'Give a reason of at least 3 characters.'],
  [' abc ', null],
  ['x'.repeat(500), null],
  ['x'.repeat(501), 'Keep the reason under 500 characters.'],
])('a reason of %p', (text, issue) => {
  expect(reasonIssue(text)).toBe(issue);
});

/*
 * Checks that relative paths gain the platform's host, that addresses with a scheme are only
 * trimmed, and that blank or null gives undefined.
 */
import { resolveImageUrl } from './image-url';

test.each([
  ['/uploads/a.jpg', 'http://platform.test/uploads/a.jpg'],
  [' uploads/a.jpg ', 'http://platform.test/uploads/a.jpg'],
  [' HTTPS://cdn.test/a.jpg ', 'HTTPS://cdn.test/a.jpg'],
  ['content://media/1', 'content://media/1'],
  ['file:///a.jpg', 'file:///a.jpg'],
  ['  ', undefined],
  [null, undefined],
])('the stored picture %j loads from %j', (stored, address) => {
  expect(resolveImageUrl(stored)).toBe(address);
});

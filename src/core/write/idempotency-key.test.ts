import { newKey } from './idempotency-key';

test('a key names its write, never repeats and holds only safe characters', () => {
  expect(newKey('pos')).toMatch(/^pos-[0-9a-z]+-[0-9a-f-]{36}$/);
  expect(newKey('pos')).not.toBe(newKey('pos'));
  expect(newKey('p o/s!', () => 'a.b')).toMatch(/^pos-[0-9a-z]+-ab$/);
  expect(newKey('x'.repeat(200))).toHaveLength(100);
});

import {
  aadhaarLast4,
  LOGIN_ID,
  normalizeAadhaar,
  normalizeLoginId,
  staffDocumentUpload,
  staffPasswordIssue,
  tempPasswordIssue,
} from './identity-rules';

test.each([
  ['2341 2341 2346', '234123412346'],
  ['2345 6789 0124', '234567890124'],
  ['2345-6789-0124', '234567890124'],
  ['234567890123', null],
  ['243567890124', null],
  ['123456789010', null],
  ['23456789012', null],
  ['', null],
])('the Aadhaar number %p', (typed, number) => {
  expect(normalizeAadhaar(typed)).toBe(number);
});

test('a number’s last digits', () => {
  expect(['234567890124', '', null].map(aadhaarLast4)).toEqual(['0124', null, null]);
});

test.each([
  ['short1', 'Use 10 to 72 characters.', 'The password must be 10 to 72 characters long.'],
  ['a1'.repeat(37), 'Use 10 to 72 characters.', 'The password must be 10 to 72 characters long.'],
  ['letters only', 'Use letters and digits.', 'The password needs letters and digits.'],
  ['letters and 1', null, null],
  ['', 'Use 10 to 72 characters.', null],
])('the password %p', (password, temporary, initial) => {
  expect([tempPasswordIssue(password), staffPasswordIssue(password)]).toEqual([temporary, initial]);
});

test('login IDs', () => {
  expect(['ravi', 'r.v_1-2', 'abc', '.ravi', 'a'.repeat(41)].map((id) => LOGIN_ID.test(id))).toEqual([
    true,
    true,
    false,
    false,
    false,
  ]);
  expect(normalizeLoginId(' Ravi.K ')).toBe('ravi.k');
});

test('identity photos', () => {
  expect(staffDocumentUpload({ uri: 'file:///x', mimeType: 'image/png' })).toEqual({
    ok: true,
    value: { uri: 'file:///x', name: 'staff.png', type: 'image/png' },
  });
  expect(staffDocumentUpload({ uri: 'file:///x', mimeType: 'image/gif' })).toEqual({
    ok: false,
    error: 'Use a JPEG, PNG or WebP photo.',
  });
});

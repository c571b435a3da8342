import {
  auditActor,
  auditDetailLines,
  auditMoment,
  auditPages,
  auditRawDetails,
  normalizeAuditPage,
} from './audit-log-rules';

test('a reply is read as far as it makes sense', () => {
  const entry = { id: 'e1', action: 'rooms.created' };
  const reply = {
    data: [entry, null, { id: 7, action: 'x' }, { id: 'e2' }],
    total: '51',
    page: 'x',
    limit: 0,
  };
  expect(normalizeAuditPage(reply)).toEqual({ data: [entry], total: 51, page: 1, limit: 50 });
  expect(normalizeAuditPage(undefined)).toEqual({ data: [], total: 0, page: 1, limit: 50 });
});

test.each([
  [0, 50, 1],
  [50, 50, 1],
  [51, 50, 2],
  [51, 0, 2],
])('%d entries, %d a page, make %d pages', (total, limit, pages) => {
  expect(auditPages({ total, limit })).toBe(pages);
});

test.each<[string, unknown, string[]]>([
  ['organization.property_unlinked', {}, ['Hotel unlinked from this organization: a hotel']],
  [
    'organization.property_moved_out',
    {
      reason: ' Sold ',
      removedStaffNames: ['Ravi', 3],
      staffRestoredNames: ['Asha', 'Meera'],
      to: { name: 'Lake Group' },
      hotelName: 'Haveli',
    },
    [
      'Hotel moved to another organization: Haveli',
      'Now in: Lake Group',
      'Access restored: Asha, Meera',
      'Access removed: Ravi',
      'Reason: Sold',
    ],
  ],
  ['constructor', { reason: ' ', staffRestoredNames: 'Asha' }, []],
  ['organization.property_unlinked', null, []],
])('the details of %s in words', (action, details, lines) => {
  expect(auditDetailLines(action, details)).toEqual(lines);
});

test('raw details are cut to a card’s length', () => {
  expect(auditRawDetails({ reason: ' ' })).toBe('{"reason":" "}');
  expect(auditRawDetails('x'.repeat(1000))).toBe(`"${'x'.repeat(299)}`);
  expect(auditRawDetails(null)).toBe('');
});

test('who did it, and when by the phone’s own calendar', () => {
  expect(auditActor({ actorType: 'user', actorId: '6f1d2c3b-4a59' })).toBe('user 6f1d2c3b');
  expect(auditActor({ actorType: 'system' })).toBe('system');
  // The tests run in New York, where the old year lasts five hours longer than in UTC.
  expect(auditMoment('2026-01-01T03:10:00Z')).toBe('31 Dec 2025 · 22:10');
});

import type { GuestProfile } from '../../core/records/guest';
import { guestForm, guestIssue, guestPatch, guestSearchTerm, type GuestProfileForm } from './guest-rules';

const profile: GuestProfile = {
  id: '1',
  firstName: 'Oliver',
  lastName: 'Grant',
  phone: '+91 98765 43210',
  company: 'Meridian Textiles',
  isVip: true,
  isBlacklisted: false,
  marketingConsent: false,
  requiresFormC: true,
  totalStays: 1,
  totalSpend: 0,
};
const form = guestForm(profile);

test.each<[Partial<GuestProfileForm>, string | null]>([
  [{}, null],
  [{ nationality: 'in', gstin: ' 27abcde1234f1z5 ', email: 'o@g.example' }, null],
  [{ firstName: ' ' }, 'First name is required.'],
  [{ lastName: 'x'.repeat(101) }, 'Names must be at most 100 characters.'],
  [{ email: 'oliver@grant' }, 'Enter a valid email address.'],
  [{ email: `${'x'.repeat(250)}@g.com` }, 'Enter a valid email address.'],
  [{ phone: '123456' }, 'Enter a valid phone number.'],
  [{ nationality: 'IND' }, 'Nationality is a 2-letter country code, e.g. IN or GB.'],
  [{ company: 'x'.repeat(256) }, 'Company must be at most 255 characters.'],
  [{ gstin: '27ABCDE1234F1Z' }, 'Enter a valid 15-character GSTIN.'],
  [{ notes: ' '.repeat(2001) }, 'Preferences and notes must be at most 2000 characters each.'],
])('a profile with %j', (change, issue) => {
  expect(guestIssue({ ...form, ...change })).toBe(issue);
});

test('what is sent is the whole profile, tidied, with null for what was cleared', () => {
  expect(guestPatch({ ...form, company: ' ', nationality: 'gb', notes: ' Late riser ' })).toEqual({
    firstName: 'Oliver',
    lastName: 'Grant',
    email: null,
    phone: '+91 98765 43210',
    nationality: 'GB',
    company: null,
    gstin: null,
    preferences: null,
    notes: 'Late riser',
    isVip: true,
    isBlacklisted: false,
    marketingConsent: false,
  });
});

test('a text too short to search for finds everybody', () => {
  expect([' a ', ' an ', 'x'.repeat(150)].map(guestSearchTerm)).toEqual(['', 'an', 'x'.repeat(100)]);
});

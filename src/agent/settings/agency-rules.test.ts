import { userOf } from '@/core/testing/records';
import { agencyForm, agencyIssue, agencyPatch, STANDARD_POLICIES, type AgencyForm } from './agency-rules';

const user = userOf({
  id: 'u1',
  firstName: 'Farah',
  lastName: 'Shaikh',
  role: 'travel_agent',
  status: 'active',
  email: 'farah@agency.example',
  phoneNumber: '+91 98200 73303',
  companyName: 'Sahyadri Travels',
  metadata: { defaultGstPercent: 5, paymentPolicy: 'Cash only.', gstin: null },
});
const form = agencyForm(user);

test('what the agency has not stored has its stand-in, which is never saved by itself', () => {
  expect(form).toMatchObject({
    contactNumber: '+91 98200 73303',
    contactEmail: 'farah@agency.example',
    gstin: '',
    defaultGstPercent: '5',
    paymentPolicy: 'Cash only.',
    amendmentPolicy: STANDARD_POLICIES.amendmentPolicy,
  });
  expect(agencyPatch(form, { ...form, companyName: ' Sahyadri Travels ' })).toEqual({});
  expect(agencyPatch(form, { ...form, ...STANDARD_POLICIES })).toEqual({
    metadata: { paymentPolicy: STANDARD_POLICIES.paymentPolicy },
  });
});

test('the agency’s number is also the account’s', () => {
  expect(agencyPatch(form, { ...form, contactNumber: '', gstin: '27aakcs4821m1z6' })).toEqual({
    phoneNumber: '',
    metadata: { contactNumber: '', gstin: '27AAKCS4821M1Z6' },
  });
});

test.each<[Partial<AgencyForm>, RegExp | null]>([
  [{}, null],
  [{ contactNumber: '', contactEmail: '', website: '', gstin: '' }, null],
  [{ companyName: ' S ' }, /^Enter your agency name/],
  [{ contactNumber: '123456' }, /contact number/],
  [{ contactEmail: 'farah@agency' }, /contact email/],
  [{ website: 'agency.example' }, /^Website must start/],
  [{ website: 'HTTPS://agency.example' }, null],
  [{ gstin: '27aakcs4821m1z6' }, null],
  [{ gstin: '27AAKCS4821M1A6' }, /GSTIN/],
  [{ defaultGstPercent: '28' }, null],
  [{ defaultGstPercent: '28.5' }, /^Default GST/],
  [{ defaultGstPercent: '.' }, /^Default GST/],
  [{ defaultGstPercent: ' ' }, /^Default GST/],
  [{ address: 'a'.repeat(2001) }, /2000 characters/],
])('the agency form with %j', (change, issue) => {
  const found = agencyIssue({ ...form, ...change })?.error ?? null;
  if (issue) expect(found).toMatch(issue);
  else expect(found).toBeNull();
});

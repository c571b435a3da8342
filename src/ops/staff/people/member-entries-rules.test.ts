import type { StaffMember } from '../../core/records/staff';
import { tidyOverrides } from '../access-rules';
import { addedMember, editedForm, memberEntries } from './member-entries-rules';

const KAVITA: StaffMember = {
  memberId: 'm1',
  userId: 'u1',
  firstName: 'Kavita',
  lastName: 'Joshi',
  email: null,
  phoneNumber: '+919876543210',
  loginId: '9876543210',
  staffCode: 'RH-001',
  role: 'front_desk',
  jobTitle: null,
  status: 'active',
  propertyIds: [],
  grants: ['reports.view'],
  revokes: ['folio.post'],
  aadhaarOnFile: false,
  aadhaarMasked: null,
  hasPhoto: false,
  hasAadhaarImage: false,
};

test('a change to one permission leaves the others as they are by now', () => {
  expect(memberEntries(KAVITA)).toMatchObject({
    'reports.view': 'add',
    'folio.post': 'remove',
    'fnb.pos': 'default',
  });
  const meanwhile: StaffMember = { ...KAVITA, grants: [], revokes: ['folio.post', 'guests.pii'] };
  expect(editedForm(meanwhile, { 'fnb.pos': 'remove', jobTitle: 'Clerk' })).toMatchObject({
    jobTitle: 'Clerk',
    grants: [],
    revokes: ['folio.post', 'guests.pii', 'fnb.pos'],
  });
});

test('trying out a role gives no permission back', () => {
  const asHousekeeper = editedForm(KAVITA, { role: 'housekeeping' });
  expect(tidyOverrides('housekeeping', asHousekeeper.grants, asHousekeeper.revokes).revokes).toEqual([]);
  const backAgain = editedForm(KAVITA, { role: 'front_desk' });
  expect(tidyOverrides('front_desk', backAgain.grants, backAgain.revokes).revokes).toEqual(['folio.post']);
});

test('only somebody new with the same number and names counts as added', () => {
  const typed = { firstName: ' Kavita', lastName: 'Joshi ', phoneNumber: '+91 98765-43210' };
  expect(addedMember([], [KAVITA], typed)).toBe(KAVITA);
  expect(addedMember([KAVITA], [KAVITA], typed)).toBeUndefined();
  expect(addedMember([], [KAVITA], { ...typed, firstName: 'Anita' })).toBeUndefined();
});

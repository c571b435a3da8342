import { captured } from '@/core/testing/captured-requests';
import { ID, OTHER } from '@/core/testing/ops-requests';
import {
  assignPayload,
  blockedPropertyCount,
  confirmMessage,
  createPayload,
  eligibleProperties,
  formForOrganization,
  historyNote,
  isDemoOwner,
  newOnboardForm,
  onboardError,
  onboardSuccessMessage,
  toggleProperty,
  withoutVanished,
  withOwner,
  type OnboardForm,
} from './onboarding-rules';
import type {
  CandidateProperty,
  OnboardingCandidates,
  OpenWork,
  Organization,
  OrganizationStatus,
} from './organization';
import { renameError, statusToggle } from './organization-changes';
import { organizationsService } from './organizations-service';
import {
  emptyMoveForm,
  moveError,
  movePayload,
  moveTargets,
  openWorkLines,
  unlinkError,
  unlinkPayload,
} from './property-move-rules';
import {
  canChooseOwnership,
  canSubmitTransfer,
  emptyTransferForm,
  ownerLine,
  transferPayload,
  transferTargets,
  transferWarning,
} from './transfer-rules';

const hotelier = (id: string, isDemoReviewAccount = false) => ({
  id,
  name: `Name ${id}`,
  email: `${id}@mail.example`,
  isDemoReviewAccount,
  unlinkedPropertyCount: 1,
});
const hoteliers = [hotelier('vikram'), hotelier('leela'), hotelier('demo', true)];

const property = (id: string, change: Partial<CandidateProperty> = {}): CandidateProperty => ({
  id,
  name: id,
  city: '',
  status: 'active',
  eligibleOwnership: 'hotelier',
  owner: { id: 'vikram', name: 'Vikram' },
  ...change,
});
const candidates: OnboardingCandidates = {
  properties: [
    property('haveli'),
    property('palace'),
    property('linked', { organizationId: 'o1' }),
    property('hers', { owner: { id: 'leela', name: 'Leela' } }),
    property('orphan', { owner: null, eligibleOwnership: '' }),
    property('house', { owner: { id: 'admin', name: 'Admin' }, eligibleOwnership: 'platform' }),
  ],
  hoteliers,
  maxPropertiesPerRequest: 2,
};

const organization: Organization = {
  id: 'o1',
  name: 'Rao Hotels',
  status: 'active',
  owner: { id: 'vikram', name: 'Vikram Rao', email: 'v@mail.example' },
  properties: [
    { id: 'p1', name: 'The Haveli', city: '' },
    { id: 'p2', name: 'The Palace', city: '' },
  ],
  staffCount: 3,
};
const platformRun: Organization = { ...organization, id: 'o2', owner: null, properties: [] };

describe('onboarding', () => {
  const form: OnboardForm = {
    name: ' Rao Hotels ',
    ownership: 'hotelier',
    ownerUserId: 'vikram',
    note: ' ',
    propertyIds: ['palace', 'haveli'],
  };

  test('an organization is offered the hotels of its owner that are in none', () => {
    const offered = (...owner: ['hotelier' | 'platform', string]) =>
      eligibleProperties(candidates, ...owner).map(({ id }) => id);
    expect(offered('hotelier', 'vikram')).toEqual(['haveli', 'palace']);
    expect(offered('hotelier', '')).toEqual([]);
    expect(offered('platform', '')).toEqual(['house']);
    expect(blockedPropertyCount(candidates)).toBe(1);
  });

  test('another owner empties the choice of hotels', () => {
    expect(withOwner(form, 'platform', 'leela')).toEqual({
      ...form,
      ownership: 'platform',
      ownerUserId: '',
      propertyIds: [],
    });
    expect(formForOrganization(organization)).toEqual({ ...newOnboardForm(), ownerUserId: 'vikram' });
    expect(formForOrganization(platformRun)).toEqual({ ...newOnboardForm(), ownership: 'platform' });
    expect(toggleProperty(toggleProperty(['a'], 'b'), 'a')).toEqual(['b']);
  });

  test.each<[Partial<OnboardForm>, string | null, string | null]>([
    [{}, null, null],
    [{ name: ' R ' }, 'Organization name must be 2 to 255 characters.', null],
    [
      { ownerUserId: 'gone' },
      'Choose the hotelier who owns this organization.',
      'A selected property can no longer be linked. Refresh and choose again.',
    ],
    [{ propertyIds: [] }, 'Select at least one property.', 'Select at least one property.'],
    [{ propertyIds: ['a', 'b', 'c'] }, 'At most 2 properties at a time.', 'At most 2 properties at a time.'],
    [{ propertyIds: ['palace', 'palace'] }, 'A property is selected twice.', 'A property is selected twice.'],
    [
      { note: ' '.repeat(501) },
      'The note can have at most 500 characters.',
      'The note can have at most 500 characters.',
    ],
  ])('with %j a new organization says %p, an old one %p', (change, creating, adding) => {
    expect(onboardError({ ...form, ...change }, candidates, false)).toBe(creating);
    expect(onboardError({ ...form, ...change }, candidates, true)).toBe(adding);
  });

  test('a hotel linked meanwhile is refused, and can be dropped from the choice', () => {
    const late = { ...form, propertyIds: ['haveli', 'linked'] };
    expect(onboardError(late, candidates, true)).toMatch(/can no longer be linked/);
    expect(withoutVanished(late, candidates).propertyIds).toEqual(['haveli']);
  });

  test('what is sent', () => {
    const { propertyIds } = form;
    const hotelierOwned = { name: 'Rao Hotels', ownership: 'hotelier', ownerUserId: 'vikram', propertyIds };
    expect(createPayload(form)).toEqual(hotelierOwned);
    expect(createPayload({ ...form, ownership: 'platform', note: ' Signed ' })).toEqual({
      name: 'Rao Hotels',
      ownership: 'platform',
      propertyIds,
      note: 'Signed',
    });
    expect(assignPayload(form)).toEqual({ propertyIds });
  });

  test('what the administrator reads', () => {
    expect(confirmMessage(form)).toBe('Create “Rao Hotels” and link 2 properties?');
    expect(confirmMessage({ ...form, propertyIds: ['a'] }, 'Rao')).toBe('Link 1 property to Rao?');
    expect(isDemoOwner(candidates, 'demo')).toBe(true);
    expect(isDemoOwner(candidates, 'vikram')).toBe(false);
    const old = property('old', { history: { organizationId: 'o1', organizationName: 'Rao' } });
    expect(historyNote(old, 'o1')).toBe('Restores its earlier history');
    expect(historyNote(old)).toBe('History from Rao moves here');
    expect(historyNote(property('new'))).toBeNull();
    expect(onboardSuccessMessage(false, undefined)).toBe('Organization onboarded');
    expect(onboardSuccessMessage(true, 1)).toBe('Properties added · 1 staff member got access back');
    expect(onboardSuccessMessage(false, '3')).toMatch(/3 staff members got access back$/);
  });
});

describe('changing the owner', () => {
  const form = {
    ...emptyTransferForm(),
    ownerUserId: 'leela',
    reason: ' Sold ',
    confirmName: ' Rao Hotels ',
  };
  const targets = transferTargets(hoteliers, organization);

  test('neither the owner nor the demo account can become the new owner', () => {
    expect(targets.map(({ id }) => id)).toEqual(['leela']);
    expect(transferTargets(hoteliers, platformRun)).toHaveLength(2);
    expect(canChooseOwnership(organization, 'platform')).toBe(true);
    expect(canChooseOwnership(platformRun, 'platform')).toBe(false);
  });

  test.each([
    [{}, true],
    [{ ownership: 'platform', ownerUserId: '' } as const, true],
    [{ ownerUserId: 'vikram' }, false],
    [{ reason: ' ab ' }, false],
    [{ reason: 'x'.repeat(501) }, false],
    [{ confirmName: 'rao hotels' }, false],
  ])('with %j it can be sent: %p', (change, isReady) => {
    expect(canSubmitTransfer(organization, { ...form, ...change }, targets)).toBe(isReady);
  });

  test('the warning says who gets what', () => {
    expect(transferWarning(organization, form, targets)).toMatch(
      /^These hotels move to Name leela \(leela@mail\.example\): The Haveli, The Palace\. The new owner gets/,
    );
    expect(transferWarning(organization, emptyTransferForm(), targets)).toMatch(/move to the new owner:/);
    expect(transferWarning(platformRun, form, targets)).toMatch(/^This organization has no hotels yet/);
    expect([organization, platformRun].map(ownerLine)).toEqual([
      'Vikram Rao · v@mail.example',
      'Platform-managed',
    ]);
    expect(transferPayload({ ...form, ownership: 'platform' })).toEqual({
      ownership: 'platform',
      reason: 'Sold',
      confirmName: 'Rao Hotels',
    });
  });
});

describe('moving and unlinking a property', () => {
  const done: OpenWork = {
    inHouseStays: 0,
    openFolios: 0,
    unfinishedFnbOrders: 0,
    openCashierShifts: 0,
    pendingUpiClaims: 0,
    runningNightAudits: 0,
  };
  const sister = { ...organization, id: 'o3' };
  const form = {
    ...emptyMoveForm(),
    propertyId: 'p1',
    targetOrganizationId: 'o3',
    reason: ' New firm ',
    confirmName: ' The Haveli ',
  };

  test('a property stays with its owner', () => {
    const all = [organization, sister, platformRun, { ...platformRun, id: 'o4' }];
    expect(moveTargets(all, organization)).toEqual([sister]);
    expect(moveTargets(all, platformRun).map(({ id }) => id)).toEqual(['o4']);
  });

  test('open work is listed as the server counts it', () => {
    const counts: unknown = { ...done, inHouseStays: '2', runningNightAudits: 1, openFolios: -1 };
    expect(openWorkLines(counts as OpenWork)).toEqual(['2 guests in house', '1 a night audit in progress']);
    expect(openWorkLines(null)).toEqual([]);
  });

  test.each<[Partial<typeof form>, OpenWork | null, string | null, string | null]>([
    [{}, done, null, null],
    [{ propertyId: 'gone' }, null, 'Choose the property to move.', 'Choose the property to unlink.'],
    [{ targetOrganizationId: 'o2' }, done, 'Choose the organization to move it to.', null],
    [{ reason: '' }, null, 'Checking the property…', 'Checking the property…'],
    [
      {},
      { ...done, openFolios: 1 },
      'Close the property’s open work first.',
      'Close the property’s open work first.',
    ],
    [
      { reason: ' ab ' },
      done,
      'Give a reason (3 to 500 characters).',
      'Give a reason (3 to 500 characters).',
    ],
    [
      { confirmName: 'the haveli' },
      done,
      'Type “The Haveli” exactly to confirm.',
      'Type “The Haveli” exactly to confirm.',
    ],
  ])('with %j and the check %j', (change, openWork, moving, unlinking) => {
    const changed = { ...form, ...change };
    expect(moveError(changed, organization, [sister], openWork)).toBe(moving);
    expect(unlinkError(changed, organization, openWork)).toBe(unlinking);
  });

  test('what is sent', () => {
    const typed = { reason: 'New firm', confirmName: 'The Haveli' };
    expect(unlinkPayload(form)).toEqual(typed);
    expect(movePayload(form)).toEqual({ targetOrganizationId: 'o3', ...typed });
  });
});

describe('changes in place', () => {
  test.each([
    [' x ', 'Use at least 2 characters.'],
    ['x'.repeat(256), 'Use at most 255 characters.'],
    [' The Rao Group ', 'That is already the name.'],
    ['the rao group', null],
  ])('the new name %j', (name, error) => expect(renameError(name, 'The Rao Group')).toBe(error));

  test('only what is active can be suspended', () => {
    const toggle = (status: string) => statusToggle({ name: 'Rao', status: status as OrganizationStatus });
    expect(toggle('active')).toMatchObject({ next: 'suspended', title: 'Suspend Rao?' });
    expect(toggle('closed')).toMatchObject({ next: 'active', title: 'Reactivate Rao?' });
  });
});

describe('the service', () => {
  const path = `/ops/admin/organizations`;
  const typed = { reason: 'New firm', confirmName: 'x' };

  beforeEach(() => {
    captured.requests = [];
    captured.data = undefined;
  });

  test.each<[string, () => Promise<unknown>]>([
    [`GET ${path}?page=1&limit=200`, () => organizationsService.list(1, 200)],
    [`GET ${path}/onboarding/candidates`, () => organizationsService.hoteliers()],
    [`PATCH ${path}/${ID} {"name":"Rao"}`, () => organizationsService.rename(ID, ' Rao ')],
    [`PATCH ${path}/${ID} {"status":"suspended"}`, () => organizationsService.setStatus(ID, 'suspended')],
    [
      `POST ${path}/${ID}/properties {"propertyIds":["p"]}`,
      () => organizationsService.assignProperties(ID, { propertyIds: ['p'] }),
    ],
    [
      `POST ${path}/${ID}/properties/${OTHER}/unlink ${JSON.stringify(typed)}`,
      () => organizationsService.unlinkProperty(ID, OTHER, typed),
    ],
    [
      `POST ${path}/${ID}/properties/${OTHER}/move ${JSON.stringify({ targetOrganizationId: ID, ...typed })}`,
      () => organizationsService.moveProperty(ID, OTHER, { targetOrganizationId: ID, ...typed }),
    ],
    [
      `POST ${path}/${ID}/transfer-ownership ${JSON.stringify({ ownership: 'platform', ...typed })}`,
      () => organizationsService.transferOwnership(ID, { ownership: 'platform', ...typed }),
    ],
  ])('sends %s', async (request, call) => {
    await call();
    expect(captured.requests).toEqual([request]);
  });

  test('a reply without data is an empty list, but never a passed check', async () => {
    expect(await organizationsService.list()).toMatchObject({ data: [], total: 0 });
    expect(await organizationsService.candidates()).toMatchObject({ maxPropertiesPerRequest: 50 });
    await expect(organizationsService.moveCheck(ID, OTHER)).rejects.toThrow('could not be checked');
    captured.data = { openWork: { openFolios: 1 } };
    expect(await organizationsService.moveCheck(ID, OTHER)).toEqual({ openFolios: 1 });
  });

  test('a malformed id sends nothing', async () => {
    await expect(organizationsService.moveCheck(ID, 'p1')).rejects.toThrow('Invalid id');
    await expect(organizationsService.rename('o1', 'Rao')).rejects.toThrow('Invalid id');
    expect(captured.requests).toEqual([]);
  });
});

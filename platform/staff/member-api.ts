/*
 * Routes for managing a property's staff: listing, adding, changing, resetting passwords, and
 * handling Aadhaar numbers and pictures. A person is spread over three stores: the account holds
 * name and sign-in, the member holds role and permissions, and the identity holds the proofs;
 * wireMember joins them for the reply. Routes for an existing member start from memberToChange,
 * which checks that the sender may touch that person. Changes are checked first, then written,
 * then audited.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import type { Permission, StaffRole } from '../../src/core/domain/operations/ops-permissions';
import type { StaffMember } from '../../src/ops/core/records/staff';
import type { StaffDocumentKind } from '../../src/ops/core/service/closed-values';
import type { Account } from '../accounts/accounts';
import { body, Failure, ID, ok, read, withId } from '../http';
import type { World } from '../world';
import { audit } from './audit-log';
import { authorityIssue, checkMayGive } from './authority';
import { identityOf, maskedAadhaar, saveIdentity } from './identity';
import type { Member } from './member-types';
import { memberRecords, staffOf } from './members';
import { needs, type OpsCall, type OpsEnv } from './ops-routes';
import { ROLE_DEFAULTS } from './permissions';

/**
 * No spaces or dashes are accepted; a plus sign may lead.
 */
const phoneNumber = z.string().regex(/^\+?[0-9]{7,15}$/, 'Enter a valid mobile number with 7-15 digits.');
const aadhaarNumber = z.string().regex(/^[2-9]\d{11}$/, 'Enter a valid 12-digit Aadhaar number.');
/**
 * The roles come from the keys of ROLE_DEFAULTS, so a role added there is accepted here as well.
 */
const role = z.enum(Object.keys(ROLE_DEFAULTS) as StaffRole[], 'There is no such role.');
/**
 * The owner's defaults serve as the full list of permissions; a code missing from them is refused
 * for everybody.
 */
const permissions = z.array(z.enum(ROLE_DEFAULTS.owner as Permission[], 'Unknown permission.'));
const jobTitle = z.string().trim().max(100, 'Keep the job title under 100 characters.');
const name = (which: string) => z.string().trim().min(1, `Enter the ${which} name.`).max(100);

const newMember = z.object({
  firstName: name('first'),
  lastName: name('last'),
  phoneNumber,
  aadhaarNumber,
  password: z.string(),
  role,
  jobTitle: jobTitle.optional(),
  propertyIds: z.array(z.string()).optional(),
  grants: permissions,
  revokes: permissions,
});

/**
 * A missing field means no change. That differs from null in propertyIds, which stands for every
 * property, and from an empty jobTitle, which clears the title.
 */
const memberChanges = z
  .object({
    phoneNumber,
    aadhaarNumber,
    role,
    grants: permissions,
    revokes: permissions,
    jobTitle,
    status: z.enum(['active', 'suspended']),
    propertyIds: z.array(z.string()).nullable(),
  })
  .partial();

const documentKind = z.enum(['photo', 'aadhaar'], 'There is no such document.');
const PICTURES = ['image/jpeg', 'image/png', 'image/webp'];

/** People sign in with their mobile number; country code and plus sign are left out. */
const loginIdOf = (phone: string) => phone.replace(/\D/g, '').replace(/^91(?=\d{10}$)/, '');

/**
 * Takes the first two words: "Blue Lake Hotels" gives "BL".
 */
const initials = (words: string) =>
  words
    .split(' ')
    .slice(0, 2)
    .map((word) => word.charAt(0).toUpperCase())
    .join('');

/** Who works at the property, what they may do, and who they are. */
export function memberRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();
  const { accounts, sessions } = world;
  const manages = needs('staff.manage');

  // A member record can outlast its account. Routes that need the account stop here with a 404.
  function accountOf({ accountId }: Member): Account {
    const account = accounts.get(accountId);
    if (!account) throw new Failure(404, 'This person has deleted their account.');
    return account;
  }

  // The Aadhaar number goes out masked and the pictures as yes or no, so an ordinary reply never
  // carries the proofs themselves. Throws when the account is gone.
  function wireMember(member: Member): StaffMember {
    const account = accountOf(member);
    const identity = identityOf(world, member.id);
    const { id, staffCode, status, propertyIds, grants, revokes } = member;
    return {
      memberId: id,
      userId: account.id,
      firstName: account.firstName,
      lastName: account.lastName,
      email: account.email || null,
      phoneNumber: account.phoneNumber ?? null,
      loginId: account.loginId ?? null,
      staffCode,
      role: member.role,
      jobTitle: member.jobTitle,
      status,
      propertyIds,
      grants,
      revokes,
      aadhaarOnFile: identity.aadhaarNumber !== undefined,
      aadhaarMasked: maskedAadhaar(identity),
      hasPhoto: identity.photo !== undefined,
      hasAadhaarImage: identity.aadhaar !== undefined,
    };
  }

  /** The member of the path, whom the sender may change. */
  function memberToChange(c: OpsCall): Member {
    // Searches this property's staff alone, so a member ID from elsewhere is not found even when
    // it exists.
    const member = withId(staffOf(world, c.var.property.id), c.req.param('id') ?? '', 'Staff member');
    const issue = authorityIssue(c.var.access, member);
    if (issue) throw new Failure(403, issue);
    return member;
  }

  // Anyone but an owner must send exactly the current property; null, an empty list or a second
  // property gets the 403. An owner may send null for all properties, which passes the two later
  // checks because there is no list to test.
  function checkProperties(c: OpsCall, propertyIds: string[] | null): void {
    const { role: ownRole, organization } = c.var.access;
    const isHere = propertyIds?.length === 1 && propertyIds[0] === c.var.property.id;
    if (ownRole !== 'owner' && !isHere) throw new Failure(403, 'Only an owner can give other properties.');
    if (propertyIds?.length === 0) throw new Failure(400, 'Choose at least one property.');
    if (propertyIds?.some((id) => !organization.propertyIds.includes(id))) {
      throw new Failure(400, 'This property is not one of yours.');
    }
  }

  // People without an account are filtered out first, since a single one would make wireMember
  // throw and fail the whole list.
  routes.get('/staff', needs('staff.view'), (c) =>
    ok(
      c,
      staffOf(world, c.var.property.id)
        .filter(({ accountId }) => accounts.get(accountId))
        .map(wireMember),
    ),
  );

  routes.post('/staff', manages, async (c) => {
    const given = read(newMember, await body(c));
    const { organization } = c.var.access;
    // Leaving out the properties means all of them, so a sender who is not an owner has to name
    // this one.
    const propertyIds = given.propertyIds ?? null;
    checkProperties(c, propertyIds);
    checkMayGive(c.var.access, given.role, given.grants);
    // The login ID comes from the phone number: +91 followed by ten digits leaves those ten. A
    // ten-digit number that itself begins with 91 stays whole, because the prefix is cut only when
    // exactly ten digits follow it.
    const account: Account = {
      id: world.id(),
      email: '',
      firstName: given.firstName,
      lastName: given.lastName,
      role: 'staff',
      status: 'active',
      phoneNumber: given.phoneNumber,
      loginId: loginIdOf(given.phoneNumber),
      isEmailVerified: false,
      phoneVerified: true,
      otpEnabled: false,
      createdAt: world.now().toISOString(),
      metadata: {},
    };
    // Runs before the member is stored, so if it throws, no member is left pointing at an account
    // that was never added.
    accounts.addWithTemporaryPassword(account, given.password);

    const { members } = memberRecords(world);
    // Counts the whole organization, suspended people included. With 13 colleagues and the
    // initials "BL", the next code is BL-014. Codes stay distinct only as long as members are not
    // removed from the list.
    const colleagues = members.filter(({ organizationId }) => organizationId === organization.id);
    const member: Member = {
      id: world.id(),
      organizationId: organization.id,
      accountId: account.id,
      staffCode: `${initials(organization.name)}-${String(colleagues.length + 1).padStart(3, '0')}`,
      role: given.role,
      jobTitle: given.jobTitle || null,
      status: 'active',
      propertyIds,
      grants: given.grants,
      revokes: given.revokes,
    };
    members.push(member);
    saveIdentity(world, member.id, { aadhaarNumber: given.aadhaarNumber });
    audit(c, 'staff.added', { memberId: member.id, role: member.role });
    return ok(c, wireMember(member), 201);
  });

  routes.patch(`/staff/${ID}`, manages, async (c) => {
    const member = memberToChange(c);
    const account = accountOf(member);
    const { phoneNumber: phone, aadhaarNumber: aadhaar, ...changes } = read(memberChanges, await body(c));
    // Only newly added grants are tested against the sender's own permissions. If the member has A
    // and the request sends A and B, just B is checked, so a manager can keep a grant that they
    // don't hold themselves.
    if (changes.role || changes.grants) {
      const added = changes.grants?.filter((code) => !member.grants.includes(code)) ?? [];
      checkMayGive(c.var.access, changes.role ?? member.role, added);
    }
    // Compares with undefined because null is a real value here, every property, and must be
    // checked too.
    if (changes.propertyIds !== undefined) checkProperties(c, changes.propertyIds);
    // The last check before anything is written; a refusal up to here leaves member, account and
    // identity unchanged.
    if (phone) accounts.checkPhoneIsFree({ id: account.id, phoneNumber: phone });

    // Phone and Aadhaar number were split off above, so they don't land on the member. For an
    // empty title the last source replaces it with null; otherwise that source is false or
    // undefined, which Object.assign ignores.
    Object.assign(member, changes, changes.jobTitle === '' && { jobTitle: null });
    if (aadhaar) saveIdentity(world, member.id, { aadhaarNumber: aadhaar });
    // Number and login ID change together, since people sign in with the number.
    if (phone) Object.assign(account, { phoneNumber: phone, loginId: loginIdOf(phone) });
    // A new login ID or a suspension ends the sessions that the person has open.
    if (phone || changes.status === 'suspended') sessions.end(account.id);
    // The details hold the changes without the phone and Aadhaar numbers. A suspension names the
    // entry even when other fields change with it.
    audit(c, changes.status === 'suspended' ? 'staff.suspended' : 'staff.updated', {
      memberId: member.id,
      ...changes,
    });
    return ok(c, wireMember(member));
  });

  routes.post(`/staff/${ID}/password`, manages, async (c) => {
    const account = accountOf(memberToChange(c));
    // A missing password is passed on as an empty string, leaving the decision to the accounts
    // module.
    accounts.setTemporaryPassword(account, String((await body(c)).password ?? ''));
    sessions.end(account.id);
    audit(c, 'staff.password_reset', { memberId: c.req.param('id') });
    return ok(c);
  });

  routes.get(`/staff/${ID}/aadhaar`, manages, (c) => {
    const member = memberToChange(c);
    // The one route that sends the full number. Each successful reading leaves an audit entry, and
    // memberToChange keeps people from reading their own here.
    const { aadhaarNumber: full } = identityOf(world, member.id);
    if (!full) throw new Failure(404, 'No Aadhaar number is on file.');
    audit(c, 'staff.aadhaar_revealed', { memberId: member.id });
    return ok(c, { aadhaarNumber: full });
  });

  const documents = `/staff/${ID}/documents/:kind`;
  const kindOf = (c: OpsCall): StaffDocumentKind => read(documentKind, c.req.param('kind'));

  // no-store tells browsers and proxies to keep no copy of the picture.
  routes.get(documents, manages, async (c) => {
    const picture = identityOf(world, memberToChange(c).id)[kindOf(c)];
    if (!picture) throw new Failure(404, 'This picture was deleted.');
    return c.body(await picture.arrayBuffer(), 200, {
      'content-type': picture.type,
      'cache-control': 'no-store',
    });
  });

  routes.post(documents, manages, async (c) => {
    const member = memberToChange(c);
    const kind = kindOf(c);
    const { file } = await c.req.parseBody();
    // A missing field or plain text is not a File and gets the same 400 as a wrong type.
    if (!(file instanceof File) || !PICTURES.includes(file.type)) {
      throw new Failure(400, 'Use a JPEG, PNG or WebP photo.');
    }
    // The limit is 15,728,640 bytes; a file of exactly that size passes.
    if (file.size > 15 * 1024 * 1024) throw new Failure(413, 'The photo is larger than 15 MB.');
    // Replaces an earlier picture of the same kind and leaves the other kind and the number alone.
    saveIdentity(world, member.id, { [kind]: file });
    audit(c, 'staff.document_added', { memberId: member.id, kind });
    return ok(c, wireMember(member), 201);
  });

  routes.delete(documents, manages, (c) => {
    const member = memberToChange(c);
    const kind = kindOf(c);
    // The key stays with the value undefined, which wireMember reports as no picture. Deleting a
    // picture that isn't there succeeds as well.
    saveIdentity(world, member.id, { [kind]: undefined });
    audit(c, 'staff.document_removed', { memberId: member.id, kind });
    return ok(c, wireMember(member));
  });

  return routes;
}

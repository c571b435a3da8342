/*
 * Lets administrators decide which organization runs which hotels. An organization holds a list of
 * hotel ids and an owner, null standing for the platform itself, and a hotel may be linked to one
 * organization at a time. `link` brings hotels in, `release` takes one out, and creating, moving
 * and unlinking are built from these two. Both do their checks before they change a record, so a
 * refused request leaves things as they were. Links, moves and changes of owner are also written
 * to the audit log of each hotel concerned.
 */
import { Hono, type Context } from 'hono';
import { z } from 'zod';
import type {
  CandidateProperty,
  OnboardingCandidates,
  Organization as WireOrganization,
  Ownership,
} from '../../src/admin/organizations/organization';
import type { Account } from '../accounts/accounts';
import type { HotelRecord } from '../hotels/hotel-types';
import { hotelRecords } from '../hotels/hotels';
import { body, Failure, ID, ok, pageOf, read, withId } from '../http';
import { auditRecords } from '../staff/audit-log';
import type { Organization } from '../staff/member-types';
import { memberRecords, organizationOf } from '../staff/members';
import type { World } from '../world';
import { administrator, adminOnly } from './admin-only';
import { openWorkAt } from './open-work';

/**
 * Used by the request schema and also told to the client, so that both stop at the same number.
 */
const MOST_PROPERTIES = 20;

/**
 * Trimming comes before the length check, so spaces around a single letter don't make a valid
 * name.
 */
const name = z
  .string()
  .trim()
  .min(2, 'Organization name must be 2 to 255 characters.')
  .max(255, 'Organization name must be 2 to 255 characters.');
const ownership = z.enum(['hotelier', 'platform']);
const note = z.string().trim().max(500, 'The note can have at most 500 characters.').optional();
const propertyIds = z
  .array(z.string())
  .min(1, 'Select at least one property.')
  .max(MOST_PROPERTIES, `At most ${MOST_PROPERTIES} properties at a time.`);
/**
 * What an administrator has to give before a step that takes something away. The schema can't know
 * the right name, so `confirmName` is compared later, in `checkName`.
 */
const confirmed = z.object({
  reason: z
    .string()
    .trim()
    .min(3, 'Give a reason (3 to 500 characters).')
    .max(500, 'Give a reason (3 to 500 characters).'),
  confirmName: z.string().trim(),
});
const assignment = z.object({ propertyIds, note });
/**
 * The owner is optional because the platform's own organizations have none. For 'hotelier' a
 * missing id is caught by `hotelierWithId`.
 */
const onboarding = assignment.extend({ name, ownership, ownerUserId: z.string().optional() });
/**
 * Either field may be left out, and one that is left out keeps its present value.
 */
const changes = z.object({ name, status: z.enum(['active', 'suspended']) }).partial();
const transfer = confirmed.extend({ ownership, ownerUserId: z.string().optional() });
const move = confirmed.extend({ targetOrganizationId: z.string() });

const PATH = '/ops/admin/organizations';

const fullName = ({ firstName, lastName }: Account) => `${firstName} ${lastName}`;

/** Who uses operations, and for which hotels. */
export function organizationRoutes(world: World): Hono {
  const routes = new Hono();
  const admin = adminOnly(world);
  const organizations = () => memberRecords(world).organizations;
  const organizationHere = (c: Context) => withId(organizations(), c.req.param('id') ?? '', 'Organization');
  const hotelWithId = (id: string) => withId(hotelRecords(world).hotels, id, 'Hotel');

  // Turns a record into what the client gets: ids become names, and the staff are counted anew on
  // each call.
  function wire({ id, name: title, status, ownerId, propertyIds: ids }: Organization): WireOrganization {
    const owner = ownerId ? world.accounts.get(ownerId) : undefined;
    return {
      id,
      name: title,
      status,
      owner: owner ? { id: owner.id, name: fullName(owner), email: owner.email } : null,
      properties: ids.map(hotelWithId).map((hotel) => ({ id: hotel.id, name: hotel.name, city: hotel.city })),
      staffCount: memberRecords(world).members.filter(({ organizationId }) => organizationId === id).length,
    };
  }

  /** Whose organization a hotel can join. Hotels without an owner belong to the platform. */
  function eligibleOwnership({ ownerId }: HotelRecord): Ownership | null {
    // Hotels held by an administrator count as the platform's, just like those without an owner.
    // Null means that the hotel can join no organization: its owner is a hotelier who isn't
    // active, has another role, or no longer has an account.
    const owner = ownerId ? world.accounts.get(ownerId) : undefined;
    if (!ownerId || owner?.role === 'super_admin') return 'platform';
    return owner?.role === 'hotelier' && owner.status === 'active' ? 'hotelier' : null;
  }

  function candidate(hotel: HotelRecord): CandidateProperty {
    const owner = hotel.ownerId ? world.accounts.get(hotel.ownerId) : undefined;
    // The organization this hotel was last unlinked from, if there is one and it still exists.
    const former = organizations().find(({ id }) => id === memberRecords(world).former.get(hotel.id));
    return {
      id: hotel.id,
      name: hotel.name,
      city: hotel.city,
      status: hotel.status,
      organizationId: organizationOf(world, hotel.id)?.id ?? null,
      eligibleOwnership: eligibleOwnership(hotel),
      owner: owner ? { id: owner.id, name: fullName(owner) } : null,
      history: former ? { organizationId: former.id, organizationName: former.name } : null,
    };
  }

  const activeHoteliers = () =>
    world.accounts.all().filter(({ role, status }) => role === 'hotelier' && status === 'active');

  // Looks among active hoteliers only, so a missing id, an inactive hotelier and somebody with
  // another role are all refused alike.
  function hotelierWithId(id: string | undefined): Account {
    const account = activeHoteliers().find((one) => one.id === id);
    if (!account) throw new Failure(400, 'Choose the hotelier who owns this organization.');
    return account;
  }

  // One entry for one hotel, under the name of the administrator who makes the request. An action
  // on several hotels calls it for each of them.
  function log(c: Context, hotel: HotelRecord, action: string, details: Record<string, unknown>): void {
    auditRecords(world).entries.push({
      id: world.id(),
      hotelId: hotel.id,
      action,
      createdAt: world.now().toISOString(),
      actorType: 'admin',
      actorId: administrator(world, c).id,
      details: { hotelName: hotel.name, ...details },
    });
  }

  /** Gives operations to hotels; whoever worked there before gets their access back. */
  function link(c: Context, organization: Organization, ids: string[], remark: string | undefined) {
    // The set drops repeated ids; otherwise a hotel sent twice would be listed twice in the
    // organization.
    const hotels = [...new Set(ids)].map(hotelWithId);
    // All hotels are checked before the first one is linked, so one unsuitable hotel in a list of
    // five keeps the other four out as well.
    for (const hotel of hotels) {
      const other = organizationOf(world, hotel.id);
      if (other) throw new Failure(409, `${hotel.name} is linked to ${other.name} already.`);
      const wanted = organization.ownerId ? 'hotelier' : 'platform';
      // Being a hotelier's hotel isn't enough: it must belong to the hotelier who owns this
      // organization. For the platform's organizations the kind of ownership alone decides.
      const isOwners = !organization.ownerId || hotel.ownerId === organization.ownerId;
      if (eligibleOwnership(hotel) !== wanted || !isOwners) {
        throw new Failure(409, `${hotel.name} belongs to somebody else.`);
      }
    }
    const { members, former } = memberRecords(world);
    // Counts members and changes none of them. It has to run before the loop below, which deletes
    // the `former` entries it relies on. A member without a list of hotels counts as working at
    // all of them.
    const restored = members.filter(
      (member) =>
        member.organizationId === organization.id &&
        hotels.some(
          ({ id }) => former.get(id) === organization.id && (member.propertyIds?.includes(id) ?? true),
        ),
    );
    for (const hotel of hotels) {
      organization.propertyIds.push(hotel.id);
      former.delete(hotel.id);
      log(c, hotel, 'organization.property_linked', {
        to: { name: organization.name },
        ...(remark && { reason: remark }),
      });
    }
    return { ...wire(organization), staffRestored: restored.length };
  }

  routes.get(PATH, admin, (c) => ok(c, pageOf(c, organizations().map(wire), { usual: 50, most: 200 })));

  routes.get(`${PATH}/onboarding/candidates`, admin, (c) => {
    // Worked out once, because the count of unlinked hotels for each hotelier below goes through
    // the same list.
    const properties = hotelRecords(world).hotels.map(candidate);
    return ok(c, {
      properties,
      hoteliers: activeHoteliers().map((account) => ({
        id: account.id,
        name: fullName(account),
        email: account.email,
        isDemoReviewAccount: account.metadata.isDemoReviewAccount === true,
        unlinkedPropertyCount: properties.filter(
          ({ owner, organizationId }) => owner?.id === account.id && !organizationId,
        ).length,
      })),
      maxPropertiesPerRequest: MOST_PROPERTIES,
    } satisfies OnboardingCandidates);
  });

  routes.post(PATH, admin, async (c) => {
    const given = read(onboarding, await body(c));
    const organization: Organization = {
      id: world.id(),
      name: given.name,
      status: 'active',
      ownerId: given.ownership === 'hotelier' ? hotelierWithId(given.ownerUserId).id : null,
      propertyIds: [],
    };
    // The organization is stored after its hotels are linked. If `link` refuses one, no empty
    // organization stays behind.
    const linked = link(c, organization, given.propertyIds, given.note);
    organizations().push(organization);
    return ok(c, linked, 201);
  });

  routes.post(`${PATH}/${ID}/properties`, admin, async (c) => {
    const given = read(assignment, await body(c));
    return ok(c, link(c, organizationHere(c), given.propertyIds, given.note), 201);
  });

  // `Object.assign` writes into the stored organization itself, so the change takes effect without
  // a separate save.
  routes.patch(`${PATH}/${ID}`, admin, async (c) =>
    ok(c, wire(Object.assign(organizationHere(c), read(changes, await body(c))))),
  );

  function checkName(typed: string, real: string): void {
    // Capitals count, and so do spaces within the name; those around it were trimmed by the
    // schema.
    if (typed !== real) throw new Failure(400, `Type “${real}” exactly to confirm.`);
  }

  routes.post(`${PATH}/${ID}/transfer-ownership`, async (c) => {
    // Called directly instead of as middleware, because the account is needed further down as the
    // holder of hotels that go to the platform.
    const self = administrator(world, c);
    const organization = organizationHere(c);
    const given = read(transfer, await body(c));
    checkName(given.confirmName, organization.name);
    const owner = given.ownership === 'hotelier' ? hotelierWithId(given.ownerUserId) : null;
    if (owner?.metadata.isDemoReviewAccount) throw new Failure(409, 'A demo account can own no real hotels.');
    // `owner` is null for the platform, so `owner?.id` is undefined there while the record holds
    // null. Without `?? null` the two would differ, and a transfer from the platform to itself
    // would pass.
    if ((owner?.id ?? null) === organization.ownerId) {
      throw new Failure(409, 'This organization has this owner already.');
    }
    organization.ownerId = owner?.id ?? null;
    // The hotels change hands together with the organization, because `link` and
    // `eligibleOwnership` go by the owner on the hotel. Hotels that go to the platform get the
    // acting administrator as owner, which `eligibleOwnership` reads as the platform.
    for (const hotel of organization.propertyIds.map(hotelWithId)) {
      hotel.ownerId = owner?.id ?? self.id;
      log(c, hotel, 'organization.owner_changed', {
        reason: given.reason,
        to: { name: owner ? fullName(owner) : 'Talvor' },
      });
    }
    return ok(c, wire(organization));
  });

  const property = `${PATH}/${ID}/properties/:propertyId`;

  function linkedHotel(c: Context): HotelRecord {
    // Lowered because `includes` compares exactly, and an id in a path may come in capitals.
    const id = c.req.param('propertyId')?.toLowerCase() ?? '';
    if (!organizationHere(c).propertyIds.includes(id)) {
      throw new Failure(404, 'This hotel is not in the organization any more.');
    }
    return hotelWithId(id);
  }

  /** Takes a hotel out of its organization, once nothing is left open there and the admin really means it. */
  function release(c: Context, hotel: HotelRecord, typedName: string): void {
    checkName(typedName, hotel.name);
    // Goes through whatever counts `openWorkAt` returns, so a kind of work added there blocks the
    // release without a change here.
    const work = Object.values(openWorkAt(world, hotel.id));
    if (work.some((count) => count > 0)) throw new Failure(409, 'Close the property’s open work first.');
    const organization = organizationHere(c);
    // The hotel's owner stays as it is; only the link to the organization ends.
    organization.propertyIds = organization.propertyIds.filter((id) => id !== hotel.id);
  }

  routes.get(`${property}/move-check`, admin, (c) =>
    ok(c, { openWork: openWorkAt(world, linkedHotel(c).id) }),
  );

  routes.post(`${property}/move`, admin, async (c) => {
    const hotel = linkedHotel(c);
    const given = read(move, await body(c));
    const organization = organizationHere(c);
    const target = withId(organizations(), given.targetOrganizationId, 'Organization');
    // Two organizations of the platform both have null as owner and so count as having the same
    // one.
    if (target === organization || target.ownerId !== organization.ownerId) {
      throw new Failure(409, 'A hotel moves only between organizations of one owner.');
    }
    // Has to come before the push: when the name is wrong or work is open it throws, and the hotel
    // would otherwise stand in both organizations.
    release(c, hotel, given.confirmName);
    target.propertyIds.push(hotel.id);
    log(c, hotel, 'organization.property_moved_out', { reason: given.reason, to: { name: target.name } });
    return ok(c, wire(target));
  });

  routes.post(`${property}/unlink`, admin, async (c) => {
    const hotel = linkedHotel(c);
    const given = read(confirmed, await body(c));
    release(c, hotel, given.confirmName);
    // Remembered so that `link` can tell, if the hotel returns to this organization, which staff
    // worked there. A move doesn't record this.
    memberRecords(world).former.set(hotel.id, organizationHere(c).id);
    log(c, hotel, 'organization.property_unlinked', { reason: given.reason });
    return ok(c);
  });

  return routes;
}

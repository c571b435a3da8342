/*
 * Registers the HTTP routes through which hotels are listed, read, added, changed and decided on,
 * plus one that serves drawn pictures. Handlers work on the record lists of hotelRecords(world)
 * and change them in place, so a later request sees the result. A body passes through two schemas,
 * one for the form and one for the administrator's part, and the merged hotel must pass
 * checkDeposit before anything is stored. A new hotel starts as pending_approval, and its typed
 * categories become room records. After that, only the decision route here moves the status, along
 * the pairs in DECISIONS.
 */
import { Hono } from 'hono';
import type { HotelStatus } from '../../src/core/domain/enums';
import type { RoomCategoryDraft } from '../../src/core/domain/hotels/hotel';
import { body, Failure, ID, ok, pageOf, read, withId } from '../http';
import type { World } from '../world';
import { managedHotel, manages, visibleHotels } from './hotel-access';
import { adminInput, hotelInput } from './hotel-input';
import type { HotelRecord, RoomRecord } from './hotel-types';
import { hotelRecords } from './hotels';
import { picture } from './pictures';

/** What an administrator decides about a hotel: from which state into which. */
const DECISIONS: Record<string, [from: HotelStatus, to: HotelStatus, refusal: string]> = {
  approve: ['pending_approval', 'active', 'This hotel is not waiting for approval.'],
  reject: ['pending_approval', 'inactive', 'This hotel is not waiting for approval.'],
  suspend: ['active', 'suspended', 'Only a hotel that is on sale can be suspended.'],
  reactivate: ['suspended', 'active', 'This hotel is not suspended.'],
};

/** A room category to sell, for one that was typed on the property form. */
function roomOf(world: World, hotelId: string, draft: RoomCategoryDraft, taken: string[]): RoomRecord {
  // Only an explicit false forbids children; a category that says nothing allows them.
  const childrenAllowed = draft.childrenAllowed !== false;
  // The draft may hold a number, a text or nothing. Number() turns a missing or unreadable value
  // into NaN, which is falsy, so the default of 2 applies.
  const maxAdults = Number(draft.maxAdults) || 2;
  // Without children the count is 0 whatever was typed, which also keeps children out of the
  // occupancy sum below.
  const maxChildren = childrenAllowed ? Number(draft.maxChildren) || 1 : 0;
  // Two categories may have been typed with one code.
  const code = (draft.code || draft.name).toUpperCase();
  // Counts the code itself and its numbered followers. With RM1 and RM1-2 taken, a third RM1 finds
  // two and becomes RM1-3.
  const repeats = taken.filter((other) => other === code || other.startsWith(`${code}-`)).length;
  return {
    id: world.id(),
    hotelId,
    roomType: draft.name,
    roomCode: repeats > 0 ? `${code}-${repeats + 1}` : code,
    description: draft.description,
    maxAdults,
    maxChildren,
    maxOccupancy: Math.max(maxAdults + maxChildren, Number(draft.maxOccupancy) || 0),
    childrenAllowed,
    bedType: draft.defaultBedType ?? 'King Bed',
    totalRooms: Math.floor(Number(draft.totalRooms)),
    basePrice: Number(draft.basePrice),
    currency: draft.currency ?? 'INR',
    extraBedAvailable: draft.extraBedAllowed === true,
    extraBedPrice: null,
    extraAdultCharge: null,
    childWithBedCharge: null,
    childNoBedCharge: null,
    status: 'active',
    imageUrls: [],
    amenities: [],
  };
}

export function hotelRoutes(world: World): Hono {
  const routes = new Hono();

  routes.get('/hotels', (c) => {
    const { status, search = '' } = c.req.query();
    const wanted = search.trim().toLowerCase();
    // An empty search is contained in every text, so it filters nothing out.
    const found = visibleHotels(world, world.maybeSignedIn(c)).filter(
      (hotel) =>
        (!status || hotel.status === status) &&
        `${hotel.name} ${hotel.city} ${hotel.state} ${hotel.country}`.toLowerCase().includes(wanted),
    );
    return ok(c, pageOf(c, found, { most: 500 }));
  });

  routes.get('/hotels/my-hotels', (c) => {
    const account = world.signedIn(c);
    if (account.role !== 'hotelier' && account.role !== 'super_admin') {
      throw new Failure(403, 'Only hoteliers have hotels.');
    }
    return ok(c, visibleHotels(world, account));
  });

  routes.get(`/hotels/${ID}`, (c) => {
    const hotel = withId(hotelRecords(world).hotels, c.req.param('id'), 'Hotel');
    // A hotel that is not on sale is reported as not found, not as forbidden, to anyone who does
    // not manage it.
    if (hotel.status !== 'active' && !manages(world.maybeSignedIn(c), hotel)) {
      throw new Failure(404, 'Hotel not found.');
    }
    return ok(c, hotel);
  });

  /** The administrator's part of the form; a hotelier may not send it. */
  function adminChanges(isAdmin: boolean, input: Record<string, unknown>) {
    const changes = read(adminInput, input);
    // Null counts as sent, since only undefined means that a member was left out. A hotelier who
    // sends a commission of 0 is refused too.
    if (!isAdmin && Object.values(changes).some((value) => value !== undefined)) {
      throw new Failure(403, 'Only Talvor can change the owner, the commission or the payment lock.');
    }
    // A null owner skips this test, so an administrator can leave a hotel without one.
    if (changes.ownerId && world.accounts.get(changes.ownerId)?.role !== 'hotelier') {
      throw new Failure(400, 'The owner must be a registered hotelier.');
    }
    return changes;
  }

  // The form schema lets 0 percent through, which is fine while deposits are off. This needs the
  // whole hotel, because a change may send only one of the two members.
  function checkDeposit({ partialDepositEnabled, advancePaymentPercent }: HotelRecord): void {
    if (partialDepositEnabled && advancePaymentPercent < 1) {
      throw new Failure(400, 'The deposit must be between 1% and 100%.');
    }
  }

  routes.post('/hotels', async (c) => {
    const account = world.signedIn(c);
    const isAdmin = account.role === 'super_admin';
    if (!isAdmin && account.role !== 'hotelier') throw new Failure(403, 'Only hoteliers can add a hotel.');
    const input = await body(c);
    const { customRoomCategories = [], ...form } = read(hotelInput, input);
    const { hotels, rooms } = hotelRecords(world);
    // The order of the spreads decides who wins. Values above the form are defaults that it may
    // replace, the administrator's part comes after it, and the members below both, such as id and
    // status, cannot be set by the body.
    const hotel: HotelRecord = {
      starRating: 3,
      checkInTime: '14:00',
      checkOutTime: '12:00',
      amenities: [],
      payAtHotelEnabled: true,
      partialDepositEnabled: false,
      advancePaymentPercent: 25,
      commissionRate: 10,
      ownerId: isAdmin ? null : account.id,
      ...form,
      ...adminChanges(isAdmin, input),
      customRoomCategories,
      id: world.id(),
      status: 'pending_approval',
      coverImageUrl: null,
      imageUrls: [],
      currency: customRoomCategories[0]?.currency ?? 'INR',
      featured: false,
      weekendPercent: 0,
      festivePercent: 0,
    };
    // This throws before the first push, so a refused hotel leaves neither itself nor rooms
    // behind.
    checkDeposit(hotel);
    hotels.push(hotel);
    const codes: string[] = [];
    for (const draft of customRoomCategories) {
      // The list of codes grows with each room, so a later draft sees the codes given to earlier
      // ones.
      const room = roomOf(world, hotel.id, draft, codes);
      codes.push(room.roomCode ?? '');
      rooms.push(room);
    }
    return ok(c, hotel, 201);
  });

  routes.put(`/hotels/${ID}`, async (c) => {
    const hotel = managedHotel(world, c, c.req.param('id'));
    const isAdmin = world.signedIn(c).role === 'super_admin';
    const input = await body(c);
    const changes = { ...read(hotelInput.partial(), input), ...adminChanges(isAdmin, input) };
    // Locked members are dropped without an error, so a hotelier can still save the rest of the
    // form.
    if (hotel.paymentPolicyLockedByAdmin && !isAdmin) {
      delete changes.payAtHotelEnabled;
      delete changes.partialDepositEnabled;
      delete changes.advancePaymentPercent;
    }
    // The check runs on a merged copy, so a refusal leaves the stored hotel untouched.
    checkDeposit({ ...hotel, ...changes });
    return ok(c, Object.assign(hotel, changes));
  });

  routes.patch(`/hotels/${ID}/:decision{approve|reject|suspend|reactivate}`, (c) => {
    if (world.signedIn(c).role !== 'super_admin') throw new Failure(403, 'Only Talvor decides about hotels.');
    const hotel = managedHotel(world, c, c.req.param('id'));
    const [from, to, refusal] = DECISIONS[c.req.param('decision')] ?? [];
    // Approving twice fails the second time, because the hotel is then active and no longer
    // pending_approval. No decision starts from inactive, so a rejected hotel stays so here.
    if (!to || hotel.status !== from) throw new Failure(409, refusal ?? 'Hotel not found.');
    hotel.status = to;
    if (to === 'inactive') {
      world.send({
        to: world.accounts.get(hotel.ownerId ?? '')?.email ?? '',
        subject: `${hotel.name} was not approved`,
        text: `Talvor has not approved ${hotel.name}, so it is not on sale.`,
      });
    }
    return ok(c, hotel);
  });

  routes.get('/pictures/:name/:file{[0-9]{1,4}\\.svg}', (c) => {
    // The route pattern admits one to four digits before .svg, so parseInt reads 12 from 12.svg
    // and cannot give NaN.
    const drawing = picture(c.req.param('name'), Number.parseInt(c.req.param('file'), 10));
    if (!drawing) return c.notFound();
    // Caches may keep a picture for 86400 seconds, one day, so a changed drawing can appear that
    // much later.
    return c.body(drawing, 200, {
      'content-type': 'image/svg+xml',
      'cache-control': 'public, max-age=86400',
    });
  });

  return routes;
}

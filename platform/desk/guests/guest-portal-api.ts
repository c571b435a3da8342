/*
 * Answers the portal of a guest who comes with a stay link: the stay itself, requests to the
 * staff, the bill and the wish to check out. Each route first calls `stayOf`, which refuses the
 * request unless the link opens a stay. What the guest may do then depends on the state of the
 * stay and on its room, as `featuresOf` works out. Routes that change something check the same
 * features again through `needsFeature`.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import type { Sent } from '../../../src/core/api/replies';
import type { GuestBill, GuestPortalStay, GuestRequest } from '../../../src/links/stay/stay-records';
import type { RequestType } from '../../../src/links/stay/stay-rules';
import { stayStatus, type BookedStay } from '../../bookings/stays';
import { outletsOf } from '../../food/food';
import { hotelRecords } from '../../hotels/hotels';
import { roomUnitRecords } from '../../hotels/room-units';
import { settingsOf } from '../../hotels/settings';
import { body, Failure, ok, read, withId } from '../../http';
import { once } from '../../once';
import { addTask, tasksOf, type TaskRecord } from '../../staff/tasks';
import type { World } from '../../world';
import { chargeNightsSlept, foliosOf, folioTotals } from '../folios/folios';
import { stayOf } from './guest-links';

/**
 * The title and type of the task that each request becomes. The keys also make up the choices in
 * `requestInput`, so a new request type needs just its entry here.
 */
const REQUESTS: Record<RequestType, [title: string, type: TaskRecord['type']]> = {
  room_cleaning: ['Clean the room', 'housekeeping'],
  towels: ['Fresh towels', 'guest_request'],
  toiletries: ['Toiletries', 'guest_request'],
  extra_bed_linen: ['Extra linen', 'guest_request'],
  maintenance: ['Something is broken', 'maintenance'],
  other: ['Guest request', 'guest_request'],
};

const requestInput = z.object({
  type: z.enum(Object.keys(REQUESTS) as RequestType[], 'Choose what you need.'),
  message: z.string().max(500, 'Keep the message shorter.').optional(),
  idempotencyKey: z.string().min(1).max(100),
});

/** What a guest sees and asks for by the link to their stay. Food has routes of its own. */
export function guestPortalRoutes(world: World): Hono {
  const routes = new Hono();

  /** From check-in for as long as the link lasts. */
  const hasBill = (guest: BookedStay) => ['checked_in', 'checked_out'].includes(stayStatus(guest));

  // A checked-in guest with a room gets the bill, requests and express check-out, and ordering if
  // an outlet delivers. Without a room, or after check-out, only the bill is left; before arrival
  // there is nothing.
  function featuresOf(guest: BookedStay): GuestPortalStay['features'] {
    const isHere = stayStatus(guest) === 'checked_in';
    // Whoever brings something, or comes for the keys, has to know the room.
    const hasRoom = isHere && guest.stay.roomUnitId !== null;
    // One outlet must meet all three conditions. An active one that takes orders and another that
    // delivers don't add up.
    const delivers = outletsOf(world, guest.reservation.hotelId).some(
      ({ isActive, acceptsGuestOrders, deliversToRooms }) =>
        isActive && acceptsGuestOrders && deliversToRooms,
    );
    return {
      ordering: hasRoom && delivers,
      requests: hasRoom,
      bill: hasBill(guest),
      expressCheckout: hasRoom,
    };
  }

  // The page may have been loaded before the stay changed, so what it offered then is no proof of
  // what is allowed now.
  function needsFeature(guest: BookedStay, feature: keyof GuestPortalStay['features']): void {
    if (!featuresOf(guest)[feature]) {
      throw new Failure(409, 'This isn’t available for your stay now. Please call the front desk.');
    }
  }

  routes.get('/guest-portal/me', (c) => {
    const guest = stayOf(world, c);
    const { reservation, stay } = guest;
    const hotel = withId(hotelRecords(world).hotels, reservation.hotelId, 'Hotel');
    const { guestInfo, googleReviewUrl } = settingsOf(world, hotel.id);
    // `linkedStay` has already turned away cancelled and no-show stays, so whatever is neither
    // checked in nor checked out counts as `pre_arrival` below.
    const status = stayStatus(guest);
    // A stay without a room finds no unit, and the room number is sent as null.
    const unit = roomUnitRecords(world).units.find(({ id }) => id === stay.roomUnitId);
    return ok(c, {
      hotel: {
        name: hotel.name,
        phone: hotel.phoneNumber,
        address: [hotel.addressLine1, hotel.city, hotel.state].filter(Boolean).join(', '),
        checkOutTime: hotel.checkOutTime,
      },
      stay: {
        roomNumber: unit?.number ?? null,
        arrivalDate: reservation.booking.checkInDate,
        departureDate: reservation.booking.checkOutDate,
        guestName: reservation.booking.guestName,
        checkoutRequested: stay.checkoutRequestedAt !== null,
      },
      mode: status === 'checked_in' ? 'in_house' : status === 'checked_out' ? 'post_stay' : 'pre_arrival',
      features: featuresOf(guest),
      info: guestInfo ?? {},
      reviewUrl: status === 'checked_out' ? googleReviewUrl : null,
    } satisfies Sent<GuestPortalStay>);
  });

  routes.get('/guest-portal/requests', (c) => {
    const { reservation, stay } = stayOf(world, c);
    // Tasks that the staff made for the same stay are left out, because only those with the source
    // `guest` pass.
    const asked = tasksOf(world, reservation.hotelId).filter(
      ({ stayId, source }) => stayId === stay.id && source === 'guest',
    );
    // Reversing in place is fine here, since `filter` has made a new array and the stored tasks
    // keep their order.
    return ok(
      c,
      asked.reverse().map(({ id, title, status, description, createdAt, assignedTo }): Sent<GuestRequest> => {
        // Of the staff member only the first name goes to the guest; it is null when nobody is
        // assigned or the account isn't found.
        const account = assignedTo ? world.accounts.get(assignedTo) : undefined;
        return { id, title, status, message: description, createdAt, assignedTo: account?.firstName ?? null };
      }),
    );
  });

  routes.post('/guest-portal/requests', async (c) => {
    const guest = stayOf(world, c);
    const { type, message, idempotencyKey } = read(requestInput, await body(c));
    const [title, taskType] = REQUESTS[type];
    // The stay is part of the scope, so equal keys from two stays don't meet. The check sits in
    // the same callback as the new task: no task is added unless the feature was available at that
    // moment.
    const task = once(world, [guest.stay.id, 'request'], idempotencyKey, () => {
      needsFeature(guest, 'requests');
      return addTask(world, {
        hotelId: guest.reservation.hotelId,
        title,
        type: taskType,
        source: 'guest',
        description: message?.trim() || null,
        roomUnitId: guest.stay.roomUnitId,
        stayId: guest.stay.id,
      });
    });
    return ok(c, { id: task.id }, 201);
  });

  routes.get('/guest-portal/folio', (c) => {
    const guest = stayOf(world, c);
    // This comes before the folio is read, so that the totals and lines below include the nights
    // it charges.
    chargeNightsSlept(world, guest.reservation.hotelId);
    const folio = foliosOf(world, guest.stay.id).find(({ type }) => type === 'guest');
    // A guest without a bill gets an empty one instead of an error, for example before arrival.
    if (!folio || !hasBill(guest)) {
      return ok(c, { folio: null, lines: [] } satisfies GuestBill);
    }
    const { balance, chargesTotal, creditsTotal } = folioTotals(folio);
    // A line of any kind other than `charge` is marked as a credit.
    return ok(c, {
      folio: {
        folioNumber: folio.folioNumber,
        balance,
        currency: folio.currency,
        charges: chargesTotal,
        credits: creditsTotal,
      },
      lines: folio.lines.map(({ description, serviceDate, amount, kind }) => ({
        description,
        date: serviceDate,
        amount,
        credit: kind !== 'charge',
      })),
    } satisfies GuestBill);
  });

  routes.post('/guest-portal/checkout-request', (c) => {
    const guest = stayOf(world, c);
    needsFeature(guest, 'expressCheckout');
    // Asking again keeps the first time. This only notes the wish, which `/guest-portal/me`
    // reports as `checkoutRequested`; the stay isn't checked out here.
    guest.stay.checkoutRequestedAt ??= world.now().toISOString();
    return ok(c, { message: 'The front desk knows that you are leaving and prepares your invoice.' });
  });

  return routes;
}

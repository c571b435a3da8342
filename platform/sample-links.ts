/*
 * Goes through the guest links and then the QR codes of the sample records and sends a message for
 * each, with the token and a link below `address`. Revoked links and replaced codes are sent too,
 * marked in the subject, so that the refusal can be tried as well. It only reads the records, and
 * calling it twice on one world sends the messages twice.
 */
import { bookingRecords } from './bookings/bookings';
import { guestLinkRecords } from './desk/guests/guest-links';
import { foodRecords } from './food/food';
import type { World } from './world';

/** Puts the links and QR codes that guests of the sample data hold into the outbox, to be opened from there. */
export function sendSampleLinks(world: World, address: string): void {
  const { reservations } = bookingRecords(world);
  for (const { token, stayId, revokedAt } of guestLinkRecords(world).links) {
    // A link knows only its stay, so the booking is found through the stays recorded with it. A
    // link without one is skipped.
    const booking = reservations.find(({ stays }) => stays.some(({ id }) => id === stayId))?.booking;
    if (!booking) continue;
    const state = revokedAt ? ' (an old link, no longer valid)' : '';
    world.send({
      to: 'Stay link',
      subject: `Stay of ${booking.guestName} at ${booking.hotelName}${state}`,
      text: 'Open your stay to order food, ask for something or read your bill.',
      token,
      link: `${address}/stay/${token}`,
    });
  }
  const { qrCodes, outlets } = foodRecords(world);
  for (const { token, outletId, tableNumber, fulfilments, isReplaced } of qrCodes) {
    const place = tableNumber
      ? `table ${tableNumber}`
      : fulfilments.includes('dine_in')
        ? 'any table'
        : 'rooms';
    const state = isReplaced ? ' (an old code, no longer valid)' : '';
    world.send({
      to: 'QR code',
      subject: `${outlets.find(({ id }) => id === outletId)?.name}, ${place}${state}`,
      text: 'Order food here.',
      token,
      link: `${address}/order/${token}`,
    });
  }
}

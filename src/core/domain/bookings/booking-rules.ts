import { formatCurrency } from '../../format/currency';
import { amountOf, paiseOf, type Amount } from '../amount';
import type { Booking, GuestDetail } from './booking';

/**
 * The stay's price before discount and tax, so that a summary adds up. `subtotal` can't tell, as the discount may be in it or
 * not, but bookings without it are older ones, which name only the rooms' part.
 */
export function baseAmount(booking: Booking): Amount | null | undefined {
  const { subtotal, discountAmount, taxAmount, totalRoomAmount, roomRate } = booking;
  const total = booking.totalAmount ?? booking.grandTotal;
  const base = paiseOf(total) - paiseOf(taxAmount) + paiseOf(discountAmount);
  if (subtotal != null && total != null && base > 0) return base / 100;
  // Amounts can come as texts, of which "0.00" is as empty as 0.
  return [totalRoomAmount, roomRate].find((amount) => amountOf(amount) !== 0) ?? total;
}

/** Why a booking isn't cancelled: money that came in since it was shown may have to go back. */
export function paidMeanwhile(latest: Booking, shown: Booking): string | null {
  const more = paiseOf(latest.amountPaid) - paiseOf(shown.amountPaid);
  if (more <= 0) return null;
  const paid = formatCurrency(more / 100, latest.currency);
  return `Nothing was cancelled: ${paid} has been paid meanwhile. Look at the refund, then cancel.`;
}

/** Told to whoever cancels a booking for its hotel. */
export const paidNote = ({ amountPaid, currency }: Booking): string | undefined =>
  paiseOf(amountPaid) > 0
    ? `${formatCurrency(amountPaid, currency)} has been paid for this booking.`
    : undefined;

/** How to reach somebody, as far as it is known: each in a line of its own, as both seldom fit into one. */
export const contactLines = ({ email, phone }: Pick<GuestDetail, 'email' | 'phone'>): string =>
  [email && `✉️ ${email}`, phone && `📞\u00a0${phone}`].filter(Boolean).join('\n');

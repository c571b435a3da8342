/*
 * Turns a booking into the data of a tax invoice, and that into plain text for sharing.
 * buildTaxInvoice takes the amounts from stayAmounts, hands the tax on to taxOf for its rows and
 * rate label, and fills the gaps with fallbacks. Sums and splits are done in whole paise and
 * divided by 100 at the end, so that rounding can't creep in between. The functions keep no state
 * and leave the booking as it is.
 */
import { amountOf, paiseOf, type Amount } from '@/core/domain/amount';
import type { Booking } from '@/core/domain/bookings/booking';
import { BookingStatus } from '@/core/domain/enums';
import { lookUp } from '@/core/domain/look-up';
import { personName } from '@/core/format/words';
import { costsNothing } from '@/core/payment/payment-rules';
import type { Tone } from '@/core/ui/tones';

// The GST invoice from a hotel to the agency that booked, made from the booking itself.

/** Bookings that have an invoice. */
export const INVOICE_STATUSES = [BookingStatus.CONFIRMED, BookingStatus.COMPLETED] as const;

type PaymentText = { text: string; tone: Tone };

const REFUND_TEXT: Record<string, PaymentText> = {
  refunded: { text: 'Refunded', tone: 'neutral' },
  partially_refunded: { text: 'Partly refunded', tone: 'neutral' },
  refund_pending: { text: 'Refund on its way', tone: 'neutral' },
};

/** For a booking that waits for no payment. */
export function nothingDueText(booking: Booking): PaymentText | undefined {
  // Comes before the status, so a booking that costs nothing reads "Nothing due" whatever its
  // payment status.
  if (costsNothing(booking)) return { text: 'Nothing due', tone: 'success' };
  return lookUp(REFUND_TEXT, booking.paymentStatus ?? '');
}

/**
 * Consulted after nothingDueText. A status in neither table gets its text in buildTaxInvoice,
 * which looks at the UTR.
 */
export const INVOICE_PAYMENT_TEXT: Record<string, PaymentText> = {
  paid: { text: 'Settled & verified', tone: 'success' },
  partially_paid: { text: 'Partially paid (deposit)', tone: 'warning' },
  failed: { text: 'Verification rejected', tone: 'danger' },
};

export interface TaxInvoice {
  invoiceNumber: string;
  /** An instant. */
  invoiceDate: string | null;
  currency: string;
  supplier: {
    hotelName: string;
    legalName: string;
    address: string;
    taxId: string;
    pan: string;
    state: string;
    stateCode: string;
  };
  recipient: { name: string; gstin: string; address: string; placeOfSupply: string };
  stay: {
    reference: string;
    checkIn: string;
    checkOut: string;
    nights: number;
    rooms: number;
    roomType: string;
  };
  payment: { method: string; status: string; tone: Tone; utr: string | null };
  sacCode: string;
  taxRateLabel: string;
  amounts: StayAmounts;
  taxRows: TaxRow[];
}

interface StayAmounts {
  /** After discount and with tax. */
  total: number;
  tax: number;
  discount: number;
  /**
   * After the discount and before tax, and not below 0.
   */
  taxable: number;
  /** The taxable value before the discount. */
  gross: number;
}

interface TaxRow {
  label: string;
  amount: number;
}

export function stayAmounts(booking: Booking): StayAmounts {
  // Subtracted in paise because decimal fractions are inexact as floats: 118000 - 18000 = 100000
  // paise, or 1000. Should the tax exceed the total, the result stays at 0.
  const taxable = Math.max(0, paiseOf(booking.totalAmount) - paiseOf(booking.taxAmount));
  return {
    total: amountOf(booking.totalAmount),
    tax: amountOf(booking.taxAmount),
    discount: amountOf(booking.discountAmount),
    taxable: taxable / 100,
    gross: (taxable + paiseOf(booking.discountAmount)) / 100,
  };
}

/** Central and state tax are halves of one tax, and an odd paisa is the centre's: together they are what was paid. */
function halves(tax: Amount): [central: number, state: number] {
  const paise = paiseOf(tax);
  // 100.01 is 10001 paise: the centre gets 5001 and the state the remaining 5000. Rounding both
  // halves would give 5001 twice, one paisa too much.
  const central = Math.round(paise / 2);
  return [central / 100, (paise - central) / 100];
}

/**
 * Domestic tax is one IGST row between states and a CGST and SGST pair within one, repeated for
 * each slab when there are several. Abroad there is a single row for the whole tax.
 */
function taxOf(booking: Booking, tax: number): { rows: TaxRow[]; rateLabel: string } {
  const breakdown = booking.metadata.taxBreakdown;
  // A stored isDomestic wins, even when it is false for a hotel in India. The country is compared
  // only when the breakdown leaves the question open.
  const isDomestic = breakdown.isDomestic ?? booking.hotel.country.toLowerCase() === 'india';
  const slabs = breakdown.gstSlabs;
  const rates = slabs.map(({ ratePercent }) => `${ratePercent}%`).join(' / ');

  // With two or more slabs, each row states its own base and takes its amount from its slab; the
  // tax argument and taxPercent play no part. A slab of 12% on 1000 with a tax of 120 gives two
  // rows of 6% and 60 each.
  if (isDomestic && slabs.length >= 2) {
    const rows = slabs.flatMap(({ ratePercent, taxableAmount, taxAmount }) => {
      const base = ` on ${amountOf(taxableAmount).toFixed(2)}`;
      if (breakdown.isInterState) {
        return { label: `IGST (${ratePercent}%${base})`, amount: amountOf(taxAmount) };
      }
      const [central, state] = halves(taxAmount);
      return [
        { label: `CGST (${ratePercent / 2}%${base})`, amount: central },
        { label: `SGST (${ratePercent / 2}%${base})`, amount: state },
      ];
    });
    return { rows, rateLabel: rates };
  }

  // The booking's own percentage goes first, then the first slab's, then a default of 18 in India
  // and 5 abroad. Because of ??, a stored 0 counts as a rate.
  const rate = Number(booking.metadata.taxPercent ?? slabs[0]?.ratePercent ?? (isDomestic ? 18 : 5));
  // Domestic bookings with several slabs have returned above, so the joined form, such as "12% /
  // 18%", is for foreign ones without a percentage of their own.
  const rateLabel = slabs.length >= 2 && booking.metadata.taxPercent == null ? rates : `${rate}%`;
  if (!isDomestic) return { rows: [{ label: `VAT / Lodging Tax (${rateLabel})`, amount: tax }], rateLabel };
  if (breakdown.isInterState) {
    // A stored amount goes before the one worked out from the booking.
    return { rows: [{ label: `IGST (${rate}%)`, amount: amountOf(breakdown.igstAmount ?? tax) }], rateLabel };
  }
  const [central, state] = halves(tax);
  // Each half falls back by itself: one may be as stored and the other computed.
  const rows = [
    { label: `CGST (${rate / 2}%)`, amount: amountOf(breakdown.cgstAmount ?? central) },
    { label: `SGST (${rate / 2}%)`, amount: amountOf(breakdown.sgstAmount ?? state) },
  ];
  return { rows, rateLabel };
}

/** What the booking doesn't say has its stand-in, so that every booking has an invoice. */
export function buildTaxInvoice(booking: Booking): TaxInvoice {
  // Most fallbacks below use ||, so an empty string is replaced just like a missing value. The
  // nested records, such as metadata, hotel.taxInfo and travelAgent, are read without a check and
  // must be present.
  const { hotel, metadata, travelAgent } = booking;
  const { taxInfo } = hotel;
  // The first guest stands for the party. With an empty list there is no guest, and the name falls
  // through to "Direct Guest" if no company is known either.
  const [guest] = booking.guestDetails;
  const guestName = guest ? personName(guest) : '';
  const amounts = stayAmounts(booking);
  const { rows: taxRows, rateLabel: taxRateLabel } = taxOf(booking, amounts.tax);
  // The order matters: free or refunded first, then a known payment status, and last the UTR,
  // which shows that a transfer was reported but not yet settled.
  const payment = nothingDueText(booking) ??
    lookUp(INVOICE_PAYMENT_TEXT, booking.paymentStatus ?? '') ?? {
      text: metadata.utrNumber ? 'Pending verification' : 'Payment pending',
      tone: 'warning',
    };

  return {
    invoiceNumber: `INV-${booking.bookingReference}`,
    invoiceDate: booking.confirmedAt || booking.createdAt || null,
    currency: booking.currency || 'INR',
    supplier: {
      hotelName: hotel.name || 'Talvor Partner Hotel',
      legalName: taxInfo.legalName || hotel.name || 'Talvor Razedo Partner',
      address: [hotel.addressLine1, hotel.city, hotel.state, hotel.country, hotel.postalCode]
        .filter(Boolean)
        .join(', '),
      taxId: taxInfo.gstin || taxInfo.taxId || 'Not Registered',
      pan: taxInfo.pan || '—',
      state: hotel.state || '—',
      stateCode: taxInfo.stateCode || '—',
    },
    recipient: {
      name: metadata.companyName || travelAgent.companyName || guestName || 'Direct Guest',
      gstin: metadata.gstin || metadata.taxId || travelAgent.metadata.gstin || 'Unregistered / B2C',
      address: metadata.billingAddress || travelAgent.metadata.billingAddress || '—',
      placeOfSupply: metadata.placeOfSupply || `${hotel.city}, ${hotel.state || hotel.country}`,
    },
    stay: {
      reference: booking.bookingReference,
      checkIn: booking.checkInDate,
      checkOut: booking.checkOutDate,
      nights: amountOf(booking.nightsCount),
      rooms: amountOf(booking.numRooms),
      roomType: booking.room.roomType || booking.roomType || 'Standard Room',
    },
    payment: {
      method: metadata.paymentMethod.toUpperCase() || '—',
      status: payment.text,
      tone: payment.tone,
      utr: metadata.utrNumber || null,
    },
    sacCode: metadata.taxBreakdown.sacCode || taxInfo.sacCode || '996311',
    taxRateLabel,
    amounts,
    taxRows,
  };
}

/**
 * The caller supplies the number format, so the text can match its screen. There is a line for
 * each tax row, so the length varies with the slabs.
 */
export function invoiceShareText(invoice: TaxInvoice, format: (amount: number) => string): string {
  const { supplier, stay, recipient, amounts } = invoice;
  const length = `${stay.nights} night(s), ${stay.rooms} room(s)`;
  return [
    `Tax invoice ${invoice.invoiceNumber}`,
    `${supplier.hotelName} · GSTIN ${supplier.taxId}`,
    `Booking ${stay.reference}: ${stay.checkIn} → ${stay.checkOut} (${length})`,
    `Billed to ${recipient.name} (${recipient.gstin})`,
    `Taxable ${format(amounts.taxable)}`,
    ...invoice.taxRows.map((row) => `${row.label}: ${format(row.amount)}`),
    `Total ${format(amounts.total)}`,
  ].join('\n');
}

import type { Sent } from '@/core/api/replies';
import type { Booking, BookingMetadata } from '@/core/domain/bookings/booking';
import { bookingOf } from '@/core/testing/records';
import { buildTaxInvoice, invoiceShareText, stayAmounts } from './tax-invoice-rules';

/**
 * The total includes the tax, so the taxable value is 1180 - 180 = 1000. Amounts are strings here
 * and numbers in some cases below, and both must work.
 */
const booking: Sent<Booking> = {
  id: 'b1',
  bookingReference: 'TLV-1',
  checkInDate: '2026-10-05',
  checkOutDate: '2026-10-07',
  nightsCount: 2,
  numRooms: 1,
  totalAmount: '1180.00',
  taxAmount: '180.00',
  hotel: { name: 'The Haveli', city: 'Jaipur', state: 'Rajasthan', country: 'India' },
};

/**
 * Puts the rate label first and then each row as "label amount", so that one array shows the whole
 * tax outcome.
 */
const taxed = (metadata: Sent<BookingMetadata>, change: Sent<Booking> = {}) => {
  const invoice = buildTaxInvoice(bookingOf({ ...booking, ...change, metadata }));
  return [invoice.taxRateLabel, ...invoice.taxRows.map(({ label, amount }) => `${label} ${amount}`)];
};

const slab = (ratePercent: number, taxableAmount: number, taxAmount: number) => ({
  ratePercent,
  taxableAmount,
  taxAmount,
});
/**
 * 360.01 is an odd number of paise, 36001, so the second slab also tests the split: 18001 and
 * 18000.
 */
const gstSlabs = [slab(12, 1000, 120), slab(18, 2000, 360.01)];
/**
 * Another country and no isDomestic in the breakdown: the country alone has to make it foreign.
 */
const abroad = { hotel: { ...booking.hotel, country: 'Nepal' } };

// Each entry has a name, the actual rows and the expected ones. With a single slab, the slab gives
// the rate but the amounts still come from the booking's tax of 180, hence 90 and 90 at 5%. The
// odd paisa case splits 10001 paise into 5001 and 5000.
test.each<[string, string[], string[]]>([
  ['in India', taxed({}), ['18%', 'CGST (9%) 90', 'SGST (9%) 90']],
  ['with an odd paisa', taxed({}, { taxAmount: 100.01 }), ['18%', 'CGST (9%) 50.01', 'SGST (9%) 50']],
  [
    'with stored halves',
    taxed({ taxBreakdown: { cgstAmount: '90.01', sgstAmount: 89.99 } }),
    ['18%', 'CGST (9%) 90.01', 'SGST (9%) 89.99'],
  ],
  ['between states', taxed({ taxBreakdown: { isInterState: true } }), ['18%', 'IGST (18%) 180']],
  [
    'at a single slab',
    taxed({ taxBreakdown: { gstSlabs: [slab(5, 1000, 50)] } }),
    ['5%', 'CGST (2.5%) 90', 'SGST (2.5%) 90'],
  ],
  [
    'at two slabs',
    taxed({ taxBreakdown: { gstSlabs } }),
    [
      '12% / 18%',
      'CGST (6% on 1000.00) 60',
      'SGST (6% on 1000.00) 60',
      'CGST (9% on 2000.00) 180.01',
      'SGST (9% on 2000.00) 180',
    ],
  ],
  [
    'at two slabs between states',
    taxed({ taxBreakdown: { gstSlabs, isInterState: true } }),
    ['12% / 18%', 'IGST (12% on 1000.00) 120', 'IGST (18% on 2000.00) 360.01'],
  ],
  ['abroad', taxed({}, abroad), ['5%', 'VAT / Lodging Tax (5%) 180']],
  [
    'abroad at the rate of its breakdown',
    taxed({ taxBreakdown: { isDomestic: false, gstSlabs: [slab(18, 1000, 180)] } }, abroad),
    ['18%', 'VAT / Lodging Tax (18%) 180'],
  ],
  [
    'abroad at two rates',
    taxed({ taxBreakdown: { isDomestic: false, gstSlabs } }, abroad),
    ['12% / 18%', 'VAT / Lodging Tax (12% / 18%) 180'],
  ],
  [
    'abroad at a rate of its own, whatever the hotel’s country',
    taxed({ taxPercent: 10, taxBreakdown: { isDomestic: false, gstSlabs } }),
    ['10%', 'VAT / Lodging Tax (10%) 180'],
  ],
])('the tax of a stay %s', (_, rows, expected) => {
  expect(rows).toEqual(expected);
});

test('the total is read as discounted and with tax', () => {
  // The discount is added back to the taxable value: 1000 + 200 = 1200 gross.
  expect(stayAmounts(bookingOf({ ...booking, discountAmount: '200' }))).toEqual({
    total: 1180,
    tax: 180,
    discount: 200,
    taxable: 1000,
    gross: 1200,
  });
  // Tax above the total would make -20, which is held at 0.
  expect(stayAmounts(bookingOf({ totalAmount: 100, taxAmount: 120 })).taxable).toBe(0);
});

test('an invoice can be made of next to nothing', () => {
  expect(buildTaxInvoice(bookingOf({}))).toMatchObject({
    invoiceNumber: 'INV-',
    invoiceDate: null,
    currency: 'INR',
    supplier: {
      hotelName: 'Talvor Partner Hotel',
      legalName: 'Talvor Razedo Partner',
      address: '',
      pan: '—',
    },
    recipient: { name: 'Direct Guest', gstin: 'Unregistered / B2C', placeOfSupply: ', ' },
    payment: { method: '—', status: 'Payment pending', utr: null },
    sacCode: '996311',
  });
});

test('the booking’s own company goes before the agency, and that before the guest', () => {
  const guestDetails = [{ firstName: 'Ananya', lastName: 'Iyer' }];
  const travelAgent = { companyName: 'Zaidi Travels', metadata: { gstin: 'G1' } };
  // Returns name and tax number together, since both must move to the same party as the booking
  // gains an agency and then a company of its own.
  const recipient = (change: Sent<Booking>) => {
    const { name, gstin } = buildTaxInvoice(bookingOf({ ...booking, guestDetails, ...change })).recipient;
    return [name, gstin];
  };
  expect(recipient({})).toEqual(['Ananya Iyer', 'Unregistered / B2C']);
  expect(recipient({ travelAgent })).toEqual(['Zaidi Travels', 'G1']);
  // The company has a taxId and no gstin, so the taxId stands in before the agency's G1 is tried.
  expect(recipient({ travelAgent, metadata: { companyName: 'Acme', taxId: 'T1' } })).toEqual(['Acme', 'T1']);
});

test('a refund reads as one, a transfer as being verified, and a payment method in capitals', () => {
  const metadata = { paymentMethod: 'bank_transfer', utrNumber: 'U1' };
  // No payment status matches here, so the UTR alone makes the payment read as waiting for
  // verification.
  const transfer = bookingOf({ ...booking, metadata: { utrNumber: 'U1' } });
  expect(buildTaxInvoice(transfer).payment.status).toBe('Pending verification');
  // The same UTR must not hide the refund: refund texts are looked up first.
  expect(buildTaxInvoice(bookingOf({ ...booking, paymentStatus: 'refunded', metadata })).payment).toEqual({
    method: 'BANK_TRANSFER',
    status: 'Refunded',
    tone: 'neutral',
    utr: 'U1',
  });
});

test('the invoice as a text', () => {
  // The formatter is passed in, so the expected text doesn't depend on a locale or currency
  // symbol.
  expect(invoiceShareText(buildTaxInvoice(bookingOf(booking)), (amount) => amount.toFixed(2))).toBe(
    `Tax invoice INV-TLV-1
The Haveli · GSTIN Not Registered
Booking TLV-1: 2026-10-05 → 2026-10-07 (2 night(s), 1 room(s))
Billed to Direct Guest (Unregistered / B2C)
Taxable 1000.00
CGST (9%): 90.00
SGST (9%): 90.00
Total 1180.00`,
  );
});

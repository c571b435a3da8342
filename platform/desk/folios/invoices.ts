import type { FolioInvoice, FolioInvoiceLine } from '../../../src/ops/core/records/folio';
import type { HotelRecord } from '../../hotels/hotel-types';
import type { SettingsRecord } from '../../hotels/settings';
import { sumOf, toPaise } from '../../money';
import { folioTotals } from './folio-lines';
import type { FolioLineRecord, FolioRecord } from './folio-types';

/** India's financial year begins in April: "2627" from April 2026 on. */
function financialYear(date: string): string {
  const year = Number(date.slice(2, 4)) - (date.slice(5, 7) < '04' ? 1 : 0);
  return `${String(year).padStart(2, '0')}${String(year + 1).padStart(2, '0')}`;
}

export const invoiceNumber = (prefix: string, date: string, number: number) =>
  `${prefix}${financialYear(date)}/${String(number).padStart(5, '0')}`;

function invoiceLine(line: FolioLineRecord): FolioInvoiceLine {
  return {
    description: line.description,
    category: line.category,
    serviceDate: line.serviceDate,
    net: toPaise(line.amount - line.taxAmount),
    taxPercent: line.taxPercent,
    tax: line.taxAmount,
    gross: line.amount,
  };
}

/** The bill as a tax invoice, or its allowances as a credit note. */
export function invoiceOf(
  folio: FolioRecord,
  hotel: HotelRecord,
  { legalName, gstin }: SettingsRecord,
  invoice: Pick<FolioInvoice, 'id' | 'invoiceNumber' | 'issueDate'> & { kind: 'tax_invoice' | 'credit_note' },
  buyerGstin: string | null = null,
): FolioInvoice {
  const isCredit = invoice.kind === 'credit_note';
  const lines = folio.lines
    .filter(({ kind }) => kind === (isCredit ? 'allowance' : 'charge'))
    .map(invoiceLine);
  return {
    ...invoice,
    status: 'issued',
    currency: folio.currency,
    seller: {
      name: legalName || hotel.name,
      address: [hotel.addressLine1, hotel.city, hotel.state, hotel.postalCode].filter(Boolean).join(', '),
      gstin,
    },
    billTo: { name: folio.billToName, gstin: buyerGstin },
    lines,
    netTotal: sumOf(lines.map(({ net }) => Number(net))),
    taxTotal: sumOf(lines.map(({ tax }) => Number(tax))),
    grossTotal: sumOf(lines.map(({ gross }) => Number(gross))),
    paidTotal: isCredit ? 0 : folioTotals(folio).creditsTotal,
  };
}

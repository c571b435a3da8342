import type { Gaps } from '@/core/api/replies';
import type { Amount } from '@/core/domain/amount';

/** One bill window of a stay, or of a guest without one. */
export interface Folio {
  id: string;
  folioNumber: string;
  /** "guest"; "company" for a company's room bill, which the guest doesn't see; others exist. */
  type: string;
  status: 'open' | 'closed';
  /** Above zero while money is owed. */
  balance: Amount;
  chargesTotal: Amount;
  creditsTotal?: Amount | null;
  currency?: string | null;
  billToName?: string | null;
  /** Missing for a walk-in. */
  stayId?: string | null;
  createdAt: string;
}

export interface FolioLine {
  id: string;
  /** "charge", "payment" or "allowance"; any other counts as a charge. */
  kind: string;
  category: string;
  description: string;
  /** The size only: the sign comes from `kind`. */
  amount: Amount;
  /** How much of a charge has been reversed. */
  reversedAmount?: Amount | null;
  /** "YYYY-MM-DD", as is `businessDate`, the day it was posted on. */
  serviceDate?: string | null;
  businessDate: string;
  paymentMethod?: string | null;
  /** The GST in the line. */
  taxAmount?: Amount | null;
  taxPercent?: Amount | null;
}

/** A tax invoice or a credit note. */
export interface FolioInvoice {
  id: string;
  invoiceNumber: string;
  /** "credit_note"; any other is a tax invoice. */
  kind?: string | null;
  /** "YYYY-MM-DD". */
  issueDate: string;
  /** "issued" while in force; "cancelled" ones stay on record for GST; others exist. */
  status: string;
  currency?: string | null;
  seller: InvoiceParty;
  billTo: InvoiceParty;
  lines: FolioInvoiceLine[];
  /** The taxable value. */
  netTotal: Amount;
  /** GST. */
  taxTotal: Amount;
  grossTotal: Amount;
  paidTotal?: Amount | null;
}

export interface InvoiceParty {
  name?: string | null;
  address?: string | null;
  gstin?: string | null;
}

export interface FolioInvoiceLine {
  description: string;
  category: string;
  serviceDate?: string | null;
  net: Amount;
  taxPercent?: Amount | null;
  tax: Amount;
  gross: Amount;
}

export const invoiceGaps: Gaps<FolioInvoice> = {
  seller: {},
  billTo: {},
  lines: [{ description: '', category: '' }],
};

/** A folio of the same stay. */
export type FolioWindow = Pick<Folio, 'id' | 'type' | 'folioNumber' | 'balance'>;

export interface FolioDetail {
  folio: Folio;
  lines: FolioLine[];
  invoices: FolioInvoice[];
  /** Every folio of the stay, this one included. */
  windows: FolioWindow[];
}

export const folioDetailGaps: Gaps<FolioDetail> = {
  folio: {},
  lines: [{ description: '', category: '' }],
  invoices: [invoiceGaps],
  windows: [{}],
};

export type DeskPaymentMethod = 'cash' | 'card' | 'upi' | 'bank_transfer';

export interface FolioPayment {
  amount: number;
  method: DeskPaymentMethod;
  reference?: string;
  /** The same key on every attempt keeps a repeated request from paying twice. */
  idempotencyKey: string;
}

import type { FolioInvoice } from '../../../src/ops/core/records/folio';

export interface FolioLineRecord {
  id: string;
  kind: 'charge' | 'payment' | 'allowance';
  /** "room", "food" and so on: reports add up by it. */
  category: string;
  description: string;
  /** With tax, never below zero: the kind tells the side. */
  amount: number;
  taxAmount: number;
  taxPercent: number;
  /** How much of a charge was taken back. The allowance that does so is a line of its own. */
  reversedAmount: number;
  serviceDate: string;
  businessDate: string;
  paymentMethod: string | null;
  /** The order, night or booking that it comes from. */
  ref: string | null;
}

/** One bill. What is owed follows from its lines. */
export interface FolioRecord {
  id: string;
  hotelId: string;
  folioNumber: string;
  type: 'guest' | 'company' | 'agent';
  status: 'open' | 'closed';
  currency: string;
  billToName: string;
  /** Null for a guest without a stay. */
  stayId: string | null;
  createdAt: string;
  lines: FolioLineRecord[];
  invoices: FolioInvoice[];
}

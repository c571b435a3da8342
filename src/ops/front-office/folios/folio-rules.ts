import { amountOf, type Amount } from '@/core/domain/amount';
import { label, shortDate } from '@/core/format/display';
import type { Tone } from '@/core/ui/tones';
import type { FolioInvoice, FolioInvoiceLine, FolioLine, InvoiceParty } from '../../core/records/folio';

type SignedLine = Pick<FolioLine, 'kind' | 'amount'>;

const toCents = (amount: number) => Math.round(amount * 100) / 100;

export function lineSign(kind: string | null | undefined): 1 | -1 {
  return kind === 'payment' || kind === 'allowance' ? -1 : 1;
}

/** What the line adds to the bill, whatever sign the amount came with. */
export function signedAmount(line: SignedLine): number {
  return lineSign(line.kind) * Math.abs(amountOf(line.amount));
}

export function isFullyReversed(line: SignedLine & Pick<FolioLine, 'reversedAmount'>): boolean {
  const amount = Math.abs(amountOf(line.amount));
  return line.kind === 'charge' && amount > 0 && Math.abs(amountOf(line.reversedAmount)) >= amount - 0.005;
}

/** "Charge · Laundry · 12 Jan · GST 18%" */
export function lineCaption(line: Omit<FolioLine, 'id' | 'description' | 'amount'>): string {
  return [
    label(line.kind),
    label(line.category),
    shortDate(line.serviceDate || line.businessDate),
    ...(line.paymentMethod ? [label(line.paymentMethod)] : []),
    ...(amountOf(line.taxAmount) !== 0 ? [`GST ${amountOf(line.taxPercent)}%`] : []),
  ].join(' · ');
}

/** Gives money back: nothing is due on it. */
export const isCreditNote = ({ kind }: Pick<FolioInvoice, 'kind'>): boolean => kind === 'credit_note';

export const documentName = (invoice: Pick<FolioInvoice, 'kind'>): string =>
  isCreditNote(invoice) ? 'Credit note' : 'Tax invoice';

export function invoiceTone(status: string): Tone {
  if (status === 'issued') return 'success';
  return status === 'cancelled' ? 'danger' : 'neutral';
}

/** "Food · 12 Jan · taxable ₹500 · GST 5% ₹25" */
export function invoiceLineCaption(
  { category, serviceDate, net, taxPercent, tax }: FolioInvoiceLine,
  format: (amount: Amount) => string,
): string {
  const date = serviceDate ? ` · ${shortDate(serviceDate)}` : '';
  return `${label(category)}${date} · taxable ${format(net)} · GST ${taxPercent ?? 0}% ${format(tax)}`;
}

/** The invoice in force. */
export function issuedInvoice(invoices: readonly FolioInvoice[]): FolioInvoice | undefined {
  return invoices.find((invoice) => invoice.status === 'issued');
}

/** Below zero when more than the total was paid. */
export function invoiceBalance(invoice: Pick<FolioInvoice, 'grossTotal' | 'paidTotal'>): number {
  return toCents(amountOf(invoice.grossTotal) - amountOf(invoice.paidTotal));
}

/** The largest first, without categories that come to nothing. */
export function chargesByCategory(
  lines: readonly (SignedLine & Pick<FolioLine, 'category'>)[],
): { category: string; total: number }[] {
  const totals = new Map<string, number>();
  for (const line of lines) {
    if (line.kind !== 'charge' && line.kind !== 'allowance') continue;
    totals.set(line.category, toCents((totals.get(line.category) ?? 0) + signedAmount(line)));
  }
  return [...totals]
    .map(([category, total]) => ({ category, total }))
    .filter(({ total }) => Math.abs(total) > 0.004)
    .sort((a, b) => b.total - a.total);
}

const partyText = ({ name, gstin }: InvoiceParty) => (name ?? '') + (gstin ? ` · GSTIN ${gstin}` : '');

/** The invoice written out for a message; `format` writes an amount in the invoice's currency. */
export function invoiceShareText(invoice: FolioInvoice, format: (amount: Amount) => string): string {
  const { netTotal, taxTotal, grossTotal, paidTotal } = invoice;
  const lines = [
    `${documentName(invoice)} ${invoice.invoiceNumber} (${invoice.issueDate})`,
    partyText(invoice.seller),
    `Bill to ${partyText(invoice.billTo)}`,
    ...invoice.lines.map((line) => `${line.description}: ${format(line.gross)}`),
    `Taxable ${format(netTotal)} · GST ${format(taxTotal)} · Total ${format(grossTotal)}`,
    isCreditNote(invoice)
      ? ''
      : `Paid ${format(paidTotal ?? 0)} · Balance ${format(invoiceBalance(invoice))}`,
    invoice.status === 'cancelled' ? 'CANCELLED' : '',
  ];
  return lines.filter(Boolean).join('\n');
}

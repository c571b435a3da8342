import type { ReactNode } from 'react';
import { amountOf, paiseOf, type Amount } from '@/core/domain/amount';
import { money } from '@/core/format/display';
import { Card } from '@/core/ui/cards/card';
import { FactRow } from '@/core/ui/cards/fact-row';
import { RecordCard } from '@/core/ui/cards/record-card';
import type { PurchaseOrderLine } from '../../core/records/purchasing';
import { qty, unitCostText } from '../quantity-rules';

interface PurchaseLineProps {
  line: Pick<
    PurchaseOrderLine,
    'description' | 'quantity' | 'unit' | 'unitPrice' | 'taxPercent' | 'lineNet' | 'lineTax'
  >;
  children?: ReactNode;
}

/** A line of a stored order or receipt. */
export function PurchaseLine({ line, children }: PurchaseLineProps) {
  const { description, quantity, unit, unitPrice, taxPercent, lineNet, lineTax } = line;
  return (
    <RecordCard
      title={description}
      right={money((paiseOf(lineNet) + paiseOf(lineTax)) / 100)}
      caption={`${qty(quantity, unit)} × ${unitCostText(unitPrice)} + ${amountOf(taxPercent)}% GST`}
    >
      {children}
    </RecordCard>
  );
}

interface PurchaseTotalsProps {
  totals: { subtotal: Amount; taxAmount: Amount; total: Amount };
  currency?: string;
}

export function PurchaseTotals({ totals, currency }: PurchaseTotalsProps) {
  return (
    <Card>
      <FactRow label="Before GST" value={money(totals.subtotal, currency)} />
      <FactRow label="GST" value={money(totals.taxAmount, currency)} />
      <FactRow label="Total" value={money(totals.total, currency)} strong />
    </Card>
  );
}

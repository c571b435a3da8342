import { label } from '@/core/format/display';
import { Pill } from '@/core/ui/cards/pill';
import type { PurchaseOrderStatus } from '../../core/service/closed-values';
import { PO_STATUS_TONE } from './purchase-order-rules';

export function OrderStatus({ status }: { status: PurchaseOrderStatus }) {
  return <Pill text={label(status)} tone={PO_STATUS_TONE[status] ?? 'neutral'} />;
}

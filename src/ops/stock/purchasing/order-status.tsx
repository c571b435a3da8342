import { label } from '@/core/format/display';
import { Pill } from '@/core/ui/cards/pill';
import { PO_STATUS_TONE } from './purchase-order-rules';
import type { PurchaseOrderStatus } from '../../core/service/closed-values';

export function OrderStatus({ status }: { status: PurchaseOrderStatus }) {
  return <Pill text={label(status)} tone={PO_STATUS_TONE[status] ?? 'neutral'} />;
}

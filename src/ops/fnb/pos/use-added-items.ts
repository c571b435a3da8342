import { useState } from 'react';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import type { Reading } from '@/core/query/reading';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { FnbOrderDetail } from '../../core/records/orders';
import { useRefreshFnb } from '../use-refresh-fnb';
import { useSameFunction } from '../use-same-function';
import { cartWithout, hasArrived, type PosCart } from './cart-rules';
import { buildAddItems } from './order-rules';

/**
 * Dishes for an order that is there already. The request has no key, and one without an answer can still arrive: the
 * next press looks for its dishes, and asks before it sends any again.
 */
export function useAddedItems(
  query: Reading<FnbOrderDetail>,
  { order }: FnbOrderDetail,
  /** `rest` is what was put into the cart after they had been sent. */
  onAdded: (fire: boolean, rest: PosCart) => void,
) {
  const { propertyId } = useOpenProperty();
  const write = useRecordWrites(query, useRefreshFnb(), ['food order', order.id, 'items'])(order.id);
  const [cart, setCart] = useState<PosCart>([]);
  const [fires, setFires] = useState(true);
  useStayWhile(write.isSending);

  const takeOut = useSameFunction(({ sent, fire }: { sent: PosCart; fire: boolean }) => {
    const rest = cartWithout(cart, sent);
    setCart(rest);
    onAdded(fire, rest);
  });

  function add(fire: boolean) {
    const body = buildAddItems(cart, fire);
    if (!body.ok) return write.refuse(body.error);
    setFires(fire);
    write.run(() => opsService.addItems(propertyId, order.id, body.value), {
      failed: 'The order was not placed',
      isDone: (now, before) => (before && hasArrived(cart, now.items, before.items)) || undefined,
      onDone: () => takeOut({ sent: cart, fire }),
    });
  }

  return {
    cart,
    fires,
    isLocked: write.isBusy,
    refuse: write.refuse,
    /** Whoever leaves now doesn't know whether the kitchen has them. */
    isUnsure: write.isUnsure || write.isOutdated,
    submission: write,
    onSave: add,
    onCart: setCart,
  };
}

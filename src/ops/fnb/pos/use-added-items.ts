import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { isUnanswered } from '@/core/format/api-error';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { readNow } from '@/core/query/read-now';
import type { Reading } from '@/core/query/reading';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { FnbOrderDetail } from '../../core/records/orders';
import { useRefreshFnb } from '../use-refresh-fnb';
import { hasArrived, type PosCart } from './cart-rules';
import { buildAddItems } from './order-rules';

interface Attempt {
  cart: PosCart;
  /** Whether it went to the kitchen: the next press may be the other button. */
  fire: boolean;
  /** The lines that the order had before. */
  known: string[];
}

/**
 * Dishes for an order that is there already. The request has no key, so after one without an answer the order itself
 * tells whether they have reached it; until it can be read, nothing is sent again.
 */
export function useAddedItems(
  query: Reading<FnbOrderDetail>,
  { order }: FnbOrderDetail,
  onAdded: (fire: boolean) => void,
) {
  const { propertyId } = useOpenProperty();
  const isInFront = useIsFocused();
  const write = useRecordWrites(query, useRefreshFnb())(order.id);
  const [cart, setCart] = useState<PosCart>([]);
  const [fires, setFires] = useState(true);
  /** Until it is known what has become of it. */
  const [sent, setSent] = useState<Attempt | null>(null);
  useStayWhile(write.isSending);

  function finish(fire: boolean) {
    setSent(null);
    setCart([]);
    onAdded(fire);
  }

  function add(fire: boolean) {
    const body = buildAddItems(cart, fire);
    if (!body.ok) return write.refuse(body.error);
    setFires(fire);
    let attempt = sent;
    write.run(
      async () => {
        const { items } = await readNow(query);
        // The attempt before can have arrived late.
        if (attempt && hasArrived(attempt.cart, items, attempt.known)) return;
        attempt = { cart, fire, known: items.map(({ id }) => id) };
        setSent(attempt);
        try {
          await opsService.addItems(propertyId, order.id, body.value);
        } catch (failure) {
          if (!isUnanswered(failure)) setSent(null);
          throw failure;
        }
      },
      {
        creates: true,
        failed: 'The order was not placed',
        isDone: ({ items }) => attempt !== null && hasArrived(attempt.cart, items, attempt.known),
        onDone: () => finish(attempt?.fire ?? fire),
      },
    );
  }

  // The order could only be read later, by "Retry" or because the app came back.
  const isThere =
    sent !== null && !write.isBusy && hasArrived(sent.cart, query.data?.items ?? [], sent.known);
  const tellLate = useEffectEvent(() => onAdded(sent?.fire ?? fires));
  useEffect(() => {
    if (isThere && isInFront) tellLate();
  }, [isThere, isInFront]);

  return {
    cart,
    fires,
    isLocked: write.isBusy || isThere,
    refuse: write.refuse,
    /** Whoever leaves now doesn't know whether the kitchen has them. */
    isUnsure: sent !== null && !isThere && !write.isSending,
    submission: { ...write, unanswered: null },
    onSave: add,
    onCart(changed: PosCart) {
      // Another cart than the one that was sent, and that has not arrived.
      setSent(null);
      setCart(changed);
    },
  };
}

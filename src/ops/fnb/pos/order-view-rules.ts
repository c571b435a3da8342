import { amountOf } from '@/core/domain/amount';
import { lookUp } from '@/core/domain/look-up';
import { label, minutesUntil, timeOrDay } from '@/core/format/display';
import { counted } from '@/core/format/words';
import type { Tone } from '@/core/ui/tones';
import type { FnbOrder, FnbOrderItem } from '../../core/records/orders';
import type { OrderAction } from './order-rules';

const BOARD_TONES: Readonly<Record<string, Tone>> = {
  open: 'neutral',
  in_kitchen: 'warning',
  ready: 'success',
  out_for_delivery: 'accent',
  served: 'info',
  cancelled: 'danger',
};
export const boardTone = ({ status }: Pick<FnbOrder, 'status'>): Tone =>
  lookUp(BOARD_TONES, status) ?? 'neutral';

const ORDER_TONES: Readonly<Record<string, Tone>> = {
  cancelled: 'danger',
  ready: 'success',
  in_kitchen: 'warning',
};
export const orderTone = ({ status }: Pick<FnbOrder, 'status'>): Tone =>
  lookUp(ORDER_TONES, status) ?? 'info';

/** Minutes that are left, negative when it is late; null once nobody waits for it. */
export function minutesToServe(order: Pick<FnbOrder, 'status' | 'promisedAt'>, now: number): number | null {
  const isOver = order.status === 'served' || order.status === 'cancelled';
  return isOver ? null : minutesUntil(order.promisedAt, now);
}

const ITEM_TONES: Readonly<Record<string, Tone>> = { fired: 'warning', ready: 'success', void: 'danger' };
export const itemTone = ({ status }: Pick<FnbOrderItem, 'status'>): Tone =>
  lookUp(ITEM_TONES, status) ?? 'neutral';

/** Cancelled, or with all its dishes taken off. */
export const costsNothing = ({ status, total }: Pick<FnbOrder, 'status' | 'total'>): boolean =>
  status === 'cancelled' || amountOf(total) <= 0;

type Payment = Pick<FnbOrder, 'status' | 'total' | 'settlement' | 'paymentMethod'>;

export function settlementPill(order: Payment): { text: string; tone: Tone } {
  const { settlement, paymentMethod } = order;
  if (settlement === 'unpaid') {
    return costsNothing(order)
      ? { text: 'Nothing due', tone: 'neutral' }
      : { text: 'Unpaid', tone: 'warning' };
  }
  const text = settlement === 'room_posted' ? 'Posted to room' : `Paid · ${label(paymentMethod)}`;
  return { text, tone: 'success' };
}

export function placedText(
  order: Pick<FnbOrder, 'createdAt' | 'guestName' | 'covers' | 'status' | 'promisedAt'>,
  now: number,
): string {
  const left = minutesToServe(order, now);
  return [
    `Placed ${timeOrDay(order.createdAt, now)}`,
    order.guestName,
    order.covers && counted(order.covers, 'cover'),
    left !== null && (left < 0 ? `${-left} min late` : `due in ${left} min`),
  ]
    .filter(Boolean)
    .join(' · ');
}

/** The one step that stands out: food goes out before the bill is settled. */
export function nextAction(
  actions: readonly OrderAction[],
  { status }: Pick<FnbOrder, 'status'>,
): OrderAction | undefined {
  const isOnItsWay = status === 'ready' || status === 'out_for_delivery';
  const order: OrderAction[] = isOnItsWay
    ? ['fire', 'dispatch', 'serve', 'settle']
    : ['fire', 'settle', 'dispatch', 'serve'];
  return order.find((action) => actions.includes(action));
}

import { amountOf } from '@/core/domain/amount';
import { refused, type BuildResult } from '@/core/domain/build-result';
import type { OrderLineInput } from '@/core/domain/operations/food';
import { can, PERMS, type OpsScope } from '@/core/domain/operations/ops-permissions';
import { wholeNumber } from '@/core/format/number-text';
import type { Outlet } from '../../core/records/menu';
import type {
  FnbOrder,
  FnbOrderItem,
  OrderChannel,
  PosAddItemsInput,
  PosOrderInput,
} from '../../core/records/orders';
import { MAX_LINES, MAX_QTY, type PosCart } from './cart-rules';
import type { ChosenRoom } from './room-rules';

export const CHANNELS: readonly { value: OrderChannel; label: string }[] = [
  { value: 'dine_in', label: 'Dine in' },
  { value: 'room_service', label: 'Room service' },
  { value: 'takeaway', label: 'Takeaway' },
];

/** The details of a new order as typed. Those of the other channels are kept, but not sent. */
export interface PosOrderDraft extends ChosenRoom {
  channel: OrderChannel;
  tableNumber: string;
  covers: string;
  guestName: string;
  notes: string;
}

export function emptyDraft(channel: OrderChannel = 'dine_in'): PosOrderDraft {
  return { channel, tableNumber: '', covers: '', roomUnitId: '', roomGuest: '', guestName: '', notes: '' };
}

export function channelsFor(outlet: Pick<Outlet, 'deliversToRooms'> | null | undefined) {
  return CHANNELS.filter(({ value }) => value !== 'room_service' || outlet?.deliversToRooms);
}

function buildLines(cart: PosCart): BuildResult<OrderLineInput[]> {
  if (cart.length === 0) return refused('Add at least one item.');
  if (cart.length > MAX_LINES) return refused(`At most ${MAX_LINES} lines per order.`);
  const lines = cart.map((line) => {
    const notes = line.notes.trim().slice(0, 255);
    return {
      menuItemId: line.item.id,
      quantity: Math.min(MAX_QTY, Math.max(1, Math.round(line.quantity))),
      modifierOptionIds: [...line.optionIds],
      ...(notes && { notes }),
    };
  });
  return { ok: true, value: lines };
}

type ChannelFields = Pick<PosOrderInput, 'tableNumber' | 'covers' | 'roomUnitId' | 'guestName'>;

/** Whom the order is for: what its channel needs. */
export function buildChannelFields(outlet: Outlet, draft: PosOrderDraft): BuildResult<ChannelFields> {
  switch (draft.channel) {
    case 'dine_in': {
      const tableNumber = draft.tableNumber.trim();
      if (!tableNumber) return refused('Enter a table number.', 'tableNumber');
      if (tableNumber.length > 20) return refused('The table number is too long.', 'tableNumber');
      if (!draft.covers.trim()) return { ok: true, value: { tableNumber } };
      const covers = wholeNumber(draft.covers, 1, 200);
      if (covers === null) return refused('Covers must be a whole number from 1 to 200.', 'covers');
      return { ok: true, value: { tableNumber, covers } };
    }
    case 'room_service': {
      if (!outlet.deliversToRooms) return refused(`${outlet.name} does not deliver to rooms.`);
      if (!draft.roomUnitId) return refused('Choose the guest’s room.');
      return { ok: true, value: { roomUnitId: draft.roomUnitId } };
    }
    case 'takeaway': {
      const guestName = draft.guestName.trim().slice(0, 200);
      return { ok: true, value: guestName ? { guestName } : {} };
    }
    default:
      return refused('Choose dine in, room service or takeaway.');
  }
}

export function buildOrder(
  outlet: Outlet,
  draft: PosOrderDraft,
  cart: PosCart,
  idempotencyKey: string,
  fire: boolean,
): BuildResult<PosOrderInput> {
  if (!outlet.isActive) return refused('This outlet is not taking orders.');
  const lines = buildLines(cart);
  if (!lines.ok) return lines;
  const fields = buildChannelFields(outlet, draft);
  if (!fields.ok) return fields;
  const notes = draft.notes.trim().slice(0, 1000);
  return {
    ok: true,
    value: {
      outletId: outlet.id,
      channel: draft.channel,
      items: lines.value,
      idempotencyKey,
      fire,
      ...(notes && { notes }),
      ...fields.value,
    },
  };
}

export function buildAddItems(cart: PosCart, fire: boolean): BuildResult<PosAddItemsInput> {
  const lines = buildLines(cart);
  return lines.ok ? { ok: true, value: { items: lines.value, fire } } : lines;
}

type OrderPlace = Pick<FnbOrder, 'channel' | 'roomNumber' | 'tableNumber' | 'guestName'>;

export function orderPlace(order: OrderPlace): string {
  if (order.channel === 'room_service') return `Room ${order.roomNumber || '—'}`;
  if (order.channel === 'dine_in') return `Table ${order.tableNumber || '—'}`;
  return order.guestName || 'Takeaway';
}

export function liveItems<Item extends Pick<FnbOrderItem, 'status'>>(
  items: readonly Item[] | undefined,
): Item[] {
  return (items ?? []).filter((item) => item.status !== 'void');
}

/** What the kitchen has by now and had not before, be it new on the order or held until then. */
export function firedSince(now: readonly FnbOrderItem[], before: readonly FnbOrderItem[]): FnbOrderItem[] {
  const isFired = ({ status }: FnbOrderItem) => status === 'fired' || status === 'ready';
  return now.filter((item) => isFired(item) && !before.some((one) => one.id === item.id && isFired(one)));
}

export function isOpenBill(order: Pick<FnbOrder, 'status' | 'settlement'>): boolean {
  return order.status !== 'cancelled' && order.settlement === 'unpaid';
}

export type OrderAction = 'add' | 'fire' | 'dispatch' | 'serve' | 'settle' | 'cancel' | 'void';

/** Food of a settled bill can still go out and be served. */
export function orderButtons(
  order: Pick<FnbOrder, 'channel' | 'status' | 'settlement' | 'total'>,
  items: readonly Pick<FnbOrderItem, 'status'>[],
  scope: OpsScope | null | undefined,
): OrderAction[] {
  const maySell = can(scope, PERMS.FNB_POS);
  const maySettle = can(scope, PERMS.FNB_SETTLE);
  const open = isOpenBill(order);
  const underWay = ['in_kitchen', 'ready', 'out_for_delivery'].includes(order.status);
  const offered: [OrderAction, boolean][] = [
    ['add', open && maySell],
    ['fire', open && maySell && items.some((item) => item.status === 'pending')],
    ['dispatch', maySell && order.channel === 'room_service' && order.status === 'ready'],
    ['serve', maySell && underWay],
    ['settle', open && maySettle && amountOf(order.total) > 0],
    ['cancel', open && maySettle],
    ['void', open && maySettle],
  ];
  return offered.filter(([, holds]) => holds).map(([action]) => action);
}

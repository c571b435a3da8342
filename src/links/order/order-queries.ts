import { keepPreviousData, queryOptions, type QueryClient } from '@tanstack/react-query';
import { PUBLIC_QUERY } from '@/core/query/public-reading';
import { guestStayStorage } from '@/core/session/storage';
import { cartItemsPayload, type GuestCart } from '../guest-cart-rules';
import { isStayToken } from '../link-token-rules';
import { qrItemsPayload, type LineNotes } from './cart/qr-cart-rules';
import type { QrOrder } from './order-records';
import { guestFnbQrService, type QuoteInput } from './order-service';
import { awaitingReceipt, isLiveQrOrder } from './tracking/qr-order-rules';

/** Begins every cache key of ordering by QR code. */
export const QR_KEY = 'fnb-qr';

const canChange = (order: QrOrder) => isLiveQrOrder(order) || awaitingReceipt(order);

export const qrMenuQuery = (token: string) =>
  queryOptions({
    queryKey: [QR_KEY, token, 'menu'],
    queryFn: () => guestFnbQrService.menu(token),
    refetchInterval: 5 * 60_000,
    ...PUBLIC_QUERY,
  });

/** The guest's own at this code. */
export const qrOrdersQuery = (token: string, userId: string | undefined) =>
  queryOptions({
    queryKey: [QR_KEY, token, 'orders', userId],
    queryFn: () => guestFnbQrService.myOrders(token),
    enabled: userId !== undefined,
    refetchInterval: ({ state }) => (state.data?.some(canChange) ? 8_000 : 30_000),
    retry: false,
  });

export const qrOrderQuery = (token: string, orderId: string) =>
  queryOptions({
    queryKey: [QR_KEY, token, 'order', orderId],
    queryFn: () => guestFnbQrService.order(token, orderId),
    refetchInterval: ({ state }) => (!state.data || canChange(state.data) ? 5_000 : false),
    retry: false,
  });

/** Staff can add to an order and take from it: each total is paid by its own QR code. */
export const qrPayQuery = (token: string, { id, total }: QrOrder) =>
  queryOptions({
    queryKey: [QR_KEY, token, 'pay', id, String(total)],
    queryFn: () => guestFnbQrService.payInfo(token, id),
  });

export const qrQuoteQuery = (token: string, place: QuoteInput, cart: GuestCart, notes: LineNotes) =>
  queryOptions({
    // Cooking notes cost nothing: typing one asks for no other price.
    queryKey: [QR_KEY, token, 'quote', place.fulfilment, JSON.stringify(cartItemsPayload(cart))],
    queryFn: () => guestFnbQrService.quote(token, place, qrItemsPayload(cart, notes)),
    placeholderData: keepPreviousData,
    retry: false,
  });

export function suggestionsQuery(token: string, cart: GuestCart) {
  const dishIds = [...new Set(cart.map(({ item }) => item.id))].sort();
  return queryOptions({
    queryKey: [QR_KEY, token, 'recs', dishIds.join()],
    queryFn: () => guestFnbQrService.recommendations(token, dishIds),
    enabled: dishIds.length > 0,
    placeholderData: keepPreviousData,
    staleTime: 60_000,
    retry: false,
  });
}

/** The token of the stay that is open on this phone; null without one. */
export async function readStayToken(): Promise<string | null> {
  const token = await guestStayStorage.get();
  return isStayToken(token) ? token : null;
}

export const stayTokenQuery = queryOptions({
  queryKey: [QR_KEY, 'stay'],
  queryFn: readStayToken,
});

export const foodOrdersQuery = queryOptions({
  queryKey: ['fnb-my-orders'],
  queryFn: () => guestFnbQrService.history(),
  refetchInterval: ({ state }) => (state.data?.some(awaitingReceipt) ? 8_000 : false),
  retry: false,
});

/** After anything that a guest has done to an order. */
export function refreshFoodOrders(cache: QueryClient, token?: string) {
  return Promise.all([
    cache.invalidateQueries({ queryKey: foodOrdersQuery.queryKey }),
    cache.invalidateQueries({ queryKey: token ? [QR_KEY, token] : [QR_KEY] }),
  ]);
}

/*
 * Turns what a guest does with a restaurant's food into API requests. Calls made through a QR code
 * live under the code's path, while a guest's own orders have a path that needs no code. Codes,
 * order ids and dish ids are checked while the path or body is being built, so a bad one rejects
 * the call before anything is sent. Most replies are read through recordOf or listOf, together
 * with the gap rules of the record where it has some.
 */
import { api, type ApiClient } from '@/core/api/api-client';
import { listOf, recordOf } from '@/core/api/replies';
import type { OrderLineInput, UpiPayInfo } from '@/core/domain/operations/food';
import { isUuid } from '@/core/domain/uuid';
import { InvalidOrderQrError, isOrderQrToken } from '../link-token-rules';
import type { CartQuote } from '../stay/stay-records';
import type { QrOrderInput } from './cart/qr-cart-rules';
import {
  foodOrderGaps,
  qrMenuGaps,
  qrOrderGaps,
  recommendationGaps,
  type GuestFoodOrder,
  type QrMenu,
  type QrOrder,
  type QrRecommendations,
} from './order-records';

/** What became of a suggested dish. */
export interface RecommendationEvent {
  menuItemId: string;
  /** The dish of the cart that it was paired with. */
  sourceItemId?: string;
  event: 'impression' | 'add';
}

/**
 * The dishes are a separate argument of quote, and neither the presence flag nor the idempotency
 * key is asked for.
 */
export type QuoteInput = Pick<QrOrderInput, 'fulfilment' | 'tableNumber' | 'stayAccessToken'>;

/**
 * Hands the id back so that it can stand inside a path or a map. Dish ids use it too, which is why
 * a bad dish also reads "Invalid order".
 */
function checkId(id: string): string {
  if (!isUuid(id)) throw new Error('Invalid order');
  return id;
}

const checkDishes = (items: readonly OrderLineInput[]) => items.forEach((item) => checkId(item.menuItemId));

/**
 * The code goes into the path unescaped, so every path with a code must be built here: "../auth"
 * throws instead of leading to another address.
 */
function codePath(token: string): string {
  if (!isOrderQrToken(token)) throw new InvalidOrderQrError();
  return `/fnb/qr/${token}`;
}

/**
 * The code is checked first, so a bad code with a bad order id reports the code.
 */
const orderPath = (token: string, orderId: string) => `${codePath(token)}/orders/${checkId(orderId)}`;
const ownOrderPath = (orderId: string) => `/fnb/my-orders/${checkId(orderId)}`;

/** Food ordered by a restaurant's QR code. Guests who are signed in order as such; the menu is open to everybody. */
export function createGuestFnbQrService(client: Pick<ApiClient, 'get' | 'post'>) {
  return {
    async menu(token: string): Promise<QrMenu> {
      return recordOf((await client.get<QrMenu>(`${codePath(token)}/menu`)).data, qrMenuGaps);
    },

    async quote(token: string, place: QuoteInput, items: OrderLineInput[]): Promise<CartQuote> {
      checkDishes(items);
      const { data } = await client.post<CartQuote>(`${codePath(token)}/quote`, { ...place, items });
      return recordOf(data, {});
    },

    async recommendations(token: string, dishIds: readonly string[]): Promise<QrRecommendations> {
      // Ids are checked before the cut, so one bad id fails the call even in 41st place. Repeats
      // go before the cut too, so they take up none of the 40 places.
      const itemIds = [...new Set(dishIds.map(checkId))].slice(0, 40);
      const path = `${codePath(token)}/recommendations`;
      return recordOf((await client.post<QrRecommendations>(path, { itemIds })).data, recommendationGaps);
    },

    async trackRecommendations(token: string, events: readonly RecommendationEvent[]): Promise<void> {
      // Unlike the other calls, a bad id here drops its event instead of failing the call.
      const known = events.filter(
        ({ menuItemId, sourceItemId }) =>
          isUuid(menuItemId) && (sourceItemId === undefined || isUuid(sourceItemId)),
      );
      // Returns before the code is looked at, so a call without usable events succeeds with any
      // code.
      if (known.length === 0) return;
      await client.post(`${codePath(token)}/recommendations/events`, { events: known.slice(0, 30) });
    },

    async placeOrder(token: string, order: QrOrderInput): Promise<QrOrder | undefined> {
      // Checked at run time as well, since a cast can get another value past the type. The checks
      // on the order all come before the one on the code.
      if (order.fulfilment !== 'dine_in' && order.fulfilment !== 'hotel_delivery') {
        throw new Error('Choose dine-in or room delivery');
      }
      if (order.fulfilment === 'dine_in' && order.presenceConfirmed !== true) {
        throw new Error('Presence confirmation is required');
      }
      if (order.fulfilment === 'hotel_delivery' && !order.stayAccessToken) {
        throw new Error('Open your stay to order to your room');
      }
      checkDishes(order.items);
      const { data } = await client.post<QrOrder>(`${codePath(token)}/orders`, order);
      // An empty reply is no failure: the order is there.
      return data ? recordOf(data, qrOrderGaps) : undefined;
    },

    async myOrders(token: string): Promise<QrOrder[]> {
      return listOf((await client.get<QrOrder[]>(`${codePath(token)}/orders`)).data, qrOrderGaps);
    },

    async order(token: string, orderId: string): Promise<QrOrder> {
      return recordOf((await client.get<QrOrder>(orderPath(token, orderId))).data, qrOrderGaps);
    },

    async payInfo(token: string, orderId: string): Promise<UpiPayInfo> {
      return recordOf((await client.get<UpiPayInfo>(`${orderPath(token, orderId)}/payment`)).data, {});
    },

    async submitUtr(token: string, orderId: string, utr: string): Promise<void> {
      await client.post(`${orderPath(token, orderId)}/payment-claim`, { utr });
    },

    /** The guest's orders at all hotels. */
    async history(): Promise<GuestFoodOrder[]> {
      return listOf((await client.get<GuestFoodOrder[]>('/fnb/my-orders')).data, foodOrderGaps);
    },

    async confirmReceived(orderId: string): Promise<void> {
      await client.post(`${ownOrderPath(orderId)}/received`);
    },

    async reportProblem(orderId: string, note: string): Promise<void> {
      const text = note.trim();
      // Counted after trimming: "  cold  " has four characters left and is refused.
      if (text.length < 5) throw new Error('Tell us what went wrong (at least 5 characters)');
      await client.post(`${ownOrderPath(orderId)}/problem`, { note: text.slice(0, 500) });
    },
  };
}

export const guestFnbQrService = createGuestFnbQrService(api);

/*
 * Makes the guest portal's calls for a stay and returns its records. No token is kept: the caller
 * passes one each time, and `get` and `post` turn it into the header and take the payload out of
 * the envelope. Ids are checked before the token, and both before anything is sent. Most replies
 * then pass through recordOf or listOf with the gaps of their record. Orders and payments switch
 * to a form when a file has to travel with them; submitPayment uses a form even without one.
 */
import type { AxiosInstance, AxiosResponse } from 'axios';
import type { ApiEnvelope } from '@/core/api/api-client';
import { listOf, recordOf } from '@/core/api/replies';
import { appendFile } from '@/core/device/form-file';
import type { OrderLineInput, UpiPayInfo } from '@/core/domain/operations/food';
import { pathId } from '@/core/domain/uuid';
import type { PickedImage } from '@/core/photos/photo-rules';
import { createLinkClient } from '../link-client';
import { InvalidStayLinkError, isStayToken } from '../link-token-rules';
import {
  guestBillGaps,
  guestOrderGaps,
  guestRequestGaps,
  guestStayGaps,
  outletMenuGaps,
  type CartQuote,
  type GuestBill,
  type GuestOutletMenu,
  type GuestPortalOrder,
  type GuestPortalOrderInput,
  type GuestPortalStay,
  type GuestRequest,
} from './stay-records';
import type { GuestRequestInput } from './stay-rules';

/**
 * The order in the path says where the dishes go, so no outlet is sent.
 */
type AddedItemsInput = Omit<GuestPortalOrderInput, 'outletId'>;

/** The only thing that lets a guest in: no user is signed in here. */
function guestAccess(token: string) {
  // This runs inside the async `get` and `post`, so a bad token reaches the caller as a rejected
  // promise, even from requestCheckout, which is not async itself.
  if (!isStayToken(token)) throw new InvalidStayLinkError();
  return { headers: { Authorization: `Guest ${token}` } };
}

/**
 * Called only for its throw: one malformed id stops the whole cart. An empty list passes.
 */
const checkDishes = (items: readonly OrderLineInput[]) => items.forEach((item) => pathId(item.menuItemId));

async function orderForm(order: object, proof: PickedImage): Promise<FormData> {
  const form = new FormData();
  for (const [name, value] of Object.entries(order)) {
    // Without the null check a missing field would be sent as the text "undefined". Zero and an
    // empty string still go out; `items` becomes JSON and 242.55 becomes "242.55".
    if (value != null) form.append(name, typeof value === 'object' ? JSON.stringify(value) : String(value));
  }
  // Awaited, so that the form is not returned before the file is in it.
  await appendFile(form, 'proof', proof);
  return form;
}

type Reply<Data> = AxiosResponse<Partial<ApiEnvelope<Data | null>> | undefined>;

/** An empty reply is no failure: the order is there. */
const placed = (order: GuestPortalOrder | null | undefined) =>
  order ? recordOf(order, guestOrderGaps) : undefined;

export function createGuestStayService(http: Pick<AxiosInstance, 'get' | 'post'>) {
  // `Data` is the caller's claim about the payload; nothing checks it here. An empty reply gives
  // undefined.
  async function get<Data>(token: string, path: string): Promise<Data | null | undefined> {
    const { data }: Reply<Data> = await http.get(`/guest-portal${path}`, guestAccess(token));
    return data?.data;
  }

  async function post<Data>(
    token: string,
    path: string,
    body: object = {},
  ): Promise<Data | null | undefined> {
    // No content type is set, because a form needs one with its boundary, which the transport
    // writes.
    const { data }: Reply<Data> = await http.post(`/guest-portal${path}`, body, guestAccess(token));
    return data?.data;
  }

  return {
    me: async (token: string) => recordOf(await get<GuestPortalStay>(token, '/me'), guestStayGaps),

    menu: async (token: string) => listOf(await get<GuestOutletMenu[]>(token, '/menu'), outletMenuGaps),

    orders: async (token: string) => listOf(await get<GuestPortalOrder[]>(token, '/orders'), guestOrderGaps),

    async quote(token: string, outletId: string, items: OrderLineInput[]): Promise<CartQuote> {
      checkDishes(items);
      const cart = { outletId: pathId(outletId), items };
      return recordOf(await post<CartQuote>(token, '/orders/quote', cart), {});
    },

    /** Gives the order, unless the reply leaves it out. */
    async placeOrder(
      token: string,
      order: GuestPortalOrderInput,
      proof?: PickedImage | null,
    ): Promise<GuestPortalOrder | undefined> {
      // The outlet's id travels in the body, so the result is dropped and only the check matters.
      pathId(order.outletId);
      checkDishes(order.items);
      const body = proof ? await orderForm(order, proof) : order;
      return placed(await post<GuestPortalOrder>(token, '/orders', body));
    },

    /** Gives the order that took the dishes: the same one, or a new one beside it. */
    async addItems(
      token: string,
      orderId: string,
      added: AddedItemsInput,
      proof?: PickedImage | null,
    ): Promise<GuestPortalOrder | undefined> {
      checkDishes(added.items);
      const path = `/orders/${pathId(orderId)}/items`;
      // A screenshot counts only beside a UTR; without one, the dishes go as a plain object and
      // the file is left behind.
      const body = proof && added.utr ? await orderForm(added, proof) : added;
      // This reply holds the order one level deeper than placeOrder's. An empty reply gives
      // undefined, not an error.
      return placed((await post<{ order: GuestPortalOrder }>(token, path, body))?.order);
    },

    // Being async turns a throw from pathId into a rejection, like the other failures of this
    // call.
    payInfo: async (token: string, orderId: string) =>
      recordOf(await get<UpiPayInfo>(token, `/orders/${pathId(orderId)}/pay`), {}),

    async submitPayment(
      token: string,
      orderId: string,
      utr: string,
      proof?: PickedImage | null,
    ): Promise<void> {
      // Built first, so a malformed id fails before the screenshot is handled.
      const path = `/orders/${pathId(orderId)}/payments`;
      const form = new FormData();
      form.append('utr', utr.trim());
      if (proof) await appendFile(form, 'proof', proof);
      await post(token, path, form);
    },

    requests: async (token: string) =>
      listOf(await get<GuestRequest[]>(token, '/requests'), guestRequestGaps),

    async createRequest(token: string, request: GuestRequestInput): Promise<void> {
      await post(token, '/requests', request);
    },

    bill: async (token: string) => recordOf(await get<GuestBill>(token, '/folio'), guestBillGaps),

    // The payload is passed on as it came, so the caller has to expect null or undefined as well
    // as a missing `message`.
    requestCheckout: (token: string) => post<{ message?: string }>(token, '/checkout-request'),
  };
}

/**
 * One instance can serve any stay, since the token comes with each call.
 */
export const guestStayService = createGuestStayService(createLinkClient());

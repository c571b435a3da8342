import type { AxiosInstance, AxiosResponse } from 'axios';
import type { ApiEnvelope } from '@/core/api/api-client';
import { appendFile } from '@/core/device/form-file';
import type { OrderLineInput, UpiPayInfo } from '@/core/domain/operations/food';
import { pathId } from '@/core/domain/uuid';
import type { PickedImage } from '@/core/photos/photo-rules';
import { createLinkClient } from '../link-client';
import { InvalidStayLinkError, isStayToken } from '../link-token-rules';
import type {
  CartQuote,
  GuestBill,
  GuestOutletMenu,
  GuestPortalOrder,
  GuestPortalOrderInput,
  GuestPortalStay,
  GuestRequest,
} from './stay-records';
import type { GuestRequestInput } from './stay-rules';

type AddedItemsInput = Omit<GuestPortalOrderInput, 'outletId'>;

/** The only thing that lets a guest in: no user is signed in here. */
function guestAccess(token: string) {
  if (!isStayToken(token)) throw new InvalidStayLinkError();
  return { headers: { Authorization: `Guest ${token}` } };
}

const checkDishes = (items: readonly OrderLineInput[]) => items.forEach((item) => pathId(item.menuItemId));

async function orderForm(order: object, proof: PickedImage): Promise<FormData> {
  const form = new FormData();
  for (const [name, value] of Object.entries(order)) {
    if (value != null) form.append(name, typeof value === 'object' ? JSON.stringify(value) : String(value));
  }
  await appendFile(form, 'proof', proof);
  return form;
}

type Reply<Data> = AxiosResponse<Partial<ApiEnvelope<Data>> | undefined>;

export function createGuestStayService(http: Pick<AxiosInstance, 'get' | 'post'>) {
  async function get<Data>(token: string, path: string): Promise<Data> {
    const { data }: Reply<Data> = await http.get(`/guest-portal${path}`, guestAccess(token));
    return data?.data as Data;
  }

  async function post<Data>(token: string, path: string, body: object = {}): Promise<Data> {
    const { data }: Reply<Data> = await http.post(`/guest-portal${path}`, body, guestAccess(token));
    return data?.data as Data;
  }

  return {
    me: (token: string) => get<GuestPortalStay>(token, '/me'),

    menu: async (token: string) => (await get<GuestOutletMenu[] | undefined>(token, '/menu')) ?? [],

    orders: async (token: string) => (await get<GuestPortalOrder[] | undefined>(token, '/orders')) ?? [],

    async quote(token: string, outletId: string, items: OrderLineInput[]): Promise<CartQuote> {
      checkDishes(items);
      return post(token, '/orders/quote', { outletId: pathId(outletId), items });
    },

    async placeOrder(
      token: string,
      order: GuestPortalOrderInput,
      proof?: PickedImage | null,
    ): Promise<GuestPortalOrder> {
      pathId(order.outletId);
      checkDishes(order.items);
      return post(token, '/orders', proof ? await orderForm(order, proof) : order);
    },

    /** Gives the order that took the dishes: the same one, or a new one beside it. */
    async addItems(
      token: string,
      orderId: string,
      added: AddedItemsInput,
      proof?: PickedImage | null,
    ): Promise<{ order: GuestPortalOrder }> {
      checkDishes(added.items);
      const path = `/orders/${pathId(orderId)}/items`;
      return post(token, path, proof && added.utr ? await orderForm(added, proof) : added);
    },

    payInfo: async (token: string, orderId: string) =>
      get<UpiPayInfo>(token, `/orders/${pathId(orderId)}/pay`),

    async submitPayment(
      token: string,
      orderId: string,
      utr: string,
      proof?: PickedImage | null,
    ): Promise<void> {
      const path = `/orders/${pathId(orderId)}/payments`;
      const form = new FormData();
      form.append('utr', utr.trim());
      if (proof) await appendFile(form, 'proof', proof);
      await post(token, path, form);
    },

    requests: async (token: string) => (await get<GuestRequest[] | undefined>(token, '/requests')) ?? [],

    async createRequest(token: string, request: GuestRequestInput): Promise<void> {
      await post(token, '/requests', request);
    },

    bill: (token: string) => get<GuestBill>(token, '/folio'),

    requestCheckout: (token: string) => post<{ message?: string } | undefined>(token, '/checkout-request'),
  };
}

export const guestStayService = createGuestStayService(createLinkClient());

import type { PickedImage } from '@/core/photos/photo-rules';
import type { GuestCart } from '../../guest-cart-rules';
import type { CartQuote, GuestPortalOrder } from '../stay-records';

/** An order that is being put together. */
export interface OrderDraft {
  cart: GuestCart;
  /** The outlet of the first dish. Menus may come in another order later. */
  outletId: string | null;
  /** The order that the dishes are added to. */
  addTo: GuestPortalOrder | null;
  notes: string;
  /** The price that the guest was told to pay, from that moment on. */
  toPay: CartQuote | null;
  utr: string;
  /** The guest has named a payment that no order was placed for: it may have been made. */
  mayHavePaid: boolean;
  proof: PickedImage | null;
}

export const NEW_ORDER: OrderDraft = {
  cart: [],
  outletId: null,
  addTo: null,
  notes: '',
  toPay: null,
  utr: '',
  mayHavePaid: false,
  proof: null,
};

/**
 * By stay, for as long as the app runs: guests who were told what to pay may have paid. Such an order is still there when
 * they come back from the other tabs.
 */
export const draftsToPay = new Map<string, OrderDraft>();

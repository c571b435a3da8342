import { listOf, recordOf } from '@/core/api/replies';
import type { MenuItem, OrderLineInput } from '@/core/domain/operations/food';
import { pathId } from '@/core/domain/uuid';
import type { PickedImage } from '@/core/photos/photo-rules';
import {
  fnbTasksGaps,
  guestBoardGaps,
  newOrdersGaps,
  type AssignableStaff,
  type FnbTaskAnswer,
  type FnbTasks,
  type GuestBoard,
  type NewOrdersFeed,
} from '../records/guest-orders';
import {
  menuGaps,
  outletGaps,
  type MenuCategory,
  type MenuItemInput,
  type Outlet,
  type OutletInput,
  type OutletMenu,
  type OutletUpiInput,
} from '../records/menu';
import {
  kitchenGaps,
  orderDetailGaps,
  orderGaps,
  type FnbOrder,
  type FnbOrderDetail,
  type InHouseRoom,
  type KitchenQueue,
  type OrderReply,
  type PosAddItemsInput,
  type PosOrderInput,
  type SettlePayload,
  type SettleResult,
} from '../records/orders';
import {
  claimGaps,
  dayReportGaps,
  shiftGaps,
  type CashierShift,
  type FnbDayReport,
  type UpiClaim,
} from '../records/till';
import {
  CONFIRMATION_RESOLUTIONS,
  FNB_TASK_STEPS,
  ORDER_SCOPES,
  ORDER_STEPS,
  TICKET_ACTIONS,
  UPI_CLAIM_STATUSES,
  type ConfirmationResolution,
  type FnbTaskStep,
  type OrderScope,
  type OrderStep,
  type TicketAction,
  type UpiClaimStatus,
} from './closed-values';
import { checkDates, checkListed, checkOptionalId, fileForm, opsApi, pictureAddress } from './frame';

const outletPath = (outletId: string, rest = '') => `/fnb/outlets/${pathId(outletId)}${rest}`;
const itemPath = (itemId: string, rest = '') => `/fnb/items/${pathId(itemId)}${rest}`;
const orderPath = (orderId: string, rest = '') => `/fnb/orders/${pathId(orderId)}${rest}`;
const claimPath = (claimId: string, rest: string) => `/fnb/upi-payments/${pathId(claimId)}${rest}`;

/** What the alerts hear when there is nothing to tell. */
const NO_NEWS: NewOrdersFeed = { serverTime: '', ring: false, orders: [], toAssign: [] };

function checkDishes(lines: readonly OrderLineInput[]): void {
  lines.forEach((line) => pathId(line.menuItemId));
}

export const fnbOperations = {
  async outlets(propertyId: string): Promise<Outlet[]> {
    return listOf(await opsApi.get<Outlet[]>(propertyId, '/fnb/outlets'), outletGaps);
  },

  async menu(propertyId: string, outletId: string, availableOnly = false): Promise<OutletMenu> {
    const params = availableOnly ? { available: 'true' } : undefined;
    return recordOf(
      await opsApi.get<OutletMenu>(propertyId, outletPath(outletId, '/menu'), params),
      menuGaps,
    );
  },

  async createOutlet(propertyId: string, outlet: OutletInput): Promise<Outlet | null> {
    const data = await opsApi.post<Outlet>(propertyId, '/fnb/outlets', outlet);
    // An empty reply is no failure: the outlet is there.
    return listOf([data], outletGaps)[0] ?? null;
  },

  async updateOutlet(propertyId: string, outletId: string, changes: Partial<OutletInput>): Promise<unknown> {
    return opsApi.patch(propertyId, outletPath(outletId), changes);
  },

  async createCategory(
    propertyId: string,
    outletId: string,
    name: string,
    sortOrder: number,
  ): Promise<unknown> {
    return opsApi.post(propertyId, outletPath(outletId, '/categories'), { name: name.trim(), sortOrder });
  },

  async updateCategory(
    propertyId: string,
    categoryId: string,
    changes: Partial<Pick<MenuCategory, 'name' | 'isActive'>>,
  ): Promise<unknown> {
    return opsApi.patch(propertyId, `/fnb/categories/${pathId(categoryId)}`, changes);
  },

  async createItem(
    propertyId: string,
    outletId: string,
    item: MenuItemInput,
  ): Promise<Pick<MenuItem, 'id'> | null> {
    checkOptionalId(item.categoryId);
    return opsApi.post<Pick<MenuItem, 'id'> | null>(propertyId, outletPath(outletId, '/items'), item);
  },

  async updateItem(propertyId: string, itemId: string, item: MenuItemInput): Promise<unknown> {
    checkOptionalId(item.categoryId);
    return opsApi.patch(propertyId, itemPath(itemId), item);
  },

  async setItemAvailable(propertyId: string, itemId: string, isAvailable: boolean): Promise<unknown> {
    return opsApi.patch(propertyId, itemPath(itemId), { isAvailable });
  },

  async uploadItemImage(propertyId: string, itemId: string, file: PickedImage): Promise<unknown> {
    return opsApi.post(propertyId, itemPath(itemId, '/image'), await fileForm(file));
  },

  async removeItemImage(propertyId: string, itemId: string): Promise<unknown> {
    return opsApi.delete(propertyId, itemPath(itemId, '/image'));
  },

  async recommendationStats(propertyId: string, outletId: string): Promise<unknown> {
    return opsApi.get(propertyId, outletPath(outletId, '/recommendation-stats'));
  },

  async kds(propertyId: string, outletId: string, station?: string): Promise<KitchenQueue> {
    const params = { outletId: pathId(outletId), station: station || undefined };
    return recordOf(await opsApi.get<KitchenQueue>(propertyId, '/fnb/kds', params), kitchenGaps);
  },

  async moveTicket(propertyId: string, ticketId: string, action: TicketAction): Promise<unknown> {
    checkListed(TICKET_ACTIONS, action, 'Invalid ticket action');
    return opsApi.post(propertyId, `/fnb/kds/tickets/${pathId(ticketId)}/${action}`);
  },

  async roomsInHouse(propertyId: string): Promise<InHouseRoom[]> {
    return listOf(await opsApi.get<InHouseRoom[]>(propertyId, '/fnb/rooms-in-house'), {});
  },

  async orders(propertyId: string, outletId: string, scope: OrderScope = 'active'): Promise<FnbOrder[]> {
    checkListed(ORDER_SCOPES, scope, 'Invalid order list');
    const params = { outletId: pathId(outletId), scope };
    return listOf(await opsApi.get<FnbOrder[]>(propertyId, '/fnb/orders', params), orderGaps);
  },

  async order(propertyId: string, orderId: string): Promise<FnbOrderDetail> {
    const data = await opsApi.get<FnbOrderDetail | null>(propertyId, orderPath(orderId));
    // Lines alone are no order.
    return recordOf(data?.order && data, orderDetailGaps);
  },

  async placeOrder(propertyId: string, order: PosOrderInput): Promise<OrderReply | null> {
    pathId(order.outletId);
    checkOptionalId(order.roomUnitId);
    checkDishes(order.items);
    return opsApi.post<OrderReply | null>(propertyId, '/fnb/orders', order);
  },

  async addItems(propertyId: string, orderId: string, body: PosAddItemsInput): Promise<unknown> {
    checkDishes(body.items);
    return opsApi.post(propertyId, orderPath(orderId, '/items'), body);
  },

  async orderStep(propertyId: string, orderId: string, step: OrderStep): Promise<unknown> {
    checkListed(ORDER_STEPS, step, 'Invalid order action');
    return opsApi.post(propertyId, orderPath(orderId, `/${step}`), {});
  },

  async voidItem(propertyId: string, orderId: string, itemId: string, reason: string): Promise<unknown> {
    return opsApi.post(propertyId, orderPath(orderId, `/items/${pathId(itemId)}/void`), {
      reason: reason.trim(),
    });
  },

  async cancelOrder(propertyId: string, orderId: string, reason: string): Promise<unknown> {
    return opsApi.post(propertyId, orderPath(orderId, '/cancel'), { reason: reason.trim() });
  },

  async settleOrder(
    propertyId: string,
    orderId: string,
    settle: SettlePayload,
  ): Promise<SettleResult | null> {
    checkOptionalId(settle.roomUnitId);
    return opsApi.post<SettleResult | null>(propertyId, orderPath(orderId, '/settle'), settle);
  },

  async newGuestOrders(propertyId: string, since?: string | null): Promise<NewOrdersFeed> {
    const params = { since: since || undefined };
    const data = await opsApi.get<NewOrdersFeed | null>(propertyId, '/fnb/new-orders', params);
    return recordOf(data ?? NO_NEWS, newOrdersGaps);
  },

  async guestBoard(propertyId: string, outletId?: string): Promise<GuestBoard> {
    checkOptionalId(outletId);
    const params = { outletId: outletId || undefined };
    return recordOf(
      await opsApi.get<GuestBoard>(propertyId, '/fnb/guest-orders/board', params),
      guestBoardGaps,
    );
  },

  async acceptGuestOrder(propertyId: string, orderId: string): Promise<unknown> {
    return opsApi.post(propertyId, orderPath(orderId, '/accept'), {});
  },

  async rejectGuestOrder(propertyId: string, orderId: string, reason: string): Promise<unknown> {
    return opsApi.post(propertyId, orderPath(orderId, '/reject'), { reason: reason.trim() });
  },

  async assignableStaff(propertyId: string): Promise<AssignableStaff[]> {
    return listOf(await opsApi.get<AssignableStaff[]>(propertyId, '/fnb/tasks/assignable-staff'), {});
  },

  async assignTask(
    propertyId: string,
    orderId: string,
    staffUserId: string,
    requestKey: string,
    reason?: string,
  ): Promise<unknown> {
    const body = { staffUserId: pathId(staffUserId), requestKey, reason: reason?.trim() || undefined };
    return opsApi.post(propertyId, orderPath(orderId, '/assign'), body);
  },

  async resolveConfirmation(
    propertyId: string,
    orderId: string,
    resolution: ConfirmationResolution,
    note: string,
  ): Promise<unknown> {
    checkListed(CONFIRMATION_RESOLUTIONS, resolution, 'Choose how it was resolved');
    const written = note.trim();
    if (written.length < 5) throw new Error('Write what happened (at least 5 characters)');
    return opsApi.post(propertyId, orderPath(orderId, '/confirmation/resolve'), {
      resolution,
      note: written,
    });
  },

  async myFnbTasks(propertyId: string): Promise<FnbTasks> {
    const data = await opsApi.get<FnbTasks | null>(propertyId, '/me/fnb-tasks');
    return recordOf(data ?? { tasks: [] }, fnbTasksGaps);
  },

  async answerFnbTask(
    propertyId: string,
    taskId: string,
    answer: FnbTaskAnswer,
    reason?: string,
  ): Promise<unknown> {
    const body = { reason: (answer === 'decline' && reason?.trim()) || undefined };
    return opsApi.post(propertyId, `/me/fnb-tasks/${pathId(taskId)}/${answer}`, body);
  },

  async fnbTaskStep(propertyId: string, taskId: string, step: FnbTaskStep): Promise<unknown> {
    checkListed(FNB_TASK_STEPS, step, 'Invalid task step');
    return opsApi.post(propertyId, `/me/fnb-tasks/${pathId(taskId)}/steps/${step}`, {});
  },

  /** Null while the outlet's till is closed. */
  async currentShift(propertyId: string, outletId: string): Promise<CashierShift | null> {
    const data = await opsApi.get<CashierShift | null>(propertyId, outletPath(outletId, '/shifts/current'));
    return data ? recordOf(data, shiftGaps) : null;
  },

  async openShift(propertyId: string, outletId: string, openingFloat: number): Promise<unknown> {
    return opsApi.post(propertyId, outletPath(outletId, '/shifts'), { openingFloat });
  },

  async closeShift(
    propertyId: string,
    shiftId: string,
    countedCash: number,
    notes?: string,
  ): Promise<Pick<CashierShift, 'variance'> | null> {
    const body = { countedCash, notes: notes?.trim().slice(0, 1000) || undefined };
    return opsApi.post<Pick<CashierShift, 'variance'> | null>(
      propertyId,
      `/fnb/shifts/${pathId(shiftId)}/close`,
      body,
    );
  },

  /** The latest ones, or those of one business date. */
  async shifts(
    propertyId: string,
    filter: { outletId?: string | null; date?: string | null } = {},
  ): Promise<CashierShift[]> {
    const { outletId, date } = filter;
    checkOptionalId(outletId);
    if (date) checkDates('Invalid date', date);
    const params = { outletId: outletId || undefined, date: date || undefined };
    return listOf(await opsApi.get<CashierShift[]>(propertyId, '/fnb/shifts', params), shiftGaps);
  },

  /** Of the open business date when none is given. */
  async fnbDayReport(propertyId: string, date?: string | null): Promise<FnbDayReport> {
    if (date) checkDates('Invalid date', date);
    const params = { date: date || undefined };
    return recordOf(await opsApi.get<FnbDayReport>(propertyId, '/fnb/reports/day', params), dayReportGaps);
  },

  async upiPayments(propertyId: string, status?: UpiClaimStatus): Promise<UpiClaim[]> {
    if (status) checkListed(UPI_CLAIM_STATUSES, status, 'Invalid status');
    const params = { status: status || undefined };
    return listOf(await opsApi.get<UpiClaim[]>(propertyId, '/fnb/upi-payments', params), claimGaps);
  },

  /** The claim as it now stands: somebody else may have rejected it. */
  async approveUpiPayment(propertyId: string, claimId: string): Promise<Pick<UpiClaim, 'status'> | null> {
    return opsApi.post<Pick<UpiClaim, 'status'> | null>(propertyId, claimPath(claimId, '/approve'), {});
  },

  async rejectUpiPayment(propertyId: string, claimId: string, reason: string): Promise<unknown> {
    return opsApi.post(propertyId, claimPath(claimId, '/reject'), { reason: reason.trim() });
  },

  upiProofUrl(propertyId: string, claimId: string): string {
    return pictureAddress(propertyId, claimPath(claimId, '/proof'));
  },

  async setOutletUpi(propertyId: string, outletId: string, upi: OutletUpiInput): Promise<unknown> {
    return opsApi.put(propertyId, outletPath(outletId, '/upi'), upi);
  },

  async uploadPaymentQr(propertyId: string, outletId: string, file: PickedImage): Promise<unknown> {
    return opsApi.post(propertyId, outletPath(outletId, '/payment-qr'), await fileForm(file));
  },

  async removePaymentQr(propertyId: string, outletId: string): Promise<unknown> {
    return opsApi.delete(propertyId, outletPath(outletId, '/payment-qr'));
  },
};

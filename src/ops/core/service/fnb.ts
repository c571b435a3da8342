import { api } from '@/core/api/api-client';
import { listOf, recordOf } from '@/core/api/replies';
import type { MenuItem, OrderLineInput } from '@/core/domain/operations/food';
import { opsUrl } from '@/core/domain/operations/ops-screens';
import { pathId } from '@/core/domain/uuid';
import type { PickedImage } from '@/core/photos/photo-rules';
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
import { checkDates, checkListed, checkOptionalId, fileForm, pictureAddress } from './frame';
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
    return listOf((await api.get<Outlet[]>(opsUrl(propertyId, '/fnb/outlets'))).data, outletGaps);
  },

  async menu(propertyId: string, outletId: string, availableOnly = false): Promise<OutletMenu> {
    const params = availableOnly ? { available: 'true' } : undefined;
    const path = opsUrl(propertyId, outletPath(outletId, '/menu'));
    return recordOf((await api.get<OutletMenu>(path, { params })).data, menuGaps);
  },

  async createOutlet(propertyId: string, outlet: OutletInput): Promise<Outlet | null> {
    const { data } = await api.post<Outlet>(opsUrl(propertyId, '/fnb/outlets'), outlet);
    // An empty reply is no failure: the outlet is there.
    return listOf([data], outletGaps)[0] ?? null;
  },

  async updateOutlet(propertyId: string, outletId: string, changes: Partial<OutletInput>): Promise<unknown> {
    return (await api.patch<unknown>(opsUrl(propertyId, outletPath(outletId)), changes)).data;
  },

  async createCategory(
    propertyId: string,
    outletId: string,
    name: string,
    sortOrder: number,
  ): Promise<unknown> {
    const path = opsUrl(propertyId, outletPath(outletId, '/categories'));
    return (await api.post<unknown>(path, { name: name.trim(), sortOrder })).data;
  },

  async updateCategory(
    propertyId: string,
    categoryId: string,
    changes: Partial<Pick<MenuCategory, 'name' | 'isActive'>>,
  ): Promise<unknown> {
    const path = opsUrl(propertyId, `/fnb/categories/${pathId(categoryId)}`);
    return (await api.patch<unknown>(path, changes)).data;
  },

  async createItem(
    propertyId: string,
    outletId: string,
    item: MenuItemInput,
  ): Promise<Pick<MenuItem, 'id'> | null> {
    checkOptionalId(item.categoryId);
    return (
      await api.post<Pick<MenuItem, 'id'> | null>(opsUrl(propertyId, outletPath(outletId, '/items')), item)
    ).data;
  },

  async updateItem(propertyId: string, itemId: string, item: MenuItemInput): Promise<unknown> {
    checkOptionalId(item.categoryId);
    return (await api.patch<unknown>(opsUrl(propertyId, itemPath(itemId)), item)).data;
  },

  async setItemAvailable(propertyId: string, itemId: string, isAvailable: boolean): Promise<unknown> {
    return (await api.patch<unknown>(opsUrl(propertyId, itemPath(itemId)), { isAvailable })).data;
  },

  async uploadItemImage(propertyId: string, itemId: string, file: PickedImage): Promise<unknown> {
    const path = opsUrl(propertyId, itemPath(itemId, '/image'));
    return (await api.post<unknown>(path, await fileForm(file))).data;
  },

  async removeItemImage(propertyId: string, itemId: string): Promise<unknown> {
    return (await api.delete<unknown>(opsUrl(propertyId, itemPath(itemId, '/image')))).data;
  },

  async recommendationStats(propertyId: string, outletId: string): Promise<unknown> {
    const path = opsUrl(propertyId, outletPath(outletId, '/recommendation-stats'));
    return (await api.get<unknown>(path)).data;
  },

  async kds(propertyId: string, outletId: string, station?: string): Promise<KitchenQueue> {
    const params = { outletId: pathId(outletId), station: station || undefined };
    return recordOf(
      (await api.get<KitchenQueue>(opsUrl(propertyId, '/fnb/kds'), { params })).data,
      kitchenGaps,
    );
  },

  async moveTicket(propertyId: string, ticketId: string, action: TicketAction): Promise<unknown> {
    checkListed(TICKET_ACTIONS, action, 'Invalid ticket action');
    const path = opsUrl(propertyId, `/fnb/kds/tickets/${pathId(ticketId)}/${action}`);
    return (await api.post<unknown>(path)).data;
  },

  async roomsInHouse(propertyId: string): Promise<InHouseRoom[]> {
    return listOf((await api.get<InHouseRoom[]>(opsUrl(propertyId, '/fnb/rooms-in-house'))).data, {});
  },

  async orders(propertyId: string, outletId: string, scope: OrderScope = 'active'): Promise<FnbOrder[]> {
    checkListed(ORDER_SCOPES, scope, 'Invalid order list');
    const params = { outletId: pathId(outletId), scope };
    return listOf((await api.get<FnbOrder[]>(opsUrl(propertyId, '/fnb/orders'), { params })).data, orderGaps);
  },

  async order(propertyId: string, orderId: string): Promise<FnbOrderDetail> {
    const { data } = await api.get<FnbOrderDetail | null>(opsUrl(propertyId, orderPath(orderId)));
    // Lines alone are no order.
    return recordOf(data?.order && data, orderDetailGaps);
  },

  async placeOrder(propertyId: string, order: PosOrderInput): Promise<OrderReply | null> {
    pathId(order.outletId);
    checkOptionalId(order.roomUnitId);
    checkDishes(order.items);
    return (await api.post<OrderReply | null>(opsUrl(propertyId, '/fnb/orders'), order)).data;
  },

  async addItems(propertyId: string, orderId: string, body: PosAddItemsInput): Promise<unknown> {
    checkDishes(body.items);
    return (await api.post<unknown>(opsUrl(propertyId, orderPath(orderId, '/items')), body)).data;
  },

  async orderStep(propertyId: string, orderId: string, step: OrderStep): Promise<unknown> {
    checkListed(ORDER_STEPS, step, 'Invalid order action');
    return (await api.post<unknown>(opsUrl(propertyId, orderPath(orderId, `/${step}`)), {})).data;
  },

  async voidItem(propertyId: string, orderId: string, itemId: string, reason: string): Promise<unknown> {
    const path = opsUrl(propertyId, orderPath(orderId, `/items/${pathId(itemId)}/void`));
    return (await api.post<unknown>(path, { reason: reason.trim() })).data;
  },

  async cancelOrder(propertyId: string, orderId: string, reason: string): Promise<unknown> {
    const path = opsUrl(propertyId, orderPath(orderId, '/cancel'));
    return (await api.post<unknown>(path, { reason: reason.trim() })).data;
  },

  async settleOrder(
    propertyId: string,
    orderId: string,
    settle: SettlePayload,
  ): Promise<SettleResult | null> {
    checkOptionalId(settle.roomUnitId);
    return (await api.post<SettleResult | null>(opsUrl(propertyId, orderPath(orderId, '/settle')), settle))
      .data;
  },

  async newGuestOrders(propertyId: string, since?: string | null): Promise<NewOrdersFeed> {
    const params = { since: since || undefined };
    const { data } = await api.get<NewOrdersFeed | null>(opsUrl(propertyId, '/fnb/new-orders'), { params });
    return recordOf(data ?? NO_NEWS, newOrdersGaps);
  },

  async guestBoard(propertyId: string, outletId?: string): Promise<GuestBoard> {
    checkOptionalId(outletId);
    const params = { outletId: outletId || undefined };
    const path = opsUrl(propertyId, '/fnb/guest-orders/board');
    return recordOf((await api.get<GuestBoard>(path, { params })).data, guestBoardGaps);
  },

  async acceptGuestOrder(propertyId: string, orderId: string): Promise<unknown> {
    return (await api.post<unknown>(opsUrl(propertyId, orderPath(orderId, '/accept')), {})).data;
  },

  async rejectGuestOrder(propertyId: string, orderId: string, reason: string): Promise<unknown> {
    const path = opsUrl(propertyId, orderPath(orderId, '/reject'));
    return (await api.post<unknown>(path, { reason: reason.trim() })).data;
  },

  async assignableStaff(propertyId: string): Promise<AssignableStaff[]> {
    const path = opsUrl(propertyId, '/fnb/tasks/assignable-staff');
    return listOf((await api.get<AssignableStaff[]>(path)).data, {});
  },

  async assignTask(
    propertyId: string,
    orderId: string,
    staffUserId: string,
    requestKey: string,
    reason?: string,
  ): Promise<unknown> {
    const body = { staffUserId: pathId(staffUserId), requestKey, reason: reason?.trim() || undefined };
    return (await api.post<unknown>(opsUrl(propertyId, orderPath(orderId, '/assign')), body)).data;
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
    const path = opsUrl(propertyId, orderPath(orderId, '/confirmation/resolve'));
    return (await api.post<unknown>(path, { resolution, note: written })).data;
  },

  async myFnbTasks(propertyId: string): Promise<FnbTasks> {
    const { data } = await api.get<FnbTasks | null>(opsUrl(propertyId, '/me/fnb-tasks'));
    return recordOf(data ?? { tasks: [] }, fnbTasksGaps);
  },

  async answerFnbTask(
    propertyId: string,
    taskId: string,
    answer: FnbTaskAnswer,
    reason?: string,
  ): Promise<unknown> {
    const path = opsUrl(propertyId, `/me/fnb-tasks/${pathId(taskId)}/${answer}`);
    const body = { reason: (answer === 'decline' && reason?.trim()) || undefined };
    return (await api.post<unknown>(path, body)).data;
  },

  async fnbTaskStep(propertyId: string, taskId: string, step: FnbTaskStep): Promise<unknown> {
    checkListed(FNB_TASK_STEPS, step, 'Invalid task step');
    const path = opsUrl(propertyId, `/me/fnb-tasks/${pathId(taskId)}/steps/${step}`);
    return (await api.post<unknown>(path, {})).data;
  },

  /** Null while the outlet's till is closed. */
  async currentShift(propertyId: string, outletId: string): Promise<CashierShift | null> {
    const path = opsUrl(propertyId, outletPath(outletId, '/shifts/current'));
    const { data } = await api.get<CashierShift | null>(path);
    return data ? recordOf(data, shiftGaps) : null;
  },

  async openShift(propertyId: string, outletId: string, openingFloat: number): Promise<unknown> {
    const path = opsUrl(propertyId, outletPath(outletId, '/shifts'));
    return (await api.post<unknown>(path, { openingFloat })).data;
  },

  async closeShift(
    propertyId: string,
    shiftId: string,
    countedCash: number,
    notes?: string,
  ): Promise<Pick<CashierShift, 'variance'> | null> {
    const path = opsUrl(propertyId, `/fnb/shifts/${pathId(shiftId)}/close`);
    const body = { countedCash, notes: notes?.trim().slice(0, 1000) || undefined };
    return (await api.post<Pick<CashierShift, 'variance'> | null>(path, body)).data;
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
    return listOf(
      (await api.get<CashierShift[]>(opsUrl(propertyId, '/fnb/shifts'), { params })).data,
      shiftGaps,
    );
  },

  /** Of the open business date when none is given. */
  async fnbDayReport(propertyId: string, date?: string | null): Promise<FnbDayReport> {
    if (date) checkDates('Invalid date', date);
    const params = { date: date || undefined };
    const path = opsUrl(propertyId, '/fnb/reports/day');
    return recordOf((await api.get<FnbDayReport>(path, { params })).data, dayReportGaps);
  },

  async upiPayments(propertyId: string, status?: UpiClaimStatus): Promise<UpiClaim[]> {
    if (status) checkListed(UPI_CLAIM_STATUSES, status, 'Invalid status');
    const params = { status: status || undefined };
    return listOf(
      (await api.get<UpiClaim[]>(opsUrl(propertyId, '/fnb/upi-payments'), { params })).data,
      claimGaps,
    );
  },

  /** The claim as it now stands: somebody else may have rejected it. */
  async approveUpiPayment(propertyId: string, claimId: string): Promise<Pick<UpiClaim, 'status'> | null> {
    return (
      await api.post<Pick<UpiClaim, 'status'> | null>(opsUrl(propertyId, claimPath(claimId, '/approve')), {})
    ).data;
  },

  async rejectUpiPayment(propertyId: string, claimId: string, reason: string): Promise<unknown> {
    const path = opsUrl(propertyId, claimPath(claimId, '/reject'));
    return (await api.post<unknown>(path, { reason: reason.trim() })).data;
  },

  upiProofUrl(propertyId: string, claimId: string): string {
    return pictureAddress(propertyId, claimPath(claimId, '/proof'));
  },

  async setOutletUpi(propertyId: string, outletId: string, upi: OutletUpiInput): Promise<unknown> {
    return (await api.put<unknown>(opsUrl(propertyId, outletPath(outletId, '/upi')), upi)).data;
  },

  async uploadPaymentQr(propertyId: string, outletId: string, file: PickedImage): Promise<unknown> {
    const path = opsUrl(propertyId, outletPath(outletId, '/payment-qr'));
    return (await api.post<unknown>(path, await fileForm(file))).data;
  },

  async removePaymentQr(propertyId: string, outletId: string): Promise<unknown> {
    return (await api.delete<unknown>(opsUrl(propertyId, outletPath(outletId, '/payment-qr')))).data;
  },
};

import { Hono } from 'hono';
import type { MovementType } from '../../src/ops/core/movement-params';
import type { StockSummary } from '../../src/ops/core/records/stock';
import { foodRecords } from '../food/food';
import { priceLines } from '../food/order-state';
import { ok } from '../http';
import { sumOf, toPaise } from '../money';
import { needs, type OpsEnv } from '../staff/ops-routes';
import type { World } from '../world';
import { wireItem } from './item-api';
import { toQuantity, valueOf } from './ledger';
import { stockRecords } from './stock';
import type { MovementRecord } from './stock-types';

/** Where stock went in a period, against what the restaurants sold. */
export function summaryRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();

  function sales(hotelId: string, isWithin: (businessDate: string) => boolean): number {
    return sumOf(
      foodRecords(world)
        .orders.filter(
          (order) => order.hotelId === hotelId && !order.cancelled && isWithin(order.businessDate),
        )
        .map(
          ({ lines }) =>
            priceLines(
              lines.filter(({ status }) => status !== 'pending'),
              0,
            ).subtotal,
        ),
    );
  }

  routes.get('/stock/reports/summary', needs('stock.view', 'reports.view'), (c) => {
    const hotelId = c.var.property.id;
    const { from = '', to = '9999' } = c.req.query();
    const isWithin = (businessDate: string) => businessDate >= from && businessDate <= to;
    const store = stockRecords(world);
    const movements = store.movements.filter((one) => one.hotelId === hotelId && isWithin(one.businessDate));
    const worth = (...types: MovementType[]) =>
      sumOf(movements.filter(({ type }) => types.includes(type)).map(valueOf));
    const items = store.items.filter((item) => item.hotelId === hotelId);
    const active = items.filter(({ isActive }) => isActive).map((item) => wireItem(store, item));
    const consumption = toPaise(-worth('consumption', 'consumption_reversal'));
    const fnbSalesNet = sales(hotelId, isWithin);
    return ok(c, {
      totals: {
        foodCostPercent: fnbSalesNet > 0 ? Math.round((consumption / fnbSalesNet) * 1000) / 10 : null,
        consumption,
        fnbSalesNet,
        stockValue: sumOf(active.map(({ stockValue }) => Number(stockValue))),
        purchases: worth('receipt'),
        wastage: toPaise(-worth('wastage')),
        countVariance: worth('count_variance'),
        adjustments: worth('adjustment'),
      },
      lowStock: active.filter(({ low }) => low),
      items: items
        .map(({ id, name, unit }) => ({
          name,
          unit,
          movements: byType(movements.filter(({ stockItemId }) => stockItemId === id)),
        }))
        .filter((item) => Object.keys(item.movements).length > 0),
    } satisfies StockSummary);
  });

  return routes;
}

function byType(movements: MovementRecord[]): StockSummary['items'][number]['movements'] {
  const sums: Partial<Record<MovementType, { quantity: number; value: number }>> = {};
  for (const movement of movements) {
    const sum = (sums[movement.type] ??= { quantity: 0, value: 0 });
    sum.quantity = toQuantity(sum.quantity + movement.quantity);
    sum.value = toPaise(sum.value + valueOf(movement));
  }
  return sums;
}

/*
 * Serves the routes for suppliers, purchase orders and goods receipts of the property in the
 * request. A write parses its body with a zod schema, looks up the ids it names among that
 * property's records, changes the shared stock store in place and adds an audit entry. Answers are
 * built by the wire functions, which add status, totals and outstanding quantities worked out from
 * lines and receipts at that moment. Goods pass through the order, supplier, location and item
 * checks before the receipt and its stock are booked together.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import type {
  GoodsReceipt,
  GoodsReceiptSummary,
  PurchaseOrder,
  PurchaseOrderSummary,
  Supplier,
} from '../../src/ops/core/records/purchasing';
import { body, Failure, ID, ok, read, text, withId } from '../http';
import { once } from '../once';
import { audit } from '../staff/audit-log';
import { needs, type OpsCall, type OpsEnv } from '../staff/ops-routes';
import type { World } from '../world';
import { toQuantity } from './ledger';
import { lineNet, lineTax, purchaseStatus, purchaseTotals, receive, receivedOf } from './purchases';
import { occasionAt, stockRecords } from './stock';
import type { PurchaseLineRecord, PurchaseOrderRecord, ReceiptRecord, SupplierRecord } from './stock-types';

/**
 * Text that is blank after trimming becomes null. The key itself must still be sent, if only as
 * null, unless the schema around it is made partial.
 */
const optional = z
  .string()
  .trim()
  .nullable()
  .transform((given) => given || null);
const date = z.iso.date('Enter the date as YYYY-MM-DD.');

const supplierFields = z.object({
  name: z.string().trim().min(1, 'Enter the supplier’s name.').max(200),
  contactName: optional,
  phone: optional,
  email: optional,
  gstin: optional,
  address: optional,
  paymentTermsDays: z.number().int().min(0).max(365),
  notes: optional,
});
/**
 * A key left out of the request stays out of the parsed result, so Object.assign in the patch
 * route leaves that stored value alone.
 */
const supplierChanges = supplierFields.extend({ isActive: z.boolean() }).partial();

/**
 * Quantity and price are per purchase unit, because receive converts both with the item's pack
 * size.
 */
const line = z.object({
  stockItemId: z.string(),
  quantity: z.number().positive('Enter a quantity above 0.'),
  unitPrice: z.number().min(0),
  taxPercent: z.number().min(0).max(100),
});
const purchaseOrder = z.object({
  supplierId: z.string(),
  locationId: z.string().optional(),
  expectedDate: date.nullable(),
  notes: optional,
  lines: z.array(line).min(1, 'Add at least one item.'),
});
/**
 * Goods may arrive with or without an order. With one, the supplier comes from the order; without
 * one, supplierId has to name an active supplier.
 */
const goods = z.object({
  purchaseOrderId: z.string().optional(),
  supplierId: z.string().optional(),
  locationId: z.string().optional(),
  supplierInvoiceNumber: z.string().trim().optional(),
  supplierInvoiceDate: date.optional(),
  notes: z.string().trim().optional(),
  lines: z
    .array(
      line.extend({
        purchaseOrderLineId: z.string().optional(),
        batchNumber: z.string().trim().optional(),
        expiryDate: date.optional(),
      }),
    )
    .min(1, 'Nothing was received.'),
  idempotencyKey: z.string().min(1, 'A key is required.'),
});

/** Suppliers, what is ordered from them, and what has arrived. */
export function purchasingRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();
  const sees = needs('stock.view', 'purchase.manage', 'purchase.receive');
  const manages = needs('purchase.manage');
  const store = () => stockRecords(world);

  // Lookups by id run on this narrowed list, so a record of another property is never a match.
  const here = <Item extends { hotelId: string }>(c: OpsCall, items: Item[]): Item[] =>
    items.filter(({ hotelId }) => hotelId === c.var.property.id);

  const wireSupplier = ({ hotelId: _, ...supplier }: SupplierRecord): Supplier => supplier;
  // This searches switched-off suppliers too, so that old orders and receipts can still show whom
  // they came from.
  const supplierOf = ({ supplierId }: { supplierId: string }) =>
    withId(store().suppliers, supplierId, 'Supplier');

  // Stricter than supplierOf: drafts, and receipts without an order, need a supplier of this
  // property that is still active.
  function activeSupplier(c: OpsCall, id: string): SupplierRecord {
    const supplier = withId(here(c, store().suppliers), id, 'Supplier');
    if (!supplier.isActive) throw new Failure(409, `${supplier.name} is switched off.`);
    return supplier;
  }

  // The name and unit come from the item as it is now, while price and tax are those kept on the
  // line. The unit is the purchase unit, since the quantity is counted in it, or the counting unit
  // where the item has no other.
  function wireLine(one: PurchaseLineRecord) {
    const item = withId(store().items, one.stockItemId, 'Item');
    const { id, quantity, unitPrice, taxPercent } = one;
    return {
      id,
      description: item.name,
      quantity,
      unit: item.purchaseUnit ?? item.unit,
      unitPrice,
      taxPercent,
      lineNet: lineNet(one),
      lineTax: lineTax(one),
    };
  }

  const receiptSummary = (receipt: ReceiptRecord): GoodsReceiptSummary => ({
    id: receipt.id,
    grnNumber: receipt.grnNumber,
    businessDate: receipt.businessDate,
    supplierInvoiceNumber: receipt.supplierInvoiceNumber,
    total: purchaseTotals(receipt.lines).total,
  });

  function wireOrder(c: OpsCall, order: PurchaseOrderRecord): PurchaseOrder {
    // The stored status is spread first and then replaced by the one from purchaseStatus; the
    // other way round an order would stay 'approved' after its goods came.
    const { hotelId: _, lines, ...stored } = order;
    return {
      order: {
        ...stored,
        status: purchaseStatus(store(), order),
        ...purchaseTotals(lines),
        currency: c.var.property.currency,
      },
      supplier: wireSupplier(supplierOf(order)),
      lines: lines.map((one) => {
        const receivedQuantity = receivedOf(store(), one.id);
        // With 12 ordered and 5 received, 7 are outstanding. The floor of 0 keeps a surplus from
        // showing as a negative quantity.
        const outstanding = Math.max(0, toQuantity(one.quantity - receivedQuantity));
        return { ...wireLine(one), stockItemId: one.stockItemId, receivedQuantity, outstanding };
      }),
      receipts: store()
        .receipts.filter(({ purchaseOrderId }) => purchaseOrderId === order.id)
        .map(receiptSummary),
    };
  }

  // Switched-off suppliers are listed only with includeInactive=true. The sort works on the mapped
  // copy, so the stored order does not change.
  routes.get('/purchasing/suppliers', sees, (c) =>
    ok(
      c,
      here(c, store().suppliers)
        .filter(({ isActive }) => isActive || c.req.query('includeInactive') === 'true')
        .map(wireSupplier)
        .sort((one, other) => one.name.localeCompare(other.name)),
    ),
  );

  routes.post('/purchasing/suppliers', manages, async (c) => {
    const given = read(supplierFields, await body(c));
    const supplier = { ...given, id: world.id(), hotelId: c.var.property.id, isActive: true };
    store().suppliers.push(supplier);
    audit(c, 'purchasing.supplier_added', { name: supplier.name });
    return ok(c, wireSupplier(supplier), 201);
  });

  routes.patch(`/purchasing/suppliers/${ID}`, manages, async (c) => {
    // The lookup takes inactive suppliers as well, since this route is also the way to switch one
    // on again.
    const supplier = withId(here(c, store().suppliers), c.req.param('id'), 'Supplier');
    Object.assign(supplier, read(supplierChanges, await body(c)));
    audit(c, 'purchasing.supplier_updated', { name: supplier.name });
    return ok(c, wireSupplier(supplier));
  });

  // The status filter runs after the mapping because it compares the derived status; 'received'
  // and 'partially_received' come from the receipts. The reverse puts the order added last on top.
  routes.get('/purchasing/orders', sees, (c) => {
    const { status } = c.req.query();
    return ok(
      c,
      here(c, store().purchaseOrders)
        .map((order): PurchaseOrderSummary => ({
          id: order.id,
          poNumber: order.poNumber,
          status: purchaseStatus(store(), order),
          supplierName: supplierOf(order).name,
          orderDate: order.orderDate,
          expectedDate: order.expectedDate,
          total: purchaseTotals(order.lines).total,
          currency: c.var.property.currency,
        }))
        .filter((order) => !status || order.status === status)
        .reverse(),
    );
  });

  const orderHere = (c: OpsCall, id: string) => withId(here(c, store().purchaseOrders), id, 'Purchase order');

  // Checks that the supplier, the location and the items belong to this property before a draft
  // takes them over. Lines get new ids at each save, which breaks no link: receipts point to line
  // ids, but checkOutstanding refuses goods for a draft.
  function draftFrom(c: OpsCall, given: z.output<typeof purchaseOrder>) {
    activeSupplier(c, given.supplierId);
    if (given.locationId) withId(here(c, store().locations), given.locationId, 'Location');
    for (const { stockItemId } of given.lines) withId(here(c, store().items), stockItemId, 'Item');
    return {
      ...given,
      locationId: given.locationId ?? null,
      lines: given.lines.map((one) => ({ ...one, id: world.id() })),
    };
  }

  routes.get(`/purchasing/orders/${ID}`, sees, (c) => ok(c, wireOrder(c, orderHere(c, c.req.param('id')))));

  routes.post('/purchasing/orders', manages, async (c) => {
    const { purchaseOrders } = store();
    // The body is awaited in the first spread, so the number is read and the order pushed without
    // a pause between them, and two requests cannot take the same number. It counts the orders of
    // all hotels in the store: after six orders comes PO-1007.
    const order: PurchaseOrderRecord = {
      ...draftFrom(c, read(purchaseOrder, await body(c))),
      id: world.id(),
      hotelId: c.var.property.id,
      poNumber: `PO-${1001 + purchaseOrders.length}`,
      status: 'draft',
      orderDate: occasionAt(world, c.var.property.id).businessDate,
      closeReason: null,
    };
    purchaseOrders.push(order);
    audit(c, 'purchasing.order_created', { poNumber: order.poNumber });
    return ok(c, wireOrder(c, order), 201);
  });

  routes.put(`/purchasing/orders/${ID}`, manages, async (c) => {
    const order = orderHere(c, c.req.param('id'));
    if (order.status !== 'draft') throw new Failure(409, 'Only a draft can be changed.');
    // The result of draftFrom has no id, number, status or order date, so these survive the
    // assignment.
    Object.assign(order, draftFrom(c, read(purchaseOrder, await body(c))));
    audit(c, 'purchasing.order_updated', { poNumber: order.poNumber });
    return ok(c, wireOrder(c, order));
  });

  // The from lists hold derived statuses. Once some goods have come, an approved order counts as
  // 'partially_received' and can be closed but no longer cancelled; one received in full takes
  // none of these steps.
  const STEPS = {
    approve: { from: ['draft'], to: 'approved' },
    cancel: { from: ['draft', 'approved'], to: 'cancelled' },
    close: { from: ['approved', 'partially_received'], to: 'closed' },
  } as const;

  // Registers one POST route per step, ending in /approve, /cancel or /close, with the same checks
  // for each.
  for (const [step, { from, to }] of Object.entries(STEPS)) {
    routes.post(`/purchasing/orders/${ID}/${step}`, manages, async (c) => {
      const order = orderHere(c, c.req.param('id'));
      const status = purchaseStatus(store(), order);
      if (!from.some((one) => one === status)) {
        throw new Failure(409, `This order is now ${status.replace('_', ' ')}.`);
      }
      const reason = text((await body(c)).reason);
      // Approval may go without a reason; cancelling and closing may not.
      if (step !== 'approve' && !reason) throw new Failure(400, 'Give a reason.');
      Object.assign(order, { status: to, closeReason: reason || null });
      audit(c, `purchasing.order_${to}`, { poNumber: order.poNumber, ...(reason && { reason }) });
      return ok(c, wireOrder(c, order));
    });
  }

  function wireReceipt(receipt: ReceiptRecord): GoodsReceipt {
    const { hotelId: _, purchaseOrderId, supplierId: __, lines, ...stored } = receipt;
    // A receipt without an order has null here, so a plain find is used and the answer carries
    // null in place of the order.
    const order = store().purchaseOrders.find(({ id }) => id === purchaseOrderId);
    return {
      receipt: { ...stored, ...purchaseTotals(lines) },
      purchaseOrder: order ? { id: order.id, poNumber: order.poNumber } : null,
      supplier: wireSupplier(supplierOf(receipt)),
      lines: lines.map((one) => ({
        ...wireLine(one),
        batchNumber: one.batchNumber,
        expiryDate: one.expiryDate,
      })),
    };
  }

  routes.get('/purchasing/receipts', sees, (c) =>
    ok(
      c,
      here(c, store().receipts)
        .map((receipt) => ({
          ...receiptSummary(receipt),
          supplierName: supplierOf(receipt).name,
          purchaseOrderId: receipt.purchaseOrderId,
        }))
        .reverse(),
    ),
  );

  routes.get(`/purchasing/receipts/${ID}`, sees, (c) =>
    ok(c, wireReceipt(withId(here(c, store().receipts), c.req.param('id'), 'Receipt'))),
  );

  /** Each line belongs to the order and brings no more than is still to come. */
  function checkOutstanding(order: PurchaseOrderRecord, lines: z.output<typeof goods>['lines']): void {
    // An order whose goods have all come is refused here too, because its derived status has
    // become 'received'.
    const status = purchaseStatus(store(), order);
    if (status !== 'approved' && status !== 'partially_received') {
      throw new Failure(409, `This order is ${status}: nothing can be received against it.`);
    }
    for (const { purchaseOrderLineId, stockItemId } of lines) {
      const ordered = order.lines.find(({ id }) => id === purchaseOrderLineId);
      // A missing line id, or one from another order, leaves ordered undefined, and that fails
      // this comparison as well. Below this point ordered is known to exist.
      if (ordered?.stockItemId !== stockItemId) throw new Failure(400, 'This item was not ordered.');
      // Several lines may bring the same order line, for example in two batches, so they are added
      // up first. With 10 outstanding, two lines of 6 make 12 and are refused, though each alone
      // would fit.
      const arriving = lines
        .filter((one) => one.purchaseOrderLineId === ordered.id)
        .reduce((sum, { quantity }) => sum + quantity, 0);
      const outstanding = toQuantity(ordered.quantity - receivedOf(store(), ordered.id));
      if (toQuantity(arriving) > outstanding) {
        const { description, unit } = wireLine(ordered);
        throw new Failure(409, `Only ${outstanding} ${unit} of ${description} are still to come.`);
      }
    }
  }

  routes.post('/purchasing/receipts', needs('purchase.receive'), async (c) => {
    const given = read(goods, await body(c));
    const hotelId = c.var.property.id;
    // The key counts per property and account, so two accounts that send the same key do not share
    // a receipt.
    const scope = ['receipt', hotelId, c.var.account.id];
    // Checks, booking and audit entry sit inside the callback, so they happen only when once runs
    // it. It has no await: no other request can add a receipt between the outstanding check and
    // the booking.
    const receipt = once(world, scope, given.idempotencyKey, (): ReceiptRecord => {
      const order = given.purchaseOrderId ? orderHere(c, given.purchaseOrderId) : undefined;
      if (order) checkOutstanding(order, given.lines);
      // The order's supplier wins over the one sent and is accepted even if it has been switched
      // off since.
      const supplierId = order?.supplierId ?? activeSupplier(c, given.supplierId ?? '').id;
      const locations = here(c, store().locations).filter(({ isActive }) => isActive);
      // The location sent comes first, then the order's, then the default. A wanted location that
      // is inactive is looked up and not found; it does not fall back to the default.
      const wanted = given.locationId ?? order?.locationId;
      const location = wanted
        ? withId(locations, wanted, 'Location')
        : locations.find(({ isDefault }) => isDefault);
      if (!location) throw new Failure(400, 'Choose where the goods go.');
      // This has to come before receive, which would book an unknown item with a pack size of 1.
      for (const { stockItemId } of given.lines) withId(here(c, store().items), stockItemId, 'Item');
      const occasion = occasionAt(world, hotelId);
      // An order line id is dropped when no order is named, so receivedOf cannot count these goods
      // towards an order that was not checked.
      const added: ReceiptRecord = {
        id: world.id(),
        hotelId,
        grnNumber: `GRN-${1001 + store().receipts.length}`,
        businessDate: occasion.businessDate,
        purchaseOrderId: order?.id ?? null,
        supplierId,
        locationId: location.id,
        supplierInvoiceNumber: given.supplierInvoiceNumber || null,
        supplierInvoiceDate: given.supplierInvoiceDate ?? null,
        notes: given.notes || null,
        lines: given.lines.map((one) => ({
          ...one,
          id: world.id(),
          purchaseOrderLineId: order ? (one.purchaseOrderLineId ?? null) : null,
          batchNumber: one.batchNumber || null,
          expiryDate: one.expiryDate ?? null,
        })),
      };
      // Pushing the receipt comes after its number was taken from the list's length: with four
      // receipts stored, this one is GRN-1005.
      receive(store(), occasion, added);
      audit(c, 'purchasing.goods_received', { grnNumber: added.grnNumber });
      return added;
    });
    return ok(c, wireReceipt(receipt), 201);
  });

  return routes;
}

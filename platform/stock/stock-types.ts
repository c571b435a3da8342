import type { MovementType } from '../../src/ops/core/movement-params';
import type { Supplier } from '../../src/ops/core/records/purchasing';
import type { StockItemPayload, StockLocation, StockUnit } from '../../src/ops/core/records/stock';
import type { PurchaseOrderStatus } from '../../src/ops/core/service/closed-values';

/** Balances, costs and reports follow from the movements; nothing of them is kept here. */
export interface StockItemRecord extends StockItemPayload {
  id: string;
  hotelId: string;
  unit: StockUnit;
  isActive: boolean;
}

export interface StockLocationRecord extends StockLocation {
  hotelId: string;
}

/** A line of the ledger, in the item's counting unit. Nothing in it ever changes. */
export interface MovementRecord {
  id: string;
  hotelId: string;
  stockItemId: string;
  locationId: string;
  type: MovementType;
  /** Below zero when stock goes out. */
  quantity: number;
  /** For one counting unit, before tax. */
  unitCost: number;
  businessDate: string;
  createdAt: string;
  reason: string | null;
  /** What caused it: a receipt, a count, a kitchen ticket. */
  ref: { type: string; id: string } | null;
}

export interface SupplierRecord extends Supplier {
  hotelId: string;
}

/** In purchase units. What has arrived follows from the receipts. */
export interface PurchaseLineRecord {
  id: string;
  stockItemId: string;
  quantity: number;
  unitPrice: number;
  taxPercent: number;
}

export interface PurchaseOrderRecord {
  id: string;
  hotelId: string;
  poNumber: string;
  /** "partially_received" and "received" follow from the receipts. */
  status: Exclude<PurchaseOrderStatus, 'partially_received' | 'received'>;
  supplierId: string;
  locationId: string | null;
  orderDate: string;
  expectedDate: string | null;
  notes: string | null;
  closeReason: string | null;
  lines: PurchaseLineRecord[];
}

export interface ReceiptRecord {
  id: string;
  hotelId: string;
  grnNumber: string;
  businessDate: string;
  /** Null for a direct purchase. */
  purchaseOrderId: string | null;
  supplierId: string;
  locationId: string;
  supplierInvoiceNumber: string | null;
  supplierInvoiceDate: string | null;
  notes: string | null;
  lines: (PurchaseLineRecord & {
    purchaseOrderLineId: string | null;
    batchNumber: string | null;
    expiryDate: string | null;
  })[];
}

export interface CountRecord {
  id: string;
  hotelId: string;
  countNumber: string;
  businessDate: string;
  locationId: string;
  notes: string | null;
  lines: { stockItemId: string; systemQuantity: number; countedQuantity: number }[];
}

interface RecipeLine {
  stockItemId: string;
  /** For one portion, in the item's counting unit. */
  quantity: number;
}

/** Everything that stock and purchasing keep. */
export interface StockStore {
  items: StockItemRecord[];
  locations: StockLocationRecord[];
  /** The ledger, oldest first. */
  movements: MovementRecord[];
  counts: CountRecord[];
  /** What a dish is made of, by its id. */
  recipes: Map<string, RecipeLine[]>;
  suppliers: SupplierRecord[];
  purchaseOrders: PurchaseOrderRecord[];
  receipts: ReceiptRecord[];
}

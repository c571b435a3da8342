import type { Gaps } from '@/core/api/replies';
import type { Amount } from '@/core/domain/amount';
import type { PurchaseOrderStatus } from '../service/closed-values';

// Quantities and prices are for the unit an item is bought in, and prices are before tax.

export interface Supplier {
  id: string;
  name: string;
  contactName: string | null;
  phone: string | null;
  email: string | null;
  gstin: string | null;
  address: string | null;
  paymentTermsDays?: number | null;
  notes: string | null;
  /** Only active suppliers can be chosen for new orders and receipts. */
  isActive: boolean;
}

export type SupplierPayload = Omit<Supplier, 'id' | 'isActive' | 'paymentTermsDays'> & {
  paymentTermsDays: number;
  /** For stored suppliers only. */
  isActive?: boolean;
};

export interface PurchaseOrderSummary {
  id: string;
  poNumber: string;
  status: PurchaseOrderStatus;
  supplierName: string | null;
  orderDate: string;
  expectedDate: string | null;
  /** With tax. */
  total: Amount;
  currency: string;
}

export interface PurchaseOrderLine {
  id: string;
  stockItemId: string;
  description: string;
  quantity: Amount;
  unit: string;
  unitPrice: Amount;
  taxPercent: Amount;
  lineNet: Amount;
  lineTax: Amount;
  receivedQuantity: Amount;
  outstanding: Amount;
}

export interface GoodsReceiptSummary {
  id: string;
  grnNumber: string;
  businessDate: string;
  supplierInvoiceNumber: string | null;
  /** With tax. */
  total: Amount;
  /** In the list of receipts, not among an order's own. */
  supplierName?: string | null;
  /** Missing for a direct purchase; given as `supplierName` is. */
  purchaseOrderId?: string | null;
}

export interface PurchaseOrder {
  order: {
    id: string;
    poNumber: string;
    status: PurchaseOrderStatus;
    orderDate: string;
    expectedDate: string | null;
    /** Where the goods go. */
    locationId: string | null;
    supplierId: string;
    subtotal: Amount;
    taxAmount: Amount;
    total: Amount;
    currency: string;
    notes: string | null;
    /** Why it was cancelled or closed before all had come. */
    closeReason: string | null;
  };
  supplier: Supplier;
  lines: PurchaseOrderLine[];
  receipts: GoodsReceiptSummary[];
}

const lineGaps = { description: '', unit: '' } as const;

export const purchaseOrderGaps: Gaps<PurchaseOrder> = {
  order: {},
  supplier: { name: '' },
  lines: [lineGaps],
  receipts: [{}],
};

export interface PurchaseOrderPayload {
  supplierId: string;
  locationId?: string;
  expectedDate: string | null;
  notes: string | null;
  lines: { stockItemId: string; quantity: number; unitPrice: number; taxPercent: number }[];
}

export interface GoodsReceipt {
  receipt: {
    id: string;
    grnNumber: string;
    businessDate: string;
    locationId: string;
    supplierInvoiceNumber: string | null;
    supplierInvoiceDate: string | null;
    subtotal: Amount;
    taxAmount: Amount;
    total: Amount;
    notes: string | null;
  };
  /** Null for a direct purchase. */
  purchaseOrder: { id: string; poNumber: string } | null;
  supplier: Supplier;
  lines: {
    id: string;
    description: string;
    quantity: Amount;
    unit: string;
    unitPrice: Amount;
    taxPercent: Amount;
    lineNet: Amount;
    lineTax: Amount;
    batchNumber: string | null;
    expiryDate: string | null;
  }[];
}

export const goodsReceiptGaps: Gaps<GoodsReceipt> = {
  receipt: {},
  supplier: { name: '' },
  lines: [lineGaps],
};

/** Against an order it names `purchaseOrderId` and its lines; a direct purchase names `supplierId`. */
export interface GoodsReceiptPayload {
  purchaseOrderId?: string;
  supplierId?: string;
  locationId?: string;
  supplierInvoiceNumber?: string;
  supplierInvoiceDate?: string;
  notes?: string;
  lines: {
    purchaseOrderLineId?: string;
    stockItemId: string;
    quantity: number;
    unitPrice: number;
    taxPercent: number;
    batchNumber?: string;
    expiryDate?: string;
  }[];
  idempotencyKey: string;
}

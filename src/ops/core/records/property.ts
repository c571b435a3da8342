import type { Gaps } from '@/core/api/replies';
import type { OpsScope, Permission, StaffRole } from '@/core/domain/operations/ops-permissions';

/** A property that the signed-in user may work at. */
export interface OpsProperty {
  propertyId: string;
  name: string;
  city?: string | null;
  role: StaffRole;
  organizationId: string;
}

/** The signed-in user's access to one property, and its open business day. */
export interface OpsContext {
  propertyId: string;
  role: StaffRole;
  permissions: string[];
  /** "YYYY-MM-DD", as is `calendarDate`. */
  businessDate: string;
  /** Today at the property. */
  calendarDate?: string | null;
  /** Whole days by which the business date lags the calendar date. */
  businessDaysBehind?: number | null;
}

export const contextGaps: Gaps<OpsContext> = { permissions: [] };

export type OpsStatus = 'loading' | 'unavailable' | 'no-properties' | 'error' | 'choose' | 'ready';

export type OpsKeyPart = string | number | boolean | null | undefined | object;

export interface OpsState {
  status: OpsStatus;
  userId: string | null;
  /** Empty until they are loaded. */
  properties: readonly OpsProperty[];
  property: OpsProperty | null;
  propertyId: string | null;
  /** What was last read for the property, also while a later reading has failed. */
  context: OpsContext | null;
  scope: OpsScope | null;
  error: Error | null;
  can: (code: Permission) => boolean;
  canAny: (...codes: Permission[]) => boolean;
  selectProperty: (propertyId: string) => Promise<void>;
  clearProperty: () => Promise<void>;
  /** Reads the list and everything of the open property again. */
  refresh: () => Promise<void>;
  /** Begins the cache key of everything that belongs to the open property. */
  keyFor: (...parts: OpsKeyPart[]) => readonly unknown[];
}

export type OpenProperty = OpsState & {
  property: OpsProperty;
  propertyId: string;
  context: OpsContext;
  scope: OpsScope;
};

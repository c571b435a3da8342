import { apiStatus } from '@/core/api/api-error';
import { chooseProperty } from '@/core/domain/operations/ops-screens';
import type { OpsContext, OpsProperty, OpsStatus } from './records/property';

/** Which property a user works at: null ids mean that there is no choice. */
export interface PropertyChoice {
  /** Kept on the phone from an earlier start. */
  storedId: string | null;
  /** Made since the area was opened. */
  pickedId: string | null;
}

/** How one request stands; `error` is the failure of the latest one, also when earlier data is still there. */
interface Reading<Data> {
  data: Data | undefined;
  error: Error | null;
}

/** `choice` is null until it has been read from the phone. */
export function currentProperty(
  properties: readonly OpsProperty[],
  choice: PropertyChoice | null,
): OpsProperty | null {
  if (!choice) return null;
  const { pickedId, storedId } = choice;
  // A picked property that is gone is never replaced by another one unasked.
  if (pickedId) return properties.find(({ propertyId }) => propertyId === pickedId) ?? null;
  return chooseProperty(properties, storedId);
}

/** The user has lost access to the property, or it is gone. */
export function isRefused(error: Error | null | undefined): boolean {
  const status = apiStatus(error);
  return status === 403 || status === 404;
}

export function opsStatus(
  list: Reading<readonly OpsProperty[]>,
  choice: PropertyChoice | null,
  context: Reading<OpsContext>,
): OpsStatus {
  // A platform without the operations module doesn't know the address of the list.
  if (list.error) return apiStatus(list.error) === 404 ? 'unavailable' : 'error';
  if (!list.data || !choice) return 'loading';
  if (list.data.length === 0) return 'no-properties';
  const property = currentProperty(list.data, choice);
  if (!property) return 'choose';
  if (context.error) return isRefused(context.error) ? 'choose' : 'error';
  return context.data?.propertyId === property.propertyId ? 'ready' : 'loading';
}

import { refused, type BuildResult } from '@/core/domain/build-result';
import type { Outlet, OutletUpiInput } from '../../core/records/menu';

export const UPI_ID = /^[A-Za-z0-9._-]{2,256}@[A-Za-z]{2,64}$/;

/** Both left blank take the outlet's details away. */
export function buildOutletUpi(typedId: string, typedPayee: string): BuildResult<OutletUpiInput> {
  const upiId = typedId.trim();
  if (upiId && !UPI_ID.test(upiId)) return refused('Enter a UPI ID such as hotelname@okhdfcbank', 'upiId');
  const upiPayeeName = typedPayee.trim();
  if (upiPayeeName.length > 100) return refused('Keep the payee name under 100 characters.', 'upiPayeeName');
  return { ok: true, value: { upiId: upiId || null, upiPayeeName: upiPayeeName || null } };
}

export function outletTakesUpi(outlet: Pick<Outlet, 'paymentQrUrl' | 'upiId'> | null | undefined): boolean {
  return Boolean(outlet?.paymentQrUrl || outlet?.upiId);
}

import { api } from '@/core/api/api-client';
import { CONFIG } from '@/core/api/config';
import { appendFile } from '@/core/device/form-file';
import { opsUrl } from '@/core/domain/operations/ops-screens';
import { pathId } from '@/core/domain/uuid';
import type { PickedImage } from '@/core/photos/photo-rules';

// What the operations of every family share. Each makes all its tests before it sends anything, and is async, so
// that a failed test rejects like a failed request. `x || undefined` leaves a query key or body field out.

/** What a property's API gives, without its envelope. */
export const opsApi = {
  get: async <Data>(propertyId: string, path: string, params?: object) =>
    (await api.get<Data>(opsUrl(propertyId, path), { params })).data,
  post: async <Data>(propertyId: string, path: string, body?: unknown, params?: object) =>
    (await api.post<Data>(opsUrl(propertyId, path), body, { params })).data,
  put: async <Data>(propertyId: string, path: string, body: unknown) =>
    (await api.put<Data>(opsUrl(propertyId, path), body)).data,
  patch: async <Data>(propertyId: string, path: string, body: unknown) =>
    (await api.patch<Data>(opsUrl(propertyId, path), body)).data,
  delete: async <Data>(propertyId: string, path: string) =>
    (await api.delete<Data>(opsUrl(propertyId, path))).data,
};

/** The shape only: whether the day exists is the server's to judge. */
export const DATE_PATTERN = /^\d{4}-\d{2}-\d{2}$/;

export function checkDates(message: string, ...dates: (string | undefined)[]): void {
  if (!dates.every((date) => date !== undefined && DATE_PATTERN.test(date))) throw new Error(message);
}

/** Tests a value that becomes part of a path or query against its closed list. */
export function checkListed(list: readonly string[], value: string, message: string): void {
  if (!list.includes(value)) throw new Error(message);
}

/** An id of a body or query that may be missing. */
export function checkOptionalId(id: string | null | undefined): void {
  if (id) pathId(id);
}

export function rangeParams(from?: string, to?: string): { from?: string; to?: string } | undefined {
  for (const date of [from, to]) if (date) checkDates('Invalid date', date);
  if (!from && !to) return undefined;
  return { ...(from && { from }), ...(to && { to }) };
}

/** The form of an upload: one part named "file". */
export async function fileForm(file: PickedImage): Promise<FormData> {
  const form = new FormData();
  await appendFile(form, 'file', file);
  return form;
}

/** The absolute address of a picture that only signed-in users may load. */
export function pictureAddress(propertyId: string, path: string): string {
  return CONFIG.API_URL.replace(/\/+$/, '') + opsUrl(propertyId, path);
}

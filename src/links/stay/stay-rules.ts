/*
 * Decides what the screens of a stay offer and what a guest's request may contain, without any
 * network call. Tabs, check-out and balance are worked out from the platform's records.
 * REQUEST_TYPES is the one list behind both the type RequestType and the run-time check
 * isRequestType, and buildRequest makes that check before it looks at the note.
 */
import { amountOf } from '@/core/domain/amount';
import { refused, type BuildResult } from '@/core/domain/build-result';
import { lookUp } from '@/core/domain/look-up';
import type { GuestBill, GuestPortalStay } from './stay-records';

export type StayTab = 'home' | 'order' | 'requests' | 'bill';

export function stayTabs({ features }: Pick<GuestPortalStay, 'features'>): StayTab[] {
  // The order of the rows is the order of the tabs, as the filter keeps it. A flag that is missing
  // counts as off: { bill: true, requests: true } gives home, requests, bill.
  const tabs: [StayTab, boolean | undefined][] = [
    ['home', true],
    ['order', features.ordering],
    ['requests', features.requests],
    ['bill', features.bill],
  ];
  return tabs.filter(([, isOffered]) => isOffered).map(([tab]) => tab);
}

/** Links are also given out before arrival, so a guest who isn't in the house has not always left it. */
export function hasCheckedOut(stay: Pick<GuestPortalStay, 'mode'>): boolean {
  return stay.mode === 'post_stay';
}

/** Below one paisa there is nothing to pay. */
export function hasBalance(bill: Pick<GuestBill, 'folio'>): boolean {
  // Without a folio, amountOf gets undefined. A bound just under 0.01 lets one whole paisa count,
  // while the residue of a sum such as 0.1 + 0.2 - 0.3 does not.
  return amountOf(bill.folio?.balance) > 0.009;
}

/** Each `icon` has an outline form. */
export const REQUEST_TYPES = [
  { type: 'room_cleaning', label: 'Clean my room', icon: 'sparkles' },
  { type: 'towels', label: 'Fresh towels', icon: 'water' },
  { type: 'toiletries', label: 'Toiletries', icon: 'basket' },
  { type: 'extra_bed_linen', label: 'Extra linen', icon: 'bed' },
  { type: 'maintenance', label: 'Something’s broken', icon: 'construct' },
  { type: 'other', label: 'Something else', icon: 'chatbubble-ellipses' },
] as const;
export type RequestType = (typeof REQUEST_TYPES)[number]['type'];

export function isRequestType(type: unknown): type is RequestType {
  return REQUEST_TYPES.some((row) => row.type === type);
}

const REQUEST_STATUS: Record<string, string> = {
  open: 'Received',
  in_progress: 'On it',
  done: 'Done',
  verified: 'Done',
  cancelled: 'Closed',
};

export function requestStatusLabel(status: string): string {
  // A status without a row is shown as it came.
  return lookUp(REQUEST_STATUS, status) ?? status;
}

export function requestDone(status: string): boolean {
  // A cancelled request counts as done too; an unknown status does not.
  return ['done', 'verified', 'cancelled'].includes(status);
}

export interface GuestRequestInput {
  type: RequestType;
  message?: string;
  idempotencyKey: string;
}

export function buildRequest(
  type: string | null | undefined,
  message: string,
  idempotencyKey: string,
): BuildResult<GuestRequestInput> {
  if (!isRequestType(type)) return refused('Choose what you need.');
  const note = message.trim().slice(0, 500);
  // Spreading an empty string adds no key, so a blank note leaves `message` out altogether.
  return { ok: true, value: { type, idempotencyKey, ...(note && { message: note }) } };
}

import type { Question } from '@/core/device/ask';
import { HotelStatus } from '@/core/domain/enums';
import type { Hotel } from '@/core/domain/hotels/hotel';
import type { Decision } from '../decisions';

export type HotelTab = HotelStatus | 'all';

export const HOTEL_TABS: { value: HotelTab; label: string }[] = [
  { value: 'all', label: 'ALL' },
  { value: HotelStatus.PENDING_APPROVAL, label: 'PENDING' },
  { value: HotelStatus.ACTIVE, label: 'ACTIVE' },
  { value: HotelStatus.SUSPENDED, label: 'SUSPENDED' },
  { value: HotelStatus.INACTIVE, label: 'INACTIVE' },
];

const TONES = new Map<Hotel['status'], string>([
  [HotelStatus.PENDING_APPROVAL, 'warning'],
  [HotelStatus.ACTIVE, 'success'],
  [HotelStatus.SUSPENDED, 'danger'],
]);

/** An inactive hotel needs nobody's attention here, while its owner is warned of it. */
export const moderationTone = (status: Hotel['status']) => TONES.get(status) ?? 'neutral';

export interface ModerationStep extends Decision {
  action: 'approve' | 'reject' | 'suspend' | 'reactivate';
  leadsTo: HotelStatus;
  question: (name: string) => Question;
  done: [title: string, message: string];
  failed: string;
}

const APPROVE: ModerationStep = {
  action: 'approve',
  title: '✓ Approve & Publish Hotel',
  look: 'approve',
  leadsTo: HotelStatus.ACTIVE,
  question: (name) => ({
    title: 'Approve Hotel',
    message: `Approve "${name}" for live public bookings and inventory availability?`,
    confirmLabel: 'Approve',
  }),
  done: ['Approved', 'Hotel property has been approved and is now active.'],
  failed: 'Failed to approve hotel',
};
const REJECT: ModerationStep = {
  action: 'reject',
  title: '✕ Reject Hotel Application',
  look: 'danger',
  leadsTo: HotelStatus.INACTIVE,
  question: (name) => ({
    title: 'Reject Hotel',
    message: `Reject "${name}"? The hotelier will be notified.`,
    confirmLabel: 'Reject',
    destructive: true,
  }),
  done: ['Rejected', 'Hotel application has been rejected.'],
  failed: 'Failed to reject hotel',
};
const SUSPEND: ModerationStep = {
  action: 'suspend',
  title: '⏸ Suspend Hotel Operations',
  look: 'quietDanger',
  leadsTo: HotelStatus.SUSPENDED,
  question: (name) => ({
    title: 'Suspend Hotel',
    message: `Suspend "${name}"? It will immediately stop appearing in search results.`,
    confirmLabel: 'Suspend',
    destructive: true,
  }),
  done: ['Suspended', 'Hotel property is now suspended.'],
  failed: 'Failed to suspend hotel',
};
const REACTIVATE: ModerationStep = {
  action: 'reactivate',
  title: '▶ Reactivate Hotel',
  look: 'primary',
  leadsTo: HotelStatus.ACTIVE,
  question: (name) => ({
    title: 'Reactivate Hotel',
    message: `Reactivate "${name}" to active status?`,
    confirmLabel: 'Reactivate',
  }),
  done: ['Reactivated', 'Hotel property has been reactivated.'],
  failed: 'Failed to reactivate hotel',
};

const STEPS = new Map<Hotel['status'], ModerationStep[]>([
  [HotelStatus.PENDING_APPROVAL, [APPROVE, REJECT]],
  [HotelStatus.ACTIVE, [SUSPEND]],
  [HotelStatus.SUSPENDED, [REACTIVATE]],
]);

export const moderationSteps = ({ status }: Hotel) => STEPS.get(status) ?? [];

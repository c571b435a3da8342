import type { OpsTask } from '../../src/ops/core/records/task';

/** A piece of work at a property: cleaning, maintenance, or what a guest asked for. One list for everybody. */
export interface TaskRecord extends Pick<OpsTask, 'id' | 'title' | 'status' | 'priority'> {
  hotelId: string;
  description: string | null;
  type: 'housekeeping' | 'maintenance' | 'guest_request' | 'other';
  source: 'staff' | 'guest' | 'system';
  roomUnitId: string | null;
  /** The stay whose guest asked for it. */
  stayId: string | null;
  /** An account. */
  assignedTo: string | null;
  createdAt: string;
  dueAt: string | null;
  completedAt: string | null;
  completedBy: string | null;
  completionNotes: string | null;
}

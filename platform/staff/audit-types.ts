/** A change made in operations. */
export interface AuditRecord {
  id: string;
  hotelId: string;
  /** Such as "stay.checked_in". */
  action: string;
  createdAt: string;
  actorType: 'staff' | 'admin' | 'system';
  actorId: string | null;
  details: Record<string, unknown>;
}

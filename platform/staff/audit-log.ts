import { records } from '../world';
import type { OpsCall } from './ops-routes';
import { sampleAuditLog } from './sample-audit-log';

/** Oldest first. */
export const auditRecords = records((world) => ({ entries: sampleAuditLog(world) }));

/** Every handler that changes something at a property calls this once it is done. */
export function audit(c: OpsCall, action: string, details: Record<string, unknown> = {}): void {
  const { world, property, account } = c.var;
  auditRecords(world).entries.push({
    id: world.id(),
    hotelId: property.id,
    action,
    createdAt: world.now().toISOString(),
    actorType: 'staff',
    actorId: account.id,
    details,
  });
}

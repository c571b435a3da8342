/*
 * Serves one property's audit log to holders of audit.view, newest first and in pages, without the
 * hotelId.
 */
import { Hono } from 'hono';
import { ok, pageOf } from '../http';
import type { World } from '../world';
import { auditRecords } from './audit-log';
import { needs, type OpsEnv } from './ops-routes';

export function auditRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();
  routes.get('/audit-logs', needs('audit.view'), (c) => {
    const entries = auditRecords(world).entries.filter(({ hotelId }) => hotelId === c.var.property.id);
    // The filter made a new array, so reversing it in place leaves the stored log oldest first.
    const page = pageOf(c, entries.reverse(), { usual: 50 });
    return ok(c, { ...page, data: page.data.map(({ hotelId: _, ...entry }) => entry) });
  });
  return routes;
}

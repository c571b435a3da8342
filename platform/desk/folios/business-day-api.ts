import { Hono } from 'hono';
import { z } from 'zod';
import type { PropertySettings } from '../../../src/ops/core/records/settings';
import { businessDate } from '../../hotels/business-day';
import { saveSettings, settingsOf } from '../../hotels/settings';
import { body, Failure, ok, read } from '../../http';
import { audit } from '../../staff/audit-log';
import { needs, type OpsEnv } from '../../staff/ops-routes';
import type { World } from '../../world';
import { auditPreview, closeDay, dailyReport, runsOf } from './night-audit';

const optional = (most: number) =>
  z
    .string()
    .trim()
    .max(most)
    .nullish()
    .transform((value) => value || null);

function isTimeZone(name: string): boolean {
  try {
    return Boolean(new Intl.DateTimeFormat('en', { timeZone: name }));
  } catch {
    return false;
  }
}

const settingsInput = z.object({
  timezone: z.string().trim().refine(isTimeZone, 'Enter a time zone such as Asia/Kolkata.'),
  invoicePrefix: z
    .string()
    .trim()
    .regex(/^[A-Z0-9]{1,6}$/, 'The invoice prefix is 1-6 capital letters or digits.'),
  legalName: optional(255),
  gstin: optional(15),
  googleReviewUrl: optional(500),
  guestPortalEnabled: z.boolean(),
  guestPortalPostCheckoutHours: z.number().int().min(0).max(720),
  roomServiceDeliveryMinutes: z.number().int().min(0).max(180),
  checkoutRequiresZeroBalance: z.boolean(),
  allowDirtyCheckIn: z.boolean(),
  autoNightAuditEnabled: z.boolean().optional(),
  autoNightAuditTime: z
    .string()
    .regex(/^([01]\d|2[0-3]):[0-5]\d$/, 'The night audit’s time is HH:MM.')
    .optional(),
  guestInfo: z
    .record(z.string().min(1).max(40), z.string().max(200))
    .refine((lines) => Object.keys(lines).length <= 20, 'At most 20 guest information lines.')
    .nullish(),
});

/** The end of the day, what it has brought, and the rules of the house. */
export function businessDayRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();

  routes.get('/night-audit', needs('night_audit.run'), (c) => ok(c, auditPreview(world, c.var.property.id)));

  routes.get('/night-audit/history', needs('night_audit.run'), (c) => {
    const { limit } = read(z.object({ limit: z.coerce.number().int().min(1).default(10) }), c.req.query());
    return ok(c, runsOf(world, c.var.property.id).slice(0, limit));
  });

  routes.post('/night-audit/run', needs('night_audit.run'), async (c) => {
    const { confirmSameDay } = await body(c);
    const closed = await closeDay(world, c.var.property.id, confirmSameDay === true);
    audit(c, 'night_audit.completed', { businessDate: closed });
    return ok(c, { businessDate: closed });
  });

  routes.get('/reports/daily', needs('reports.view'), (c) => {
    const { from, to } = read(z.object({ from: z.iso.date(), to: z.iso.date() }), c.req.query());
    if (from > to) throw new Failure(400, 'The report must end after it starts.');
    return ok(c, dailyReport(world, c.var.property.id, from, to));
  });

  const settings = (hotelId: string): PropertySettings => ({
    ...settingsOf(world, hotelId),
    businessDate: businessDate(world, hotelId),
  });

  routes.get('/settings', needs('property.settings'), (c) => ok(c, settings(c.var.property.id)));

  routes.put('/settings', needs('property.settings'), async (c) => {
    const input = read(settingsInput, await body(c));
    const { id } = c.var.property;
    const before = settingsOf(world, id);
    const after = {
      ...before,
      ...input,
      autoNightAuditEnabled: input.autoNightAuditEnabled ?? before.autoNightAuditEnabled,
      autoNightAuditTime: input.autoNightAuditTime ?? before.autoNightAuditTime,
      guestInfo: input.guestInfo ?? {},
    };
    saveSettings(world, id, after);
    const changed = Object.entries(after)
      .filter(
        ([key, value]) => JSON.stringify(value) !== JSON.stringify({ ...before }[key as keyof typeof before]),
      )
      .map(([key]) => key);
    audit(c, 'settings.updated', { changed });
    return ok(c, settings(id));
  });

  return routes;
}

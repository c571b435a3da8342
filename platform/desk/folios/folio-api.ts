import { Hono } from 'hono';
import { z } from 'zod';
import type { FolioDetail } from '../../../src/ops/core/records/folio';
import { body, Failure, ID, ok, pageOf, read, withId } from '../../http';
import { toPaise } from '../../money';
import { once } from '../../once';
import { audit } from '../../staff/audit-log';
import { needs, type OpsCall, type OpsEnv } from '../../staff/ops-routes';
import type { World } from '../../world';
import type { FolioRecord } from './folio-types';
import { folioRecords, foliosOf, folioTotals, post, wireFolio } from './folios';

const payment = z.object({
  amount: z
    .number('Enter the amount.')
    .positive('The amount must be more than zero.')
    .refine((amount) => toPaise(amount) === amount, 'An amount has two decimals at most.'),
  method: z.enum(['cash', 'card', 'upi', 'bank_transfer'], 'Choose how the guest paid.'),
  reference: z.string().trim().max(100).optional(),
  idempotencyKey: z.string('The request has no key.').min(1, 'The request has no key.'),
});

function detail(world: World, folio: FolioRecord): FolioDetail {
  const windows = folio.stayId ? foliosOf(world, folio.stayId) : [folio];
  return {
    folio: wireFolio(folio),
    lines: folio.lines.map(({ ref: _, ...line }) => line),
    invoices: folio.invoices,
    windows: windows.map((one) => ({
      id: one.id,
      type: one.type,
      folioNumber: one.folioNumber,
      balance: folioTotals(one).balance,
    })),
  };
}

export function folioRoutes(world: World): Hono<OpsEnv> {
  const routes = new Hono<OpsEnv>();
  const propertyFolios = (c: OpsCall) =>
    folioRecords(world).folios.filter(({ hotelId }) => hotelId === c.var.property.id);
  const folioOf = (c: OpsCall) => withId(propertyFolios(c), c.req.param('id') ?? '', 'Folio');

  routes.get('/folios', needs('folio.view'), (c) => {
    const { status = 'open' } = c.req.query();
    const found = propertyFolios(c)
      .filter((folio) => folio.status === status)
      .sort((one, other) => other.createdAt.localeCompare(one.createdAt));
    const page = pageOf(c, found, { usual: 50 });
    return ok(c, { ...page, data: page.data.map(wireFolio) });
  });

  routes.get(`/folios/${ID}`, needs('folio.view'), (c) => ok(c, detail(world, folioOf(c))));

  routes.post(`/folios/${ID}/payments`, needs('folio.post'), async (c) => {
    const { amount, method, reference, idempotencyKey } = read(payment, await body(c));
    const folio = folioOf(c);
    const line = once(world, ['folio payment', folio.id], idempotencyKey, () => {
      if (method !== 'cash' && !reference) {
        throw new Failure(400, 'Enter the card slip, UPI or bank reference.');
      }
      if (amount > folioTotals(folio).balance) {
        throw new Failure(400, 'The amount is more than the balance due.');
      }
      const posted = post(world, folio, {
        kind: 'payment',
        category: 'payment',
        description: reference ? `Payment received · ${reference}` : 'Payment received',
        amount,
        paymentMethod: method,
      });
      audit(c, 'folio.paid', { folio: folio.folioNumber, amount, method });
      return posted;
    });
    return ok(c, { id: line.id, balance: folioTotals(folio).balance }, 201);
  });

  routes.get(`/invoices/${ID}`, needs('folio.view'), (c) =>
    ok(
      c,
      withId(
        propertyFolios(c).flatMap(({ invoices }) => invoices),
        c.req.param('id'),
        'Invoice',
      ),
    ),
  );

  return routes;
}

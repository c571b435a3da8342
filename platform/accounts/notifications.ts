import { Hono } from 'hono';
import { Failure, ok } from '../http';
import type { World } from '../world';
import type { Notification } from './inboxes';

const isUnread = ({ metadata }: Notification) => !metadata.read;

export function notificationRoutes(world: World): Hono {
  const app = new Hono();

  app.get('/notifications', (c) => {
    const inbox = world.inboxes.of(world.signedIn(c).id);
    const matching = c.req.query('unreadOnly') === 'true' ? inbox.filter(isUnread) : inbox;
    const page = Math.max(1, Number(c.req.query('page')) || 1);
    const limit = Math.min(100, Math.max(1, Number(c.req.query('limit')) || 20));
    return ok(c, { data: matching.slice((page - 1) * limit, page * limit), total: matching.length });
  });

  app.get('/notifications/unread-count', (c) =>
    ok(c, { count: world.inboxes.of(world.signedIn(c).id).filter(isUnread).length }),
  );

  app.patch('/notifications/read-all', (c) => {
    const unread = world.inboxes.of(world.signedIn(c).id).filter(isUnread);
    for (const one of unread) one.metadata.read = true;
    return ok(c, { updated: unread.length });
  });

  app.patch('/notifications/:id/read', (c) => {
    const found = world.inboxes.of(world.signedIn(c).id).find(({ id }) => id === c.req.param('id'));
    if (!found) throw new Failure(404, 'Notification not found');
    found.metadata.read = true;
    return ok(c, found);
  });

  return app;
}

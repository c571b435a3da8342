/*
 * Lets an administrator search accounts, open one and change its status. The handlers return and
 * edit the records held by the world's accounts, and a status change also reaches into its
 * sessions.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import { body, Failure, ID, ok, pageOf, read, withId } from '../http';
import type { World } from '../world';
import { administrator, adminOnly } from './admin-only';

const change = z.object({
  status: z.enum(['active', 'inactive', 'suspended', 'pending_verification'], 'There is no such status.'),
});

/** Everybody who has an account, as the administrator looks after them. */
export function userRoutes(world: World): Hono {
  const routes = new Hono();
  const { accounts, sessions } = world;

  routes.get('/users', adminOnly(world), (c) => {
    const { role, status, search = '' } = c.req.query();
    const wanted = search.trim().toLowerCase();
    // An empty search matches everybody, because each text includes the empty string and the
    // joined name is always a text. Filtering yields a new array, so sorting newest first leaves
    // the accounts' own order alone.
    const found = accounts
      .all()
      .filter((account) => (!role || account.role === role) && (!status || account.status === status))
      .filter(({ firstName, lastName, email, phoneNumber, companyName }) =>
        [`${firstName} ${lastName}`, email, phoneNumber, companyName].some((text) =>
          text?.toLowerCase().includes(wanted),
        ),
      )
      .sort((one, other) => other.createdAt.localeCompare(one.createdAt));
    return ok(c, pageOf(c, found, { usual: 50, most: 500 }));
  });

  routes.get(`/users/${ID}`, adminOnly(world), (c) =>
    ok(c, withId(accounts.all(), c.req.param('id'), 'Account')),
  );

  routes.patch(`/users/${ID}/status`, async (c) => {
    // Called here and not as middleware because the handler needs the administrator's own account
    // for the comparison below.
    const admin = administrator(world, c);
    const account = withId(accounts.all(), c.req.param('id'), 'Account');
    const { status } = read(change, await body(c));
    if (account === admin) throw new Failure(409, 'You can’t change the status of your own account.');
    account.status = status;
    // Any status but active also signs the account out.
    if (status !== 'active') sessions.end(account.id);
    return ok(c, account);
  });

  return routes;
}

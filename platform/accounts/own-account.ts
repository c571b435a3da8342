import { Hono, type Context } from 'hono';
import { body, Failure, ok, text } from '../http';
import type { World } from '../world';
import { PHONE, type Account } from './accounts';
import type { Session } from './sessions';

const wireSession = ({ id, device, lastActiveAt }: Session) => ({
  id,
  ...device,
  lastActiveAt: lastActiveAt.toISOString(),
});

/** What a signed-in person does with their own account. */
export function ownAccountRoutes(world: World): Hono {
  const app = new Hono();
  const { accounts, sessions } = world;

  function currentSession(c: Context): Session {
    const session = sessions.of(c);
    if (!session) throw new Failure(401, 'Please sign in.');
    return session;
  }

  // Not a 401: that would tell the app that its session has ended.
  function confirmPassword(account: Account, password: unknown) {
    if (typeof password !== 'string' || !accounts.hasPassword(account, password)) {
      throw new Failure(400, 'Your password is not correct.');
    }
  }

  app.get('/auth/me', (c) => ok(c, world.signedIn(c)));

  app.put('/users/:id', async (c) => {
    const caller = world.signedIn(c);
    if (caller.id !== c.req.param('id') && caller.role !== 'super_admin') {
      throw new Failure(403, 'You can only change your own account.');
    }
    const account = accounts.get(c.req.param('id'));
    if (!account) throw new Failure(404, 'User not found');
    const given = await body(c);
    const changed = { ...account };
    for (const field of ['firstName', 'lastName', 'companyName', 'phoneNumber'] as const) {
      if (field in given) changed[field] = text(given[field]);
    }
    if (changed.firstName.length < 2 || changed.lastName.length < 2) {
      throw new Failure(400, 'Names must be at least 2 characters.');
    }
    if (changed.phoneNumber !== account.phoneNumber) {
      if (changed.phoneNumber && !PHONE.test(changed.phoneNumber)) {
        throw new Failure(400, 'Enter a valid phone number.');
      }
      if (!changed.phoneNumber && !account.email) {
        throw new Failure(400, 'You sign in with your mobile number, so it cannot be empty.');
      }
      accounts.checkPhoneIsFree(changed);
      changed.phoneVerified = false;
    }
    if (typeof given.metadata === 'object' && given.metadata !== null) {
      const { mustChangePassword: _, ...metadata } = given.metadata as Record<string, unknown>;
      changed.metadata = { ...account.metadata, ...metadata };
    }
    return ok(c, Object.assign(account, changed));
  });

  app.patch('/auth/toggle-otp', async (c) => {
    const account = world.signedIn(c);
    const { enable } = await body(c);
    if (typeof enable !== 'boolean') throw new Failure(400, 'Say whether to turn it on or off.');
    account.otpEnabled = enable;
    return ok(c, { message: `Two-step verification is now ${enable ? 'on' : 'off'}.` });
  });

  app.post('/auth/change-password', async (c) => {
    const account = world.signedIn(c);
    const { currentPassword, newPassword } = await body(c);
    confirmPassword(account, currentPassword);
    if (newPassword === currentPassword) throw new Failure(400, 'Choose a password you have not used yet.');
    accounts.setPassword(account, String(newPassword ?? ''));
    delete account.metadata.mustChangePassword;
    sessions.end(account.id);
    return ok(c, { message: 'Password changed. Please sign in again.' });
  });

  app.post('/auth/account/delete', async (c) => {
    const account = world.signedIn(c);
    confirmPassword(account, (await body(c)).password);
    if (account.role === 'super_admin') {
      throw new Failure(403, 'An administrator account cannot be deleted in the app.');
    }
    for (const check of world.beforeDeletion) check(account);
    sessions.end(account.id);
    world.codes.drop(account.id);
    world.inboxes.remove(account.id);
    accounts.remove(account);
    return ok(c, { message: 'Your account was deleted.' });
  });

  app.post('/auth/logout', (c) => {
    const session = currentSession(c);
    sessions.end(session.accountId, ({ id }) => id === session.id);
    return ok(c);
  });

  app.get('/auth/sessions', (c) => ok(c, sessions.ofAccount(world.signedIn(c).id).map(wireSession)));

  app.delete('/auth/sessions/:id', (c) => {
    const ended = sessions.end(world.signedIn(c).id, ({ id }) => id === c.req.param('id'));
    if (ended === 0) throw new Failure(404, 'That device is already signed out.');
    return ok(c);
  });

  app.delete('/auth/sessions', (c) => {
    const account = world.signedIn(c);
    const kept = c.req.header('x-session-id');
    if (!sessions.ofAccount(account.id).some(({ id }) => id === kept)) {
      throw new Failure(400, 'This device has no session. Please sign in again.');
    }
    return ok(c, { revoked: sessions.end(account.id, ({ id }) => id !== kept) });
  });

  app.post('/push/devices', async (c) => {
    const session = currentSession(c);
    const token = text((await body(c)).token);
    if (!token) throw new Failure(400, 'A device token is required.');
    sessions.addPushToken(session, token);
    return ok(c, null, 201);
  });

  app.delete('/push/devices', async (c) => {
    const { accountId } = currentSession(c);
    const token = text((await body(c)).token);
    for (const session of sessions.ofAccount(accountId)) session.pushTokens.delete(token);
    return ok(c);
  });

  return app;
}

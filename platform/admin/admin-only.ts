/*
 * Checks that the signed-in account is a `super_admin`: `administrator` returns it to handlers
 * that need to know who acts, and `adminOnly` turns the same check into middleware.
 */
import type { Context, MiddlewareHandler } from 'hono';
import type { Account } from '../accounts/accounts';
import { Failure } from '../http';
import type { World } from '../world';

export function administrator(world: World, c: Context): Account {
  const account = world.signedIn(c);
  if (account.role !== 'super_admin') throw new Failure(403, 'Only an administrator can do that.');
  return account;
}

/** Lets only administrators pass. */
export const adminOnly =
  (world: World): MiddlewareHandler =>
  async (c, next) => {
    administrator(world, c);
    await next();
  };

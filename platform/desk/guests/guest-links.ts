/*
 * Issues, revokes and checks the tokens by which a guest reaches a stay. The links live in one
 * list per world, which starts with the sample links; revoked ones remain there with their time.
 * Portal requests go through `stayOf`, which takes the token from the header, asks `linkedStay`
 * for the stay and notes the use.
 */
import { randomBytes } from 'node:crypto';
import type { Context } from 'hono';
import { staysOf, stayStatus, type BookedStay } from '../../bookings/stays';
import { settingsOf } from '../../hotels/settings';
import { Failure } from '../../http';
import { records, type World } from '../../world';
import type { GuestLink } from './link-types';
import { sampleLinks } from './sample-links';

export const guestLinkRecords = records((world) => ({ links: sampleLinks(world) }));

export function issueLink(world: World, { reservation, stay }: BookedStay): GuestLink {
  // This has to precede the push: links are revoked by stay, so the new one would be ended too.
  revokeLink(world, stay.id);
  const link: GuestLink = {
    token: randomBytes(32).toString('base64url'),
    hotelId: reservation.hotelId,
    stayId: stay.id,
    issuedAt: world.now().toISOString(),
    revokedAt: null,
    lastUsedAt: null,
  };
  guestLinkRecords(world).links.push(link);
  return link;
}

export function revokeLink(world: World, stayId: string): void {
  const now = world.now().toISOString();
  for (const link of guestLinkRecords(world).links) {
    // A link revoked earlier keeps its first time.
    if (link.stayId === stayId) link.revokedAt ??= now;
  }
}

/** The stay that a token opens; nothing once it was revoked or has ended after check-out. */
export function linkedStay(world: World, token: string): BookedStay | undefined {
  const link = guestLinkRecords(world).links.find((one) => one.token === token && !one.revokedAt);
  const found = link && staysOf(world, link.hotelId).find(({ stay }) => stay.id === link.stayId);
  if (!link || !found || ['cancelled', 'no_show'].includes(stayStatus(found))) return undefined;
  const { guestPortalEnabled, guestPortalPostCheckoutHours } = settingsOf(world, link.hotelId);
  const { checkedOutAt } = found.stay;
  // Before check-out this is 0. With a limit of 48, a guest who left 36 hours ago still gets in,
  // and one who left 49 hours ago doesn't.
  const hoursSince = checkedOutAt ? (world.now().getTime() - Date.parse(checkedOutAt)) / 3_600_000 : 0;
  return guestPortalEnabled && hoursSince <= guestPortalPostCheckoutHours ? found : undefined;
}

/** The stay whose guest sends the request: their link's token stands in its header. */
export function stayOf(world: World, c: Context): BookedStay {
  const token = /^Guest (\S+)$/.exec(c.req.header('authorization') ?? '')?.[1] ?? '';
  const guest = linkedStay(world, token);
  if (!guest) {
    throw new Failure(401, 'This stay link is not valid any more. Ask the front desk for a new one.');
  }
  // Only accepted requests get here, so a refused token leaves no time of use.
  for (const link of guestLinkRecords(world).links) {
    if (link.token === token) link.lastUsedAt = world.now().toISOString();
  }
  return guest;
}

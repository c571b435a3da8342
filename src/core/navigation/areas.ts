import { UserRole } from '@/core/domain/enums';

const GUEST_AREA = '(guest)';

const AREA_OF_ROLE = new Map<string | undefined, string>([
  [UserRole.SUPER_ADMIN, '(admin)'],
  [UserRole.HOTELIER, '(hotelier)'],
  [UserRole.TRAVEL_AGENT, '(agent)'],
  [UserRole.STAFF, '(ops)'],
]);

const AREAS = new Set([GUEST_AREA, ...AREA_OF_ROLE.values()]);

/** The area that the app opens for a user; without one, or with a role that has none, the guest's. */
export function areaOf(user: { role: string } | null): string {
  return AREA_OF_ROLE.get(user?.role) ?? GUEST_AREA;
}

export function isArea(segment: string | undefined): boolean {
  return segment !== undefined && AREAS.has(segment);
}

import type { RatePlan, RoomCategory } from '@/core/domain/hotel';

/** A plan that names no room category belongs to every one of the hotel. */
export function plansOfRoom(ratePlans: RatePlan[], roomId: string): RatePlan[] {
  return ratePlans.filter((plan) => !plan.roomId || plan.roomId === roomId);
}

export function activePlans(ratePlans: RatePlan[]): RatePlan[] {
  return ratePlans.filter((plan) => plan.isActive !== false);
}

export function childrenAllowance(room: RoomCategory): number | 'No' {
  if (room.childrenAllowed === false) return 'No';
  const children = Number(room.maxChildren);
  if (children > 0) return children;
  return Math.max(0, (Number(room.maxOccupancy) || 2) - 1);
}

export function roomCurrency(hotelCurrency: string | null | undefined, room: RoomCategory): string {
  return hotelCurrency || room.currency || 'USD';
}

import { useCallback, useSyncExternalStore } from 'react';
import type { InventoryHold } from '@/core/domain/hotels/inventory';
import { instantOf } from '@/core/format/calendar';

/** Below this a hold is about to run out and can be extended. */
export const EXPIRING_SECONDS = 180;

export function secondsUntil(expiresAt: string, now: number): number {
  return Math.max(0, Math.floor(((instantOf(expiresAt) ?? 0) - now) / 1000));
}

/**
 * A hold that has just been given can't be over. Where the phone's clock says so, the clock is wrong, and the hold lasts
 * from now on: the guest could never book otherwise.
 */
export function onPhonesClock(hold: InventoryHold, minutes: number, now: number): InventoryHold {
  if (secondsUntil(hold.expiresAt, now) > 0) return hold;
  return { ...hold, expiresAt: new Date(now + minutes * 60_000).toISOString() };
}

export function clockText(seconds: number): string {
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}

const listeners = new Set<() => void>();
let timer: ReturnType<typeof setInterval> | undefined;

/** One clock for all, so that no two places disagree about whether a hold has run out. */
function everySecond(onTick: () => void) {
  listeners.add(onTick);
  timer ??= setInterval(() => listeners.forEach((listener) => listener()), 1000);
  return () => {
    listeners.delete(onTick);
    if (listeners.size > 0) return;
    clearInterval(timer);
    timer = undefined;
  };
}

/** Counts down; 0 without a time. */
export function useSecondsUntil(expiresAt: string | undefined): number {
  const secondsLeft = useCallback(() => (expiresAt ? secondsUntil(expiresAt, Date.now()) : 0), [expiresAt]);
  return useSyncExternalStore(everySecond, secondsLeft, secondsLeft);
}

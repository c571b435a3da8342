import { useCallback, useSyncExternalStore } from 'react';
import { instantOf } from '@/core/format/calendar';

/** Below this a hold is about to run out and can be extended. */
export const EXPIRING_SECONDS = 180;

export function secondsUntil(expiresAt: string, now: number): number {
  return Math.max(0, Math.floor(((instantOf(expiresAt) ?? 0) - now) / 1000));
}

export function clockText(seconds: number): string {
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}

function everySecond(onTick: () => void) {
  const timer = setInterval(onTick, 1000);
  return () => clearInterval(timer);
}

/** Counts down; 0 without a time. */
export function useSecondsUntil(expiresAt: string | undefined): number {
  const secondsLeft = useCallback(() => (expiresAt ? secondsUntil(expiresAt, Date.now()) : 0), [expiresAt]);
  return useSyncExternalStore(everySecond, secondsLeft, secondsLeft);
}

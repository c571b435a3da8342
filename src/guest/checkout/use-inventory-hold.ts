import { useCallback, useEffect, useRef, useState } from 'react';
import { readableError } from '@/core/api/readable-error';
import type { InventoryHold } from '@/core/domain/hotels/inventory';
import { inventoryService } from '@/core/domain/hotels/inventory-service';
import { workInTurn } from '@/core/write/in-turn';
import { clockText, EXPIRING_SECONDS, onPhonesClock, secondsUntil, useSecondsUntil } from './hold-time';

const LOCK_FAILED = 'Failed to lock room inventory. The selected dates may no longer be available.';

type HoldStatus = 'idle' | 'locking' | 'active' | 'expiring' | 'expired' | 'released' | 'error';

interface InventoryHoldOptions {
  roomId: string;
  checkInDate: string;
  checkOutDate: string;
  numRooms?: number;
  holdDurationMinutes?: number;
  /** Takes a hold without being asked. */
  autoLock?: boolean;
}

interface HoldState {
  status: HoldStatus;
  /** Kept after it has expired, to be shown. */
  hold: InventoryHold | null;
  errorMessage: string | null;
}

/**
 * The server answers a guest who asks again with the hold they have, so giving one back must not overtake or follow
 * the request of a checkout that was opened since.
 */
const inTurn = workInTurn();

/** The server lets a hold that was not given back lapse, so a failure needs no answer. */
async function release(hold: InventoryHold): Promise<void> {
  await inventoryService.releaseInventoryLock(hold).catch(() => undefined);
}

function statusAt(status: HoldStatus, hold: InventoryHold | null, secondsLeft: number): HoldStatus {
  if (status !== 'active' || !hold) return status;
  if (secondsLeft === 0) return 'expired';
  return secondsLeft < EXPIRING_SECONDS ? 'expiring' : 'active';
}

/** Keeps rooms held for the guest until a booking takes them over or the screen closes. */
export function useInventoryHold({
  roomId,
  checkInDate,
  checkOutDate,
  numRooms = 1,
  holdDurationMinutes = 15,
  autoLock = false,
}: InventoryHoldOptions) {
  const canLock = !!roomId && !!checkInDate && !!checkOutDate;
  const [{ status: phase, hold, errorMessage }, setState] = useState<HoldState>({
    status: autoLock && canLock ? 'locking' : 'idle',
    hold: null,
    errorMessage: null,
  });

  /** What has to be given back when the screen closes. */
  const remembered = useRef<InventoryHold | null>(null);
  /** The hold that a booking request carries: it may be the booking's by now, so it is never given back. */
  const bookedOn = useRef<InventoryHold | null>(null);
  const newestRequest = useRef(0);
  const isClosed = useRef(false);

  const unexpired = useCallback(() => {
    const current = remembered.current;
    return current && secondsUntil(current.expiresAt, Date.now()) > 0 ? current : null;
  }, []);

  const giveBackUnlessBooked = useCallback((held: InventoryHold | null) => {
    if (held && held.holdId !== bookedOn.current?.holdId) void inTurn(() => release(held));
  }, []);

  const acquireHold = useCallback(
    async (minutes?: number): Promise<InventoryHold | null> => {
      if (!canLock) return null;
      setState((state) => ({ ...state, status: 'locking', errorMessage: null }));
      const request = ++newestRequest.current;
      const previous = unexpired();
      const lasting = minutes || holdDurationMinutes;
      try {
        const taken = await inTurn(async () => {
          const reply = await inventoryService.lockInventory({
            roomId,
            checkInDate,
            checkOutDate,
            numRooms,
            holdDurationMinutes: lasting,
          });
          if (request === newestRequest.current) return onPhonesClock(reply, lasting, Date.now());
          // The screen has closed or asked again: nobody would use this hold.
          if (reply.holdId !== unexpired()?.holdId) await release(reply);
          return null;
        });
        if (!taken) return null;
        remembered.current = taken;
        setState({ status: 'active', hold: taken, errorMessage: null });
        if (previous?.holdId !== taken.holdId) giveBackUnlessBooked(previous);
        return taken;
      } catch (failure) {
        if (request !== newestRequest.current) return null;
        const message = readableError(failure, LOCK_FAILED, ', ');
        if (!previous) remembered.current = null;
        setState((state) =>
          previous
            ? { ...state, status: 'active', errorMessage: message }
            : { status: 'error', hold: null, errorMessage: message },
        );
        return null;
      }
    },
    [
      canLock,
      roomId,
      checkInDate,
      checkOutDate,
      numRooms,
      holdDurationMinutes,
      unexpired,
      giveBackUnlessBooked,
    ],
  );

  useEffect(() => {
    // A hold for another stay counts no more, so the state changes before the reply comes.
    if (autoLock && !bookedOn.current) void acquireHold();
  }, [autoLock, acquireHold]);

  useEffect(() => {
    isClosed.current = false;
    return () => {
      isClosed.current = true;
      newestRequest.current += 1;
      giveBackUnlessBooked(unexpired());
    };
  }, [giveBackUnlessBooked, unexpired]);

  async function releaseHold(): Promise<void> {
    const held = unexpired();
    if (!held) return;
    await inTurn(() => release(held));
    remembered.current = null;
    setState({ status: 'released', hold: null, errorMessage: null });
  }

  /** To be called as the booking request goes out with the hold. */
  function lendToBooking(): void {
    bookedOn.current = remembered.current;
  }

  /**
   * The server has refused the booking, so the hold is this screen's again. It may also be the reason: given back on
   * another phone of the guest, or run out by the server's clock. So it is taken anew before the next attempt.
   */
  function takeBackFromBooking(): void {
    bookedOn.current = null;
    if (isClosed.current) giveBackUnlessBooked(unexpired());
    else void acquireHold();
  }

  function markConfirmed(): void {
    remembered.current = null;
    setState((state) => {
      const secondsLeft = state.hold ? secondsUntil(state.hold.expiresAt, Date.now()) : 0;
      return { ...state, status: statusAt(state.status, state.hold, secondsLeft), hold: null };
    });
  }

  const secondsRemaining = useSecondsUntil(phase === 'active' ? hold?.expiresAt : undefined);
  const status = statusAt(phase, hold, secondsRemaining);
  return {
    hold,
    status,
    isLocking: status === 'locking',
    isActive: status === 'active' || status === 'expiring',
    isExpiring: status === 'expiring',
    isExpired: status === 'expired',
    secondsRemaining,
    formattedTime: clockText(secondsRemaining),
    errorMessage,
    acquireHold,
    releaseHold,
    refreshHold: () => acquireHold(),
    lendToBooking,
    takeBackFromBooking,
    markConfirmed,
  };
}

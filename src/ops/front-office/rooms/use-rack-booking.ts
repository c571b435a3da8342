import { useRouter } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { showAlert } from '@/core/device/alert';
import { prefilledOfflineForm } from '@/core/domain/bookings/offline-booking';
import { useInFront } from '@/core/navigation/use-in-front';
import { opsService } from '../../core/ops-service';
import type { Rack } from '../../core/records/rack';
import {
  selectionCheckOut,
  selectionLines,
  unavailableReason,
  type RackSelection,
} from './rack-selection-rules';

/** Asks whether the chosen rooms can still be had, and opens the new reservation with them. */
export function useRackBooking(
  propertyId: string,
  selection: RackSelection | null,
  refresh: () => Promise<unknown>,
) {
  const router = useRouter();
  const isInFront = useInFront();
  const [checking, setChecking] = useState<RackSelection | null>(null);
  /** What is being asked for; an answer for rooms that are no longer the chosen ones leads nowhere. */
  const asked = useRef<RackSelection | null>(null);
  useEffect(() => {
    asked.current = null;
  }, [selection]);

  async function book(rack: Rack) {
    if (!selection || asked.current === selection) return;
    const lines = selectionLines(rack, selection);
    if (lines.length === 0) return;
    const checkIn = selection.checkIn;
    const checkOut = selectionCheckOut(selection);
    const form = prefilledOfflineForm(propertyId, { checkInDate: checkIn, checkOutDate: checkOut, lines });

    asked.current = selection;
    setChecking(selection);
    const reason = await opsService.quoteReservation(propertyId, form).then(() => null, unavailableReason);
    setChecking((now) => (now === selection ? null : now));
    if (asked.current !== selection) return;
    asked.current = null;
    if (!isInFront()) return;
    if (reason) {
      void refresh();
      showAlert('Not available', reason);
      return;
    }
    router.navigate({
      pathname: '/(ops)/front-desk/new',
      params: { checkIn, checkOut, rooms: JSON.stringify(lines) },
    });
  }

  return { book, isBooking: checking !== null && checking === selection };
}

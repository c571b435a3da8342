import { useLayoutEffect } from 'react';
import { showAlert } from '@/core/device/alert';
import type { CalendarDay, CalendarRoom } from '@/core/domain/hotels/hotel';
import type { BulkInventoryUpdate } from '@/core/domain/hotels/inventory';
import { readableError } from '@/core/format/readable-error';
import type { Reading } from '@/core/query/reading';
import { useRecordWrites } from '@/core/write/use-record-writes';
import type { BulkResult } from '../bulk-edit-rules';
import type { CalendarDayEdit } from '../calendar-edit-rules';
import { holdsUpdate } from '../day-update-rules';
import type { CalendarEdits } from './calendar-edits';

interface DayWritesOptions {
  bulkUpdate: (update: BulkInventoryUpdate) => Promise<unknown>;
  refresh: () => Promise<void>;
  /** What was typed for a day as its change. */
  updateOf: (room: CalendarRoom, day: CalendarDay, edit: CalendarDayEdit) => BulkResult;
  failed: string;
  saved: (date: string) => string;
}

const dayId = (roomId: string, date: string) => `${roomId} ${date}`;

/** Writes single nights of the calendar that `calendar` reads, one change at a time for each. */
export function useDayWrites(
  calendar: Reading<CalendarRoom[]>,
  edits: CalendarEdits,
  { bulkUpdate, refresh, updateOf, failed, saved }: DayWritesOptions,
) {
  const writeTo = useRecordWrites(calendar, refresh);
  // Before anything is painted, or the old prices would flash up.
  useLayoutEffect(() => edits.dropSaved(), [edits, calendar.dataUpdatedAt]);

  function write(
    update: BulkInventoryUpdate,
    { failed: reason, onDone }: { failed: string; onDone: (isRead: boolean) => void },
  ) {
    const { roomId, startDate } = update;
    writeTo(dayId(roomId, startDate)).run(() => bulkUpdate(update), {
      failed: (failure) => readableError(failure, reason),
      isDone(rooms) {
        const room = rooms.find((one) => one.roomId === roomId);
        const day = room?.days.find(({ date }) => date === startDate);
        // Another room category or other dates may be shown by now.
        return day && holdsUpdate(day, update);
      },
      onDone: (_, now) => onDone(now !== undefined),
      onFailed: (failure) => showAlert('Save Failed', failure),
    });
  }

  function save(room: CalendarRoom, day: CalendarDay) {
    const edit = edits.unsaved(room.roomId, day.date);
    if (!edit) return;
    const update = updateOf(room, day, edit);
    if (!update.ok) return showAlert(update.title, update.error);
    write(update.value, {
      failed,
      onDone(isRead) {
        edits.markSaved(room.roomId, day.date, edit);
        if (isRead) edits.dropSaved();
        showAlert('Saved', saved(day.date));
      },
    });
  }

  return { write, save, isBusy: (roomId: string, date: string) => writeTo(dayId(roomId, date)).isBusy };
}

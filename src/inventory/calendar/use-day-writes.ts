import { useLayoutEffect } from 'react';
import { showAlert } from '@/core/device/alert';
import type { CalendarDay, CalendarRoom } from '@/core/domain/hotels/hotel';
import type { BulkInventoryUpdate } from '@/core/domain/hotels/inventory';
import { readableError } from '@/core/format/readable-error';
import type { Reading } from '@/core/query/reading';
import { useRecordWrites } from '@/core/write/use-record-writes';
import type { BulkResult } from '../bulk-edit-rules';
import type { CalendarDayEdit } from '../calendar-edit-rules';
import { holdsEdit } from '../day-update-rules';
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
    options: { isDone: (day: CalendarDay) => boolean; onDone: () => void; failed: string },
  ) {
    const { roomId, startDate } = update;
    writeTo(dayId(roomId, startDate)).run(() => bulkUpdate(update), {
      failed: (failure) => readableError(failure, options.failed),
      isDone(rooms) {
        const room = rooms.find((one) => one.roomId === roomId);
        const day = room?.days.find(({ date }) => date === startDate);
        return day !== undefined && options.isDone(day);
      },
      onDone: options.onDone,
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
      isDone: (now) => holdsEdit(room, now, edit),
      onDone() {
        edits.markSaved(room.roomId, day.date, edit);
        showAlert('Saved', saved(day.date));
      },
    });
  }

  return { write, save, isBusy: (roomId: string, date: string) => writeTo(dayId(roomId, date)).isBusy };
}

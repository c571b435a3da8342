import { useQueryClient, type QueryKey } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useLayoutEffect } from 'react';
import { apiError } from '@/core/api/api-error';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import type { CalendarDay, CalendarRoom } from '@/core/domain/hotels/hotel';
import type { BulkInventoryUpdate } from '@/core/domain/hotels/inventory';
import type { Reading } from '@/core/query/reading';
import { useRecordWrites } from '@/core/write/use-record-writes';
import type { BulkResult } from '../bulk-edit-rules';
import { nightObjection, nightOf, type CalendarDayEdit, type Night } from '../calendar-edit-rules';
import { holdsUpdate } from '../day-update-rules';
import { dayKey, type CalendarEdits } from './calendar-edits';

interface DayWritesOptions {
  /** Reads one room category from a first date to a last. */
  calendarOf: (
    roomId: string,
    startDate: string,
    endDate: string,
  ) => { queryKey: QueryKey; queryFn: () => Promise<CalendarRoom[]> };
  bulkUpdate: (update: BulkInventoryUpdate) => Promise<unknown>;
  refresh: () => Promise<void>;
  /** What was typed for a day as its change. */
  updateOf: (room: CalendarRoom, day: CalendarDay, edit: CalendarDayEdit) => BulkResult;
  failed: string;
  saved: (date: string) => string;
}

interface NightWrite {
  /** Throws why the night must not be changed: before each attempt, as the first may not have arrived. */
  checkNight?: () => Promise<void>;
  failed: string;
  /** With what has been read since, where the reply was lost. */
  onDone: (now?: CalendarRoom[]) => void;
}

/** How old a reading of a night may be at the press, in milliseconds. The last one from while it was typed still counts. */
const STILL_NEW = 2000;

/** Writes single nights of the calendar that `calendar` reads, one change at a time for each. */
export function useDayWrites(
  calendar: Reading<CalendarRoom[]>,
  edits: CalendarEdits,
  { calendarOf, bulkUpdate, refresh, updateOf, failed, saved }: DayWritesOptions,
) {
  const cache = useQueryClient();
  const writeTo = useRecordWrites(calendar, refresh);
  const rooms = calendar.data;
  // Before anything is painted, or the old prices would flash up.
  useLayoutEffect(() => edits.dropSaved(rooms), [edits, rooms, calendar.dataUpdatedAt]);

  function write(update: BulkInventoryUpdate, { checkNight, failed: reason, onDone }: NightWrite) {
    const { roomId, startDate: date } = update;
    const send = async () => {
      await checkNight?.();
      return bulkUpdate(update);
    };
    writeTo(dayKey(roomId, date)).run(send, {
      failed: (failure) => readableError(failure, reason),
      isDone(now) {
        const night = nightOf(now, roomId, date);
        // Another room category or other dates may be shown by now.
        return night && holdsUpdate(night.day, update);
      },
      onDone: (_, now) => onDone(now),
      onFailed: (failure) => showAlert('Save Failed', failure),
    });
  }

  /** Of the night alone: the whole calendar can be a year. */
  const readNight = (roomId: string, date: string, staleTime: number) =>
    cache.fetchQuery({ ...calendarOf(roomId, date, date), staleTime, retry: false });
  // While somebody types, so that no press waits for it; a failure is told at the press.
  const readAhead = useEffectEvent(({ room, day }: Night) => {
    readNight(room.roomId, day.date, STILL_NEW / 2).catch(() => {});
  });
  useEffect(() => edits.subscribe((typedIn) => typedIn && readAhead(typedIn)), [edits]);

  /** The screen may have stood open for an hour: no colleague's price is typed over unseen. */
  async function checkNight(roomId: string, date: string, edit: CalendarDayEdit) {
    const read = await readNight(roomId, date, STILL_NEW).catch((failure: unknown) => {
      throw new Error(`Nothing was sent. ${apiError(failure)}`);
    });
    const now = nightOf(read, roomId, date);
    const shown = edits.shown(roomId, date);
    const objection = now && shown && nightObjection(now, shown, edit);
    if (!objection) return;
    edits.agree(now);
    throw new Error(objection);
  }

  function save(room: CalendarRoom, day: CalendarDay) {
    const { roomId } = room;
    const { date } = day;
    const edit = edits.unsaved(roomId, date);
    if (!edit) return;
    const update = updateOf(room, day, edit);
    if (!update.ok) return showAlert(update.title, update.error);
    write(update.value, {
      checkNight: () => checkNight(roomId, date, edit),
      failed,
      onDone(now) {
        edits.markSaved(roomId, date, edit);
        // It has been drawn already, before this was marked as saved.
        if (now) edits.dropSaved(now);
        showAlert('Saved', saved(date));
      },
    });
  }

  return { write, save, isBusy: (roomId: string, date: string) => writeTo(dayKey(roomId, date)).isBusy };
}

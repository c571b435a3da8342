import { useQueryClient, type QueryKey } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useLayoutEffect } from 'react';
import { apiError } from '@/core/api/api-error';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import type { CalendarDay, CalendarRoom } from '@/core/domain/hotels/hotel';
import type { BulkInventoryUpdate } from '@/core/domain/hotels/inventory';
import type { Check } from '@/core/query/agreed';
import type { Reading } from '@/core/query/reading';
import { useRecordWrites } from '@/core/write/use-record-writes';
import type { BulkResult } from '../bulk-edit-rules';
import { nightObjection, nightOf, type CalendarDayEdit, type Night } from '../calendar-edit-rules';
import { holdsUpdate } from '../day-update-rules';
import type { CalendarEdits } from './calendar-edits';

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

interface Write {
  send: () => Promise<unknown>;
  check?: Check;
  isDone: (day: CalendarDay) => boolean;
  failed: string;
  /** With what has been read since, where the reply was lost. */
  onDone: (now?: CalendarRoom[]) => void;
}

const dayId = (roomId: string, date: string) => `${roomId} ${date}`;

/** How old a reading of a night may be, in milliseconds: at the press, and while somebody types. */
const STILL_NEW = 2000;
const READ_AHEAD = 1000;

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

  // Of the night alone: the whole calendar can be a year, and two saves at once would cut each other's reading off.
  function nightQuery(roomId: string, date: string) {
    const { queryKey, queryFn } = calendarOf(roomId, date, date);
    return { queryKey: [...queryKey, 'now'], queryFn, retry: false };
  }
  const readNight = (roomId: string, date: string, staleTime: number) =>
    cache.fetchQuery({ ...nightQuery(roomId, date), staleTime });
  // While somebody types, so that no press waits for it; a failure is told at the press.
  const readAhead = useEffectEvent((roomId: string, date: string) => {
    readNight(roomId, date, READ_AHEAD).catch(() => {});
  });
  useEffect(
    () => edits.subscribe((roomId, date) => void (roomId && date && readAhead(roomId, date))),
    [edits],
  );

  async function nightNow(roomId: string, date: string): Promise<Night | undefined> {
    try {
      return nightOf(await readNight(roomId, date, STILL_NEW), roomId, date);
    } catch (failure) {
      throw new Error(`Nothing was sent. ${apiError(failure)}`);
    }
  }

  function run(roomId: string, date: string, { send, check, isDone, failed: reason, onDone }: Write) {
    writeTo(dayId(roomId, date)).run(send, {
      check,
      failed: (failure) => readableError(failure, reason),
      isDone(now) {
        const night = nightOf(now, roomId, date);
        // Another room category or other dates may be shown by now.
        return night && isDone(night.day);
      },
      onDone(_, now) {
        // A reading that was begun before can't know of this change.
        cache.removeQueries(nightQuery(roomId, date));
        onDone(now);
      },
      onFailed: (failure) => showAlert('Save Failed', failure),
    });
  }

  /** For what isn't typed, such as closing a night: there is nothing to compare. */
  const write = (update: BulkInventoryUpdate, options: Pick<Write, 'failed' | 'onDone'>) =>
    run(update.roomId, update.startDate, {
      ...options,
      send: () => bulkUpdate(update),
      isDone: (day) => holdsUpdate(day, update),
    });

  function save(room: CalendarRoom, day: CalendarDay) {
    const edit = edits.unsaved(room.roomId, day.date);
    if (!edit) return;
    const typed = updateOf(room, day, edit);
    if (!typed.ok) return showAlert(typed.title, typed.error);
    let update = typed.value;
    run(room.roomId, day.date, {
      check: {
        begin: () => {},
        async pass() {
          const now = await nightNow(room.roomId, day.date);
          if (!now) return;
          const objection = nightObjection(now, edit);
          if (objection) {
            edits.agree(now);
            throw new Error(objection);
          }
          // The calendar on screen may be older: its currency, or which prices are the night's own.
          const latest = updateOf(now.room, now.day, edit);
          if (latest.ok) update = latest.value;
        },
      },
      send: () => bulkUpdate(update),
      isDone: (now) => holdsUpdate(now, update),
      failed,
      onDone(now) {
        edits.markSaved(room.roomId, day.date, edit);
        if (now) edits.dropSaved(now);
        showAlert('Saved', saved(day.date));
      },
    });
  }

  return { write, save, isBusy: (roomId: string, date: string) => writeTo(dayId(roomId, date)).isBusy };
}

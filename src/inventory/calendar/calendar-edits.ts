import { useSyncExternalStore } from 'react';
import type { CalendarRoom } from '@/core/domain/hotels/hotel';
import {
  figureText,
  nightOf,
  type CalendarDayEdit,
  type Night,
  type TypedText,
} from '../calendar-edit-rules';

interface Typed extends TypedText {
  /** The platform has it, but the calendar on screen is from before. */
  isSaved?: boolean;
}

type Day = Readonly<Record<string, Typed>>;

const dayKey = (roomId: string, date: string) => `${roomId} ${date}`;

/** Told of every change, and in which night somebody has typed. */
type Listener = (roomId?: string, date?: string) => void;

/**
 * What is typed into a calendar and not saved yet. It stands outside the screen's state, so that a key press draws one
 * field and not a year of them.
 */
export class CalendarEdits {
  private days = new Map<string, Day>();
  private listeners = new Set<Listener>();

  subscribe = (listener: Listener) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  typed(roomId: string, date: string, field: string): Typed | undefined {
    return this.days.get(dayKey(roomId, date))?.[field];
  }

  /** Nothing when all of the day has been saved. */
  unsaved(roomId: string, date: string): CalendarDayEdit | undefined {
    const fields = Object.entries(this.days.get(dayKey(roomId, date)) ?? {}).filter(
      ([, { isSaved }]) => !isSaved,
    );
    return fields.length > 0 ? Object.fromEntries(fields) : undefined;
  }

  /** `before` is what the night has for the field; it counts when nothing is typed there yet. */
  type(roomId: string, date: string, field: string, { before, ...text }: TypedText) {
    const key = dayKey(roomId, date);
    const typed = this.typed(roomId, date, field);
    // What was saved a moment ago isn't in the calendar on screen, nor are the prices that follow from it.
    const isOld = Object.values(this.days.get(key) ?? {}).some((one) => one.before === undefined);
    const picture = isOld ? undefined : typed ? typed.before : before;
    this.days.set(key, { ...this.days.get(key), [field]: { ...text, before: picture } });
    this.listeners.forEach((listener) => listener(roomId, date));
  }

  /** The user has been told what the night has by now. */
  agree(night: Night) {
    const key = dayKey(night.room.roomId, night.day.date);
    this.change(key, (typed, field) => ({ ...typed, before: figureText(night, field) }));
  }

  /**
   * Later texts stay unsaved, and are compared with the next reading: the save itself has changed the night. What was sent
   * is shown until then.
   */
  markSaved(roomId: string, date: string, sent: CalendarDayEdit) {
    this.change(dayKey(roomId, date), (typed, field) => ({
      ...typed,
      before: undefined,
      isSaved: typed.text === sent[field]?.text && typed.currency === sent[field].currency,
    }));
    this.tell();
  }

  /** To be called with each new reading of the calendar. */
  dropSaved(rooms: readonly CalendarRoom[] = []) {
    for (const [key, day] of this.days) {
      const [roomId = '', date = ''] = key.split(' ');
      const night = nightOf(rooms, roomId, date);
      const fields = Object.entries(day).filter(([, { isSaved }]) => !isSaved);
      if (fields.length === 0) this.days.delete(key);
      else this.days.set(key, Object.fromEntries(fields));
      if (night) {
        this.change(key, (typed, field) =>
          typed.before === undefined ? { ...typed, before: figureText(night, field) } : typed,
        );
      }
    }
    this.tell();
  }

  private change(key: string, changed: (typed: Typed, field: string) => Typed) {
    const day = this.days.get(key);
    if (!day) return;
    const fields = Object.entries(day).map(([field, typed]) => [field, changed(typed, field)] as const);
    this.days.set(key, Object.fromEntries(fields));
  }

  private tell() {
    this.listeners.forEach((listener) => listener());
  }
}

/** What stands typed in one field. */
export function useTyped(edits: CalendarEdits, roomId: string, date: string, field: string) {
  return useSyncExternalStore(edits.subscribe, () => edits.typed(roomId, date, field));
}

export function useIsUnsaved(edits: CalendarEdits, roomId: string, date: string): boolean {
  return useSyncExternalStore(edits.subscribe, () => edits.unsaved(roomId, date) !== undefined);
}

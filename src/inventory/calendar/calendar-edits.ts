import { useSyncExternalStore } from 'react';
import type { CalendarRoom } from '@/core/domain/hotels/hotel';
import { nightOf, type CalendarDayEdit, type Night, type TypedText } from '../calendar-edit-rules';

interface Typed extends TypedText {
  /** The platform has it, but the calendar on screen is from before. */
  isSaved?: boolean;
}

interface Day {
  /** The night as it stood when somebody began to type; unknown from a save until the calendar has been read again. */
  shown: Night | undefined;
  typed: Readonly<Record<string, Typed>>;
}

/** Given the night that somebody has typed in, where it is that. */
type Listener = (typedIn?: Night) => void;

export const dayKey = (roomId: string, date: string) => `${roomId} ${date}`;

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
    return this.days.get(dayKey(roomId, date))?.typed[field];
  }

  /** What the texts of a night were typed over. */
  shown(roomId: string, date: string): Night | undefined {
    return this.days.get(dayKey(roomId, date))?.shown;
  }

  /** Nothing when all of the day has been saved. */
  unsaved(roomId: string, date: string): CalendarDayEdit | undefined {
    const fields = unsavedIn(this.days.get(dayKey(roomId, date)));
    return fields.length > 0 ? Object.fromEntries(fields) : undefined;
  }

  type(night: Night, field: string, text: TypedText) {
    const key = dayKey(night.room.roomId, night.day.date);
    const { shown, typed } = this.days.get(key) ?? { shown: night, typed: {} };
    this.days.set(key, { shown, typed: { ...typed, [field]: text } });
    this.tell(night);
  }

  /** The user has been told what the night has by now. */
  agree(now: Night) {
    const key = dayKey(now.room.roomId, now.day.date);
    const day = this.days.get(key);
    if (day) this.days.set(key, { ...day, shown: now });
  }

  /** What was sent is shown until the calendar has been read again; what was typed since stays unsaved. */
  markSaved(roomId: string, date: string, sent: CalendarDayEdit) {
    const key = dayKey(roomId, date);
    const fields = Object.entries(this.days.get(key)?.typed ?? {}).map(
      ([field, typed]) => [field, { ...typed, isSaved: typed === sent[field] }] as const,
    );
    this.days.set(key, { shown: undefined, typed: Object.fromEntries(fields) });
    this.tell();
  }

  /** To be called with each new reading of the calendar. */
  dropSaved(rooms: readonly CalendarRoom[] = []) {
    for (const [key, day] of this.days) {
      const [roomId = '', date = ''] = key.split(' ');
      const fields = unsavedIn(day);
      if (fields.length === 0) this.days.delete(key);
      else {
        const shown = day.shown ?? nightOf(rooms, roomId, date);
        this.days.set(key, { shown, typed: Object.fromEntries(fields) });
      }
    }
    this.tell();
  }

  private tell(typedIn?: Night) {
    this.listeners.forEach((listener) => listener(typedIn));
  }
}

const unsavedIn = (day: Day | undefined) =>
  Object.entries(day?.typed ?? {}).filter(([, { isSaved }]) => !isSaved);

/** What stands typed in one field. */
export function useTyped(edits: CalendarEdits, roomId: string, date: string, field: string) {
  return useSyncExternalStore(edits.subscribe, () => edits.typed(roomId, date, field));
}

export function useIsUnsaved(edits: CalendarEdits, roomId: string, date: string): boolean {
  return useSyncExternalStore(edits.subscribe, () => edits.unsaved(roomId, date) !== undefined);
}

import { useSyncExternalStore } from 'react';
import type { CalendarDayEdit, TypedText } from '../calendar-edit-rules';

interface Typed extends TypedText {
  /** The platform has it, but the calendar on screen is from before. */
  isSaved?: boolean;
}

type Day = Readonly<Record<string, Typed>>;

const dayKey = (roomId: string, date: string) => `${roomId} ${date}`;

/**
 * What is typed into a calendar and not saved yet. It stands outside the screen's state, so that a key press draws one
 * field and not a year of them.
 */
export class CalendarEdits {
  private days = new Map<string, Day>();
  private listeners = new Set<() => void>();

  subscribe = (listener: () => void) => {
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

  type(roomId: string, date: string, field: string, text: TypedText) {
    const key = dayKey(roomId, date);
    this.days.set(key, { ...this.days.get(key), [field]: text });
    this.tell();
  }

  /** Later texts stay unsaved. What was sent is shown until the calendar has been read again. */
  markSaved(roomId: string, date: string, sent: CalendarDayEdit) {
    const key = dayKey(roomId, date);
    const fields = Object.entries(this.days.get(key) ?? {}).map(
      ([field, text]) => [field, text === sent[field] ? { ...text, isSaved: true } : text] as const,
    );
    this.days.set(key, Object.fromEntries(fields));
    this.tell();
  }

  /** To be called with each new reading of the calendar. */
  dropSaved() {
    for (const [key, day] of this.days) {
      const fields = Object.entries(day).filter(([, { isSaved }]) => !isSaved);
      if (fields.length === 0) this.days.delete(key);
      else this.days.set(key, Object.fromEntries(fields));
    }
    this.tell();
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

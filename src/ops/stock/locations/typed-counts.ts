import { useSyncExternalStore } from 'react';
import type { TypedCounts } from './count-rules';

interface State {
  counts: TypedCounts;
  /** The item whose count is being typed. */
  focusedId: string | null;
}

export interface CountStore {
  now: () => State;
  change: (part: Partial<State>) => void;
  type: (itemId: string, text: string) => void;
  listen: (listener: () => void) => () => void;
}

/** What is typed along the shelves, kept outside the list: a key then draws one line anew and not hundreds. */
export function createCountStore(
  counts: TypedCounts,
  onType: (itemId: string, text: string) => void,
): CountStore {
  let state: State = { counts, focusedId: null };
  const listeners = new Set<() => void>();
  const change: CountStore['change'] = (part) => {
    state = { ...state, ...part };
    listeners.forEach((listener) => listener());
  };
  return {
    now: () => state,
    change,
    type(itemId, text) {
      change({ counts: { ...state.counts, [itemId]: text } });
      onType(itemId, text);
    },
    listen(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}

/** Draws the caller again when what it looks at has changed. */
export function useTyped<Value>(store: CountStore, look: (state: State) => Value): Value {
  return useSyncExternalStore(store.listen, () => look(store.now()));
}

import { useEffect, useId, useMemo, useState, useSyncExternalStore } from 'react';
import { useAuth } from '@/core/session/session-provider';
import { keptAttempts, listen, type Target } from './kept-attempts';

/** What tells of a write, and repeats it, after its screen has been left. */
export interface Attempt<Data> {
  /** Where one record takes several: after an attempt without an answer, only the same action is its repeat. */
  action?: string;
  /**
   * Whether what was wanted is there: decides what a lost reply meant. `before` is what was shown at the press.
   * `undefined` where `now` can't tell, as the request may still arrive and a repeat would come on top of it: the next
   * press asks first. Left out where a repeat does no harm.
   */
  isDone?: (now: Data, before: Data | undefined) => boolean | undefined;
  /** The request carries it, so that a repeat, which gets the same, does nothing twice. Kept until it's done. */
  key?: string;
  /** What a repeat from a screen opened anew needs beside the key. Kept until it's answered. */
  memo?: unknown;
}

/** What has gone out, and may have been done for all that is known. */
export interface OpenAttempt<Data> extends Attempt<Data> {
  /** What was shown at the press. */
  before: Data | undefined;
  /** Given what has shown it done. */
  finish: (now: Data) => void;
}

/** How far the last press on a record has come, and what is still open of any. */
export interface Write<Data> {
  /** `outdated` waits for any later reading, as the one after the write has failed. */
  step: 'resting' | 'asking' | 'sending' | 'reading' | 'outdated';
  /** An object of its own for each press. */
  press?: { action?: string };
  failure: string | null;
  /** What `failure` tells of, unless it's open: told no longer once a reading shows it there. */
  undone?: OpenAttempt<Data>;
  /** Given each reading that comes, while it's outdated. */
  resume?: (now: Data, readAt: number) => void;
  key?: string;
  /** One for each action. */
  open: readonly OpenAttempt<Data>[];
}

type Writes<Data> = Readonly<Partial<Record<string, Write<Data>>>>;

export const RESTING = { step: 'resting', failure: null, open: [] } satisfies Write<unknown>;
const NONE = {};

function writesAt<Data>(place: string, isLasting: boolean) {
  const [owner, target] = JSON.parse(place) as [string, Target];
  const all = (): Writes<Data> => keptAttempts.get<Writes<Data>>(owner, target) ?? NONE;
  const put = (id: string, write: Write<Data>) => keptAttempts.keep(owner, target, { ...all(), [id]: write });

  /** The next screen goes on with what may have been done, and tells nothing that was told here. */
  function leave() {
    const left: Record<string, Write<Data>> = {};
    for (const [id, write] of Object.entries(all())) {
      if (!write || !isLasting || (write.open.length === 0 && write.step !== 'asking')) continue;
      const isWaiting = write.step === 'resting' || write.step === 'outdated';
      left[id] = isWaiting ? { ...RESTING, key: write.key, open: write.open } : write;
    }
    if (Object.keys(left).length > 0) keptAttempts.keep(owner, target, left);
    else keptAttempts.drop(owner, target);
  }

  return {
    all,
    at: (id: string): Write<Data> => all()[id] ?? RESTING,
    put,
    /** Changes nothing that has been left for good. */
    change(id: string, part: Partial<Write<Data>>) {
      const write = all()[id];
      if (write) put(id, { ...write, ...part });
    },
    leave,
  };
}

/** The last write to each record of a target. Without a target they belong to one screen, and go with it. */
export function useLastWrites<Data>(target?: Target) {
  const userId = useAuth().user?.id ?? '';
  const screen = useId();
  const [owner, setOwner] = useState(userId);
  // As text, since a target is made anew at each drawing.
  const place = JSON.stringify([owner, target ?? [screen]]);
  const isLasting = target !== undefined;
  const writes = useMemo(() => writesAt<Data>(place, isLasting), [place, isLasting]);
  const all = useSyncExternalStore(listen, writes.all);
  useEffect(() => writes.leave, [writes]);

  // Whoever signs in or out meanwhile still sees what becomes of what was sent here.
  const isUsed = Object.values(all).some(
    (write) => write && (write.step !== 'resting' || write.failure || write.open.length > 0),
  );
  if (owner !== userId && !isUsed) setOwner(userId);
  // `at` gives what holds at this moment, `shown` what is being drawn.
  return { ...writes, shown: (id: string): Write<Data> => all[id] ?? RESTING };
}

/** What a form or button at this target has sent last, be it from a screen that has been closed since. */
export function useLastWrite(target: Target, id = '') {
  const userId = useAuth().user?.id ?? '';
  const writes = useSyncExternalStore(listen, () => keptAttempts.get<Writes<unknown>>(userId, target));
  const { step, open } = writes?.[id] ?? RESTING;
  return { step, memo: memoIn(open) };
}

export const memoIn = (open: readonly Attempt<never>[]) => open.find(({ memo }) => memo !== undefined)?.memo;

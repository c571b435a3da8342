import { useEffect, useId, useRef, useState } from 'react';
import { actionError, apiStatus, isUnanswered, MAY_BE_DONE, mayHaveArrived } from '@/core/api/api-error';
import { ask, type Question } from '@/core/device/ask';
import { useWhenInFront } from '@/core/navigation/use-when-in-front';
import type { Check } from '@/core/query/agreed';
import type { Reading } from '@/core/query/reading';
import type { Target } from './kept-attempts';
import { useLastingState } from './use-lasting-state';
import { useNextReading } from './use-next-reading';

export interface WriteOptions<Data, Reply> {
  question?: Question | null;
  /** That what the user agrees to still holds. Not before a repeat, which would find the first attempt's own work. */
  check?: Check | null;
  /**
   * What it says when there is no reason to give ("Not saved"), or the rule that words the failure: with `now` when a
   * reading has shown it not done, as the reason can stand there.
   */
  failed?: string | ((failure: unknown, now?: Data) => string);
  /** Tells why it failed, for a record that has no room for a `WriteNotice`. */
  onFailed?: (failure: string) => void;
  /** `send` has put the reply in the place of what `query` held: after a success nothing needs to be read again. */
  isStored?: boolean;
  /**
   * Whether what was wanted is there: decides what a lost reply meant. `before` is what was shown at the press.
   * `undefined` where `now` can't tell, as the request may still arrive and a repeat would come on top of it: the next
   * press asks first. Left out where a repeat does no harm.
   */
  isDone?: (now: Data, before: Data | undefined) => boolean | undefined;
  /** The same, asked elsewhere, for a record that leaves `query` with the change. */
  isDoneElsewhere?: () => Promise<boolean>;
  /** The request carries it, so that a repeat, which gets the same, does nothing twice. Kept until it's answered. */
  key?: string;
  /** What a repeat from a screen opened anew needs beside the key. */
  memo?: unknown;
  /** Closes, leaves or tells, once the user looks. Without a reply, but with `now`, when a reading has shown it done. */
  onDone?: (reply?: Reply, now?: Data) => void;
}

/** Sent, and not answered so far. */
interface Attempt<Data> extends Pick<WriteOptions<Data, never>, 'isDone' | 'key' | 'memo'> {
  sender: string;
  isSending: boolean;
  before: Data | undefined;
  finish: (now: Data) => void;
}

/** What a form or button at this target has sent and not had answered, be it from a screen that has been closed since. */
export const useAttempt = (target: Target, id = '') =>
  useLastingState<Partial<Record<string, Attempt<unknown>>>>(target).value?.[id];

interface RecordState<Data> {
  /** `outdated` waits for any later reading, as the one after the write has failed. */
  step: 'idle' | 'sending' | 'reading' | 'outdated';
  failure: string | null;
  /** Whether what was told as failed is there after all. */
  isRefuted?: (now: Data) => boolean;
}

const IDLE: RecordState<unknown> = { step: 'idle', failure: null };

const SEND_AGAIN: Question = {
  title: 'Send again?',
  message: 'The first attempt got no answer and may have been saved. Look whether it is there already.',
  confirmLabel: 'Send again',
};

/** To whoever has come back to a screen that they left before the answer. */
const ARRIVED = 'The attempt before has arrived. Look before you send another.';

/**
 * Whether an attempt with a key still waits for its answer after this failure. A session that has ended, or a limit on
 * attempts, says nothing about an attempt before.
 */
export function stillWaits(failure: unknown, isRepeat: boolean): boolean {
  return mayHaveArrived(failure) || apiStatus(failure) === 401 || (isRepeat && isUnanswered(failure));
}

async function answerTo<Reply>(send: () => Promise<Reply>): Promise<{ reply: Reply } | { failure: unknown }> {
  try {
    return { reply: await send() };
  } catch (failure) {
    return { failure };
  }
}

export interface RecordWrite<Data> {
  /** Runs from the press until the record has been read again. No button that changes it works meanwhile. */
  isBusy: boolean;
  /** The request itself is under way. */
  isSending: boolean;
  /** Why the last attempt failed, until the next one. */
  failure: string | null;
  /** The write has gone out, but what is shown is older. */
  isOutdated: boolean;
  /** An attempt got no answer, and what is shown can't tell what became of it. */
  isUnsure: boolean;
  /** What was sent and not answered so far, for a repeat with the same key. */
  attempt: Pick<Attempt<Data>, 'key' | 'memo' | 'isSending'> | undefined;
  /** Gives that up. */
  forget: () => void;
  readAgain: () => void;
  /** Says why nothing can be sent. */
  refuse: (reason: string | null) => void;
  run: <Reply>(send: () => Promise<Reply>, options?: WriteOptions<Data, Reply>) => void;
}

/**
 * Writes to the records that `query` shows, one at a time for each, with its own state and failure:
 * `const writeTo = useRecordWrites(rooms, refresh)`, then for each card `const write = writeTo(room.id)`.
 * `refresh` reads again whatever else shows such a record, and the query too. With a `target`, leaving the screen
 * doesn't forget an attempt whose outcome is unknown. While one is written, `query` must go on reading the same list:
 * another hotel's tells nothing of this record.
 */
export function useRecordWrites<Data>(
  query: Reading<Data>,
  refresh?: () => unknown,
  target?: Target,
): (id: string) => RecordWrite<Data> {
  const sender = useId();
  const attempts = useLastingState<Partial<Record<string, Attempt<Data>>>>(target ?? [sender]);
  const [states, setStates] = useState<Partial<Record<string, RecordState<Data>>>>({});
  /** The last press on each record. A second tap can come before the button is drawn as busy. */
  const [presses] = useState(() => new Map<string, { isOver: boolean }>());
  const whenInFront = useWhenInFront();
  const isClosed = useRef(false);
  useEffect(() => {
    isClosed.current = false;
    return () => void (isClosed.current = true);
  }, []);
  const { readAgain, nextReading } = useNextReading(query, refresh, findLateArrivals);

  function change(id: string, part: Partial<RecordState<Data>>) {
    const fresh = 'failure' in part && { isRefuted: undefined };
    setStates((current) => ({ ...current, [id]: { ...(current[id] ?? IDLE), ...fresh, ...part } }));
  }
  const keep = (id: string, attempt?: Attempt<Data>) => attempts.set({ ...attempts.now(), [id]: attempt });

  function findLateArrivals(now: Data) {
    for (const [id, state] of Object.entries(states)) {
      if (state?.failure && state.isRefuted?.(now)) change(id, { failure: null });
    }
    for (const [id, attempt] of Object.entries(attempts.value ?? {})) {
      if (!attempt || attempt.isSending || presses.get(id)?.isOver === false) continue;
      if (attempt.isDone?.(now, attempt.before)) tellArrived(id, attempt, now);
    }
  }
  function tellArrived(id: string, attempt: Attempt<Data>, now: Data) {
    keep(id);
    change(id, { failure: attempt.sender === sender ? null : ARRIVED });
    attempt.finish(now);
  }

  /** False when the attempt before turns out to have arrived, can't be known of, or the user has thought better of it. */
  async function mayRepeat(id: string, earlier: Attempt<Data>): Promise<boolean> {
    if (!earlier.isDone) return true;
    change(id, { step: 'reading' });
    const now = await readAgain();
    if (now.isError || now.data === undefined) {
      const reason = actionError(now.error);
      change(id, { failure: `Not sent again: it could not be checked whether it has been saved. ${reason}` });
      return false;
    }
    const isThere = earlier.isDone(now.data, earlier.before);
    if (isThere) tellArrived(id, earlier, now.data);
    return isThere === false || (!isThere && !isClosed.current && ask(SEND_AGAIN));
  }

  /** Asks, sends, and ends when the outcome is known, or when it can't be known. */
  async function press<Reply>(id: string, send: () => Promise<Reply>, options: WriteOptions<Data, Reply>) {
    const { question, check, failed, onFailed, isStored, isDone, isDoneElsewhere, onDone } = options;
    const { key, memo } = options;
    const thisPress = presses.get(id);
    const earlier = attempts.now()?.[id];
    if (earlier && !(await mayRepeat(id, earlier))) return;
    if (question) {
      if (!earlier) check?.begin();
      if (!(await ask(question))) return;
    }

    const before = earlier?.before ?? query.data;
    const finish = (now: Data) => whenInFront(() => onDone?.(undefined, now));
    const tell = (failure: string) => whenInFront(() => onFailed?.(failure));
    const reasonOf = (failure: unknown, now?: Data) =>
      typeof failed === 'function' ? failed(failure, now) : actionError(failure, failed);
    const couldTell = !!earlier || (before !== undefined && isDone?.(before, before) === false);
    const isRefuted = (now: Data) => couldTell && isDone?.(now, before) === true;
    const attempt = { sender, key, memo, before, isDone, finish, isSending: false };

    change(id, { step: 'sending', failure: null });
    // From the start, as the screen can be left before the answer.
    keep(id, { ...attempt, isSending: true });
    const answer = await answerTo(async () => {
      if (!earlier) await check?.pass();
      return send();
    });
    if ('reply' in answer) return succeeded(answer.reply);
    const { failure } = answer;
    const isUnknown = mayHaveArrived(failure);
    if ((earlier || isUnknown) && (await isDoneElsewhere?.().catch(() => false))) return succeeded();
    return isUnknown ? unanswered() : refused();

    async function succeeded(reply?: Reply) {
      // With the screen gone, nobody has been told: the next one that opens says so.
      const isUntold = target && isClosed.current;
      keep(id, isUntold ? { ...attempt, memo: undefined, isDone: () => true } : undefined);
      whenInFront(() => onDone?.(reply));
      if (!isStored) await read();
    }

    function refused() {
      const reason = reasonOf(failure);
      const isOpen = stillWaits(failure, !!earlier);
      // Without a key, the attempt before can still arrive whatever this one was told.
      const canArrive = isOpen || !!isDone || !!isDoneElsewhere;
      keep(id, key ? (isOpen ? attempt : undefined) : canArrive ? earlier : undefined);
      change(id, { failure: reason, isRefuted });
      tell(reason);
      // It may have been asked for from an old picture, or be there already. The user need not wait for that.
      void readAgain().then(({ data: now }) => {
        if (now === undefined || !isRefuted(now) || presses.get(id) !== thisPress) return;
        change(id, { failure: null });
        keep(id);
        finish(now);
      });
    }

    async function unanswered() {
      const unsure = `${reasonOf(failure)} ${MAY_BE_DONE}`;
      keep(id, attempt);
      change(id, { failure: unsure });
      if (!isDone) {
        tell(unsure);
        void readAgain();
        return;
      }
      let isTold = false;
      const now = await read(() => {
        isTold = true;
        tell(unsure);
      });
      const isThere = isDone(now, before);
      // As above, it is kept with the screen gone.
      if (isThere === false || (isThere && !isClosed.current)) keep(id);
      if (isThere) {
        change(id, { failure: null });
        finish(now);
        return;
      }
      const outcome = isThere === false ? reasonOf(failure, now) : unsure;
      change(id, { failure: outcome, isRefuted });
      if (!isTold) tell(outcome);
    }

    function read(onDelay?: () => void) {
      change(id, { step: 'reading' });
      return nextReading(() => {
        change(id, { step: 'outdated' });
        onDelay?.();
      });
    }
  }

  return (id) => {
    const { step, failure } = states[id] ?? IDLE;
    const attempt = attempts.value?.[id];
    return {
      isBusy: step !== 'idle' || !!attempt?.isSending,
      isSending: step === 'sending',
      failure,
      isOutdated: step === 'outdated',
      isUnsure: step === 'idle' && !!attempt?.isDone && !attempt.isSending,
      attempt,
      forget: () => keep(id),
      readAgain: () => void readAgain(),
      refuse: (reason) => change(id, { failure: reason }),
      run(send, options = {}) {
        // Also where it was sent by a screen that has been closed since.
        if (presses.get(id)?.isOver === false || attempts.now()?.[id]?.isSending) return;
        const thisPress = { isOver: false };
        presses.set(id, thisPress);
        void press(id, send, options).finally(() => {
          thisPress.isOver = true;
          change(id, { step: 'idle' });
        });
      },
    };
  };
}

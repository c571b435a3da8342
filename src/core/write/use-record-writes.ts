import { useEffect, useEffectEvent, useId, useRef, useState } from 'react';
import { ask, type Question } from '@/core/device/ask';
import { actionError, MAY_BE_DONE, mayHaveArrived } from '@/core/format/api-error';
import { useWhenInFront } from '@/core/navigation/use-when-in-front';
import type { Reading } from '@/core/query/reading';
import type { Target } from './kept-attempts';
import { useKept } from './use-kept';

export interface WriteOptions<Data, Reply> {
  question?: Question | null;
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
  /** Closes, leaves or tells, once the user looks. Without a reply, but with `now`, when a reading has shown it done. */
  onDone?: (reply?: Reply, now?: Data) => void;
}

/** No button may rest for good because a screen neither polls nor offers "Retry". */
const RETRY_EVERY = 10_000;

/** Sent, and never answered. */
interface Lost<Data> {
  sender: string;
  before: Data | undefined;
  isDone: (now: Data, before: Data | undefined) => boolean | undefined;
  finish: (now: Data) => void;
}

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
  const lost = useKept<Partial<Record<string, Lost<Data>>>>(target ?? [sender]);
  const [states, setStates] = useState<Partial<Record<string, RecordState<Data>>>>({});
  // A second tap can come before the button is drawn as busy.
  const [taken] = useState(() => new Set<string>());
  const [waiting] = useState(() => new Set<(now: Data) => void>());
  const whenInFront = useWhenInFront();
  const isClosed = useRef(false);
  useEffect(() => {
    isClosed.current = false;
    return () => void (isClosed.current = true);
  }, []);
  // Read at every drawing: the query draws again only for changes of what has been read.
  const { data, dataUpdatedAt } = query;

  function change(id: string, part: Partial<RecordState<Data>>) {
    const fresh = 'failure' in part && { isRefuted: undefined };
    setStates((current) => ({ ...current, [id]: { ...(current[id] ?? IDLE), ...fresh, ...part } }));
  }
  const setLost = (id: string, attempt?: Lost<Data>) => lost.set({ ...lost.now(), [id]: attempt });

  function readAgain() {
    void refresh?.();
    // `refresh` has begun a new reading; without it, one from before the write is given up.
    return query.refetch({ cancelRefetch: !refresh });
  }

  const takeReading = useEffectEvent(() => {
    if (data === undefined) return;
    waiting.forEach((resume) => resume(data));
    waiting.clear();
    for (const [id, state] of Object.entries(states)) {
      if (state?.failure && state.isRefuted?.(data)) change(id, { failure: null });
    }
    for (const [id, attempt] of Object.entries(lost.value ?? {})) {
      if (!attempt || taken.has(id) || !attempt.isDone(data, attempt.before)) continue;
      // It has arrived late.
      setLost(id);
      change(id, { failure: attempt.sender === sender ? null : ARRIVED });
      attempt.finish(data);
    }
  });
  useEffect(() => queueMicrotask(() => takeReading()), [dataUpdatedAt]);

  /** False when the attempt before turns out to have arrived, can't be known of, or the user has thought better of it. */
  async function mayRepeat(id: string, earlier: Lost<Data>): Promise<boolean> {
    change(id, { step: 'reading' });
    const now = await readAgain();
    if (now.isError || now.data === undefined) {
      const reason = actionError(now.error);
      change(id, { failure: `Not sent again: it could not be checked whether it has been saved. ${reason}` });
      return false;
    }
    const isThere = earlier.isDone(now.data, earlier.before);
    if (!isThere) return isThere === false || ask(SEND_AGAIN);
    setLost(id);
    change(id, { failure: earlier.sender === sender ? null : ARRIVED });
    earlier.finish(now.data);
    return false;
  }

  /** What the next reading shows that succeeds: its own, a poll's, or one that the user asks for. */
  async function nextReading(id: string, onDelay?: () => void): Promise<Data> {
    change(id, { step: 'reading' });
    const now = await readAgain();
    if (!now.isError && now.data !== undefined) return now.data;
    change(id, { step: 'outdated' });
    onDelay?.();
    return new Promise((resume) => {
      const retries = setInterval(
        () => (isClosed.current ? clearInterval(retries) : readAgain()),
        RETRY_EVERY,
      );
      waiting.add((read) => {
        clearInterval(retries);
        resume(read);
      });
    });
  }

  /** Ask, send, read again, judge: it ends when the outcome is known, or when it can't be known. */
  async function press<Reply>(id: string, send: () => Promise<Reply>, options: WriteOptions<Data, Reply>) {
    const { question, failed, onFailed, isStored, isDone, onDone } = options;
    const earlier = lost.now()?.[id];
    if (earlier && !(await mayRepeat(id, earlier))) return;
    if (question && !(await ask(question))) return;

    const before = earlier?.before ?? data;
    const finish = (now: Data) => whenInFront(() => onDone?.(undefined, now));
    const tell = (failure: string) => whenInFront(() => onFailed?.(failure));
    change(id, { step: 'sending', failure: null });
    // From the start, as the screen can be left before the answer.
    if (isDone) setLost(id, { sender, before, isDone, finish });

    const answer = await answerTo(send);
    if ('reply' in answer) {
      // With the screen gone, nobody has been told: the next one that opens says so.
      if (target && isClosed.current) setLost(id, { sender, before, isDone: () => true, finish });
      else if (isDone) setLost(id);
      whenInFront(() => onDone?.(answer.reply));
      if (!isStored) await nextReading(id);
      return;
    }

    const { failure } = answer;
    const couldTell = !!earlier || (before !== undefined && isDone?.(before, before) === false);
    const isRefuted = (now: Data) => couldTell && isDone?.(now, before) === true;
    const reasonBy = (now?: Data) =>
      typeof failed === 'function' ? failed(failure, now) : actionError(failure, failed);
    const reason = reasonBy();
    if (!mayHaveArrived(failure)) {
      // The attempt before can still arrive.
      if (isDone) setLost(id, earlier);
      change(id, { failure: reason, isRefuted });
      tell(reason);
      // It may have been asked for from an old picture, or be there already.
      void readAgain().then((reading) => {
        if (reading.data === undefined || !isRefuted(reading.data)) return;
        change(id, { failure: null });
        setLost(id);
        finish(reading.data);
      });
      return;
    }

    const unsure = `${reason} ${MAY_BE_DONE}`;
    change(id, { failure: unsure });
    if (!isDone) {
      tell(unsure);
      void readAgain();
      return;
    }
    let isTold = false;
    const now = await nextReading(id, () => {
      isTold = true;
      tell(unsure);
    });
    const isThere = isDone(now, before);
    // As above, it is kept with the screen gone.
    if (isThere === false || (isThere && !isClosed.current)) setLost(id);
    if (isThere) {
      change(id, { failure: null });
      finish(now);
      return;
    }
    const outcome = isThere === false ? reasonBy(now) : unsure;
    change(id, { failure: outcome, isRefuted });
    if (!isTold) tell(outcome);
  }

  return (id) => {
    const { step, failure } = states[id] ?? IDLE;
    return {
      isBusy: step !== 'idle',
      isSending: step === 'sending',
      failure,
      isOutdated: step === 'outdated',
      isUnsure: step === 'idle' && !!lost.value?.[id],
      readAgain: () => void readAgain(),
      refuse: (reason) => change(id, { failure: reason }),
      run(send, options = {}) {
        if (taken.has(id)) return;
        taken.add(id);
        void press(id, send, options).finally(() => {
          taken.delete(id);
          change(id, { step: 'idle' });
        });
      },
    };
  };
}

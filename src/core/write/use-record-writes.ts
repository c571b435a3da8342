import { useEffect, useEffectEvent } from 'react';
import { actionError, apiStatus, isUnanswered, MAY_BE_DONE, mayHaveArrived } from '@/core/api/api-error';
import { ask, type Question } from '@/core/device/ask';
import { useInFront } from '@/core/navigation/use-in-front';
import { useWhenInFront } from '@/core/navigation/use-when-in-front';
import type { Check } from '@/core/query/agreed';
import type { Reading } from '@/core/query/reading';
import type { Target } from './kept-attempts';
import { memoIn, RESTING, useLastWrites, type Attempt, type OpenAttempt } from './last-writes';
import { useBriefly } from './use-briefly';

// The life of a write. `carryOut` tells it from top to bottom:
//
//   resting ── asking ── sending ─┬─ done ──────── reading ── resting
//                                 ├─ refused ──────────────── resting, with the reason
//                                 └─ no answer ─── reading ─┬ shows it done, or not done: as above
//                                                           └ can't tell: resting, but the attempt stays open
//
// The next press of the same action looks first what has become of an open attempt.

export interface WriteOptions<Data, Reply> extends Attempt<Data> {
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
  /** As `isDone`, asked elsewhere: for a record that leaves `query` with the change. */
  isDoneElsewhere?: () => Promise<boolean>;
  /** Closes, leaves or tells, once the user looks. Without a reply, but with `now`, when a reading has shown it done. */
  onDone?: (reply?: Reply, now?: Data) => void;
}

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

/** What may still have been done after this failure: `attempt`, or at least the one before that it has repeated. */
function openAfter<Data>(failure: unknown, attempt: OpenAttempt<Data>, earlier?: OpenAttempt<Data>) {
  if (mayHaveArrived(failure)) return attempt;
  // Without a key, the one before can still arrive whatever this one was told.
  if (!attempt.key) return earlier;
  return stillWaits(failure, !!earlier) ? attempt : undefined;
}

export interface RecordWrite<Data> extends Pick<Attempt<Data>, 'key' | 'memo'> {
  /** Runs from the press until the record has been read again. No button that changes it works meanwhile. */
  isBusy: boolean;
  /** The request itself is under way. */
  isSending: boolean;
  /** Why the last attempt failed, until the next one, or that it got no answer. */
  failure: string | null;
  /** The write has gone out, but what is shown is older. */
  isOutdated: boolean;
  /** An attempt got no answer, and what is shown can't tell what became of it. */
  isUnsure: boolean;
  /** The action, or any, has been sent, and the record is being read again. For a button's spinner. */
  isRunning: (action?: string) => boolean;
  /** Gives up what got no answer. */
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
  const { shown, all, at, put, change } = useLastWrites<Data>(target);
  const whenInFront = useWhenInFront();
  const isInFront = useInFront();

  /** Ends when the outcome is known, or when it can't be known. */
  async function carryOut<Reply>(id: string, send: () => Promise<Reply>, options: WriteOptions<Data, Reply>) {
    const { action, question, failed, isStored, isDone, isDoneElsewhere, key, memo } = options;
    const { press } = at(id);

    const unanswered = openAttempt(id, action);
    if (unanswered && !(await mayRepeat(id, unanswered))) return;
    // None by now, if it is known not to have been done.
    const earlier = openAttempt(id, action);
    const check = earlier ? null : options.check;
    if (question) {
      check?.begin();
      if (!(await ask(question))) return;
    }

    // The first attempt can have gone out before anything had been read.
    const before = earlier?.before ?? query.data;
    const attempt = { action, key, memo, isDone, before, finish };
    const open = withOpen(id, action, attempt);
    change(id, { step: 'sending', failure: null, undone: undefined, key, open });
    const answer = await answerTo(async () => {
      await check?.pass();
      return send();
    });
    const isLost = 'failure' in answer && mayHaveArrived(answer.failure);
    if ('reply' in answer || ((isLost || earlier) && (await isDoneElsewhere?.().catch(() => false)))) {
      finish(undefined, 'reply' in answer ? answer.reply : undefined);
      if (!isStored) await nextReading();
      return;
    }

    const { failure } = answer;
    const reasonOf = (now?: Data) =>
      typeof failed === 'function' ? failed(failure, now) : actionError(failure, failed);
    const reason = isLost ? `${reasonOf()} ${MAY_BE_DONE}` : reasonOf();
    let isTold = false;
    if (isLost && isDone) {
      change(id, { failure: reason });
      const now = await nextReading(() => tell(reason));
      const isThere = judge(attempt, now);
      if (isThere === false) fail(reasonOf(now));
      if (isThere === undefined) tell(reason);
      return;
    }
    fail(reason, openAfter(failure, attempt, earlier));
    // It may have been asked for from an old picture, or be there already. The user need not wait for that.
    void readAgain().then(({ data: now }) => {
      if (now !== undefined && at(id).step === 'resting' && at(id).undone === attempt) judge(attempt, now);
    });

    function finish(now?: Data, reply?: Reply) {
      // Stays for the next screen if this one has been closed.
      change(id, { failure: ARRIVED, undone: undefined, key: undefined, open: withOpen(id, action) });
      whenInFront(() => {
        if (at(id).failure === ARRIVED) change(id, { failure: null });
        options.onDone?.(reply, now);
      });
    }

    /** `open` is what may have been done all the same. */
    function fail(reason: string, open?: OpenAttempt<Data>) {
      // What was there before must not pass for its work.
      const wasMissing = before !== undefined && isDone?.(before, before) === false;
      const undone = wasMissing ? attempt : undefined;
      change(id, { failure: reason, undone, open: withOpen(id, action, open) });
      tell(reason);
    }

    function tell(reason: string) {
      if (!isTold) whenInFront(() => options.onFailed?.(reason));
      isTold = true;
    }

    /** What the next reading shows that succeeds: its own, or any later one, as a query that fails is read until it can be. */
    async function nextReading(onDelay?: () => void): Promise<Data> {
      change(id, { step: 'reading' });
      const now = await readAgain();
      if (!now.isError && now.data !== undefined) return now.data;
      onDelay?.();
      return new Promise((resolve) => {
        const resume = (later: Data, readAt: number) => {
          // One from before the write can be drawn only now.
          if (readAt > now.dataUpdatedAt) resolve(later);
        };
        // Another press can have begun since, and then nobody waits for this one.
        if (at(id).press === press) change(id, { step: 'outdated', resume });
      });
    }
  }

  /**
   * Looks what has become of an open attempt. It isn't repeated if it has arrived, can't be known of, or the user thinks
   * better of it.
   */
  async function mayRepeat(id: string, attempt: OpenAttempt<Data>): Promise<boolean> {
    if (!attempt.isDone) return true;
    change(id, { step: 'reading' });
    const now = await readAgain();
    if (now.isError || now.data === undefined) {
      const reason = actionError(now.error);
      change(id, { failure: `Not sent again: it could not be checked whether it has been saved. ${reason}` });
      return false;
    }
    const isThere = judge(attempt, now.data);
    if (isThere === undefined) return isInFront() && ask(SEND_AGAIN);
    change(id, { open: withOpen(id, attempt.action) });
    return !isThere;
  }

  const openAttempt = (id: string, action?: string) => at(id).open.find((one) => one.action === action);
  /** Puts it in the place of the same action's attempt before; without one, that is closed. */
  const withOpen = (id: string, action: string | undefined, attempt?: OpenAttempt<Data>) => [
    ...at(id).open.filter((one) => one.action !== action),
    ...(attempt ? [attempt] : []),
  ];

  /** Whether a reading shows what was sent; undefined if it can't tell. */
  function judge({ isDone, before, finish }: OpenAttempt<Data>, now: Data): boolean | undefined {
    const isThere = isDone?.(now, before);
    if (isThere) finish(now);
    return isThere;
  }

  function readAgain() {
    void refresh?.();
    // `refresh` has begun a new reading; without it, one from before the write is given up.
    return query.refetch({ cancelRefetch: !refresh });
  }

  // Any reading can show that an attempt has arrived. Read at every drawing: the query draws again only for changes of what
  // has been read.
  const { data, dataUpdatedAt } = query;
  const takeReading = useEffectEvent(() => {
    if (data === undefined) return;
    for (const id of Object.keys(all())) {
      const { step, open, undone, resume } = at(id);
      resume?.(data, dataUpdatedAt);
      if (step !== 'resting') continue;
      // It may be a colleague's work by now, so it ends nothing here.
      if (undone?.isDone?.(data, undone.before)) change(id, { failure: null });
      for (const attempt of open) judge(attempt, data);
    }
  });
  useEffect(() => queueMicrotask(() => takeReading()), [dataUpdatedAt]);

  return (id) => {
    const { step, press, failure, key, open } = shown(id);
    const isUnsure = step === 'resting' && open.some(({ isDone }) => isDone);
    return {
      key,
      memo: memoIn(open),
      isBusy: step !== 'resting' && step !== 'asking',
      isSending: step === 'sending',
      isRunning: (action) =>
        (step === 'sending' || step === 'reading') && (action === undefined || action === press?.action),
      failure: failure ?? (isUnsure ? `The last attempt got no answer. ${MAY_BE_DONE}` : null),
      isOutdated: step === 'outdated',
      isUnsure,
      forget: () => put(id, RESTING),
      readAgain: () => void readAgain(),
      refuse: (reason) => put(id, { ...at(id), failure: reason, undone: undefined }),
      run(send, options = {}) {
        if (at(id).step !== 'resting') return;
        const press = { action: options.action };
        put(id, { ...at(id), step: 'asking', press });
        void carryOut(id, send, options).finally(() => {
          // Its screen may have been closed after it was done, and the next one may be sending.
          if (at(id).press === press) change(id, { step: 'resting', resume: undefined });
        });
      },
    };
  };
}

/**
 * Writes to the one record that a screen shows. After the user has changed it elsewhere, as in a sheet that has closed
 * with the answer, its buttons also rest while it is read again, but not for long.
 */
export function useRecordWrite<Data>(
  id: string,
  query: Reading<Data>,
  refresh?: () => unknown,
  target?: Target,
): RecordWrite<Data> {
  const write = useRecordWrites(query, refresh, target)(id);
  const isResting = useBriefly(!!query.isOvertaken);
  return { ...write, isBusy: write.isBusy || isResting };
}

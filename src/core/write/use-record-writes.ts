import { useState } from 'react';
import { actionError, isUnanswered } from '@/core/format/api-error';
import { useWhenInFront } from '@/core/navigation/use-when-in-front';
import type { Reading } from '@/core/query/reading';
import { ask, type Question } from '@/core/device/ask';

export interface WriteOptions<Data, Reply> {
  /** What it says when there is no reason to give ("Not saved"), or the rule that words the failure. */
  failed?: string | ((failure: unknown) => string);
  question?: Question | null;
  /** Whether the data hold by now what was wanted. A lost reply is then no failure. */
  isDone?: (data: Data) => boolean;
  /** Closes, leaves or tells, once the user looks. Without a reply when `isDone` has found it done. */
  onDone?: (reply?: Reply) => void;
  /** Tells why it failed, for a record that has no room for a `WriteNotice`. */
  onFailed?: (failure: string) => void;
  /** Makes something new, without a key: after a lost reply a repeat could make it twice, and asks first. */
  creates?: boolean;
  /** Carries a key: after a lost reply the repeat is safe and needn't wait until the record has been read again. */
  isKeyed?: boolean;
  /** `send` has put the reply in the place of what `query` held: after a success nothing needs to be read again. */
  isStored?: boolean;
}

interface RecordState {
  step: 'idle' | 'sending' | 'reading';
  failure: string | null;
  /** The last attempt went unanswered. */
  mayBeDone: boolean;
  /** `dataUpdatedAt` of the data that were there before a write and could not be read again after it. */
  outdated: number | null;
}

const IDLE: RecordState = { step: 'idle', failure: null, mayBeDone: false, outdated: null };

export interface RecordWrite<Data> {
  /** Runs from the press until the record has been read again. No button that changes it works meanwhile. */
  isBusy: boolean;
  /** The request itself is under way. */
  isSending: boolean;
  /** Why the last attempt failed, until the next one. */
  failure: string | null;
  /** The write has gone out, but what is shown is older. */
  isOutdated: boolean;
  readAgain: () => void;
  /** Says why nothing can be sent. */
  refuse: (reason: string | null) => void;
  run: <Reply>(send: () => Promise<Reply>, options?: WriteOptions<Data, Reply>) => void;
}

/**
 * Writes to the records that `query` shows, one at a time for each, with its own state and failure:
 * `const writeTo = useRecordWrites(rooms, refresh)`, then for each card `const write = writeTo(room.id)`.
 * `refresh` reads again whatever else shows such a record, and the query too.
 */
export function useRecordWrites<Data>(
  query: Reading<Data>,
  refresh?: () => unknown,
): (id: string) => RecordWrite<Data> {
  const [states, setStates] = useState<Partial<Record<string, RecordState>>>({});
  // A second tap can come before the button is drawn as busy.
  const [taken] = useState(() => new Set<string>());
  /** The last attempt at each record, which may still be read for when a repeat goes out. */
  const [latest] = useState(() => new Map<string, unknown>());
  const whenInFront = useWhenInFront();
  // Read at every drawing: the query draws again only for changes of what has been read.
  const { dataUpdatedAt } = query;

  const change = (id: string, part: Partial<RecordState>) =>
    setStates((current) => ({ ...current, [id]: { ...(current[id] ?? IDLE), ...part } }));

  function readAgain() {
    void refresh?.();
    // `refresh` has begun a new reading; without it, one from before the write is given up.
    return query.refetch({ cancelRefetch: !refresh });
  }

  /** False when the user has thought better of it, or when it turns out to be done or can't be known. */
  async function mayRepeat<Reply>(id: string, { isDone, onDone }: WriteOptions<Data, Reply>) {
    const now = await readAgain();
    if (now.isError || now.data === undefined) {
      const reason = actionError(now.error);
      change(id, { failure: `Not sent again: it could not be checked whether it has been saved. ${reason}` });
      return false;
    }
    if (isDone?.(now.data)) {
      change(id, IDLE);
      whenInFront(() => onDone?.());
      return false;
    }
    if (isDone) return true;
    return ask({
      title: 'Send again?',
      message: 'The first attempt got no answer and may have been saved. Look whether it is there already.',
      confirmLabel: 'Send again',
    });
  }

  async function attempt<Reply>(id: string, send: () => Promise<Reply>, options: WriteOptions<Data, Reply>) {
    const { failed, isDone, onDone, onFailed, isKeyed, isStored } = options;
    const tell = (failure: string) => whenInFront(() => onFailed?.(failure));
    const wordsOf = typeof failed === 'function' ? failed : (cause: unknown) => actionError(cause, failed);
    latest.set(id, send);
    change(id, { step: 'sending', failure: null });
    let lost: string | null = null;
    let unsure = '';
    try {
      const reply = await send();
      change(id, { mayBeDone: false });
      whenInFront(() => onDone?.(reply));
      if (isStored) return;
    } catch (cause) {
      const failure = wordsOf(cause);
      if (!isUnanswered(cause)) {
        change(id, { failure, mayBeDone: false });
        tell(failure);
        // What was refused may have been asked for from an old picture.
        void readAgain();
        return;
      }
      lost = failure;
      unsure = `${failure} It may have been done all the same.`;
      change(id, { failure: unsure, mayBeDone: true });
    }

    const reading = readAgain().then((now) => {
      if (!now.isError && now.data !== undefined && lost && isDone && latest.get(id) === send) {
        if (!isDone(now.data)) {
          change(id, { failure: lost });
          tell(lost);
        } else {
          change(id, { failure: null, mayBeDone: false });
          whenInFront(() => onDone?.());
        }
      } else if (lost) tell(unsure);
      return now;
    });
    if (lost && isKeyed) return;
    change(id, { step: 'reading' });
    const now = await reading;
    if (now.isError) change(id, { outdated: now.dataUpdatedAt });
  }

  return (id) => {
    const { step, failure, mayBeDone, outdated } = states[id] ?? IDLE;
    // Any later reading will do: a poll's, or one that the user asked for.
    const isOutdated = outdated !== null && outdated === dataUpdatedAt;
    return {
      isBusy: step !== 'idle' || isOutdated,
      isSending: step === 'sending',
      failure,
      isOutdated,
      readAgain: () => void readAgain(),
      refuse: (reason) => change(id, { failure: reason }),
      run(send, options = {}) {
        if (taken.has(id) || isOutdated) return;
        taken.add(id);
        const release = () => {
          taken.delete(id);
          change(id, { step: 'idle' });
        };
        const start = async () => {
          if (options.creates && mayBeDone) {
            change(id, { step: 'reading' });
            if (!(await mayRepeat(id, options))) return;
          } else if (options.question && !(await ask(options.question))) return;
          await attempt(id, send, options);
        };
        void start().finally(release);
      },
    };
  };
}

import { useState } from 'react';
import { actionError } from '@/core/api/api-error';
import { ask, type Question } from '@/core/device/ask';
import type { Check } from '@/core/query/agreed';
import type { Reading } from '@/core/query/reading';
import { newKey } from '@/core/write/idempotency-key';
import type { Target } from '@/core/write/kept-attempts';
import { stillWaits, type WriteOptions } from '@/core/write/use-record-writes';
import { useSingleTask } from '@/core/write/use-single-task';
import { asTyped } from './typing';
import { useWriteForm, type Form, type FormOptions } from './use-write-form';

type Send<Reply> = (key: string) => Promise<Reply>;

interface Sent<Entries, Reply> {
  key: string;
  entries: Entries;
  /** What the user has put into them: the rest follows the record again after a refusal. */
  typed: Partial<Entries>;
  /** Holds the ids and the body as they were at the press. */
  send: Send<Reply>;
}

interface KeyedForm<Entries, Reply> extends Omit<Form<Entries, Send<Reply>>, 'send'> {
  /** With several buttons, `pressed` is what the one that was pressed adds to the entries: a repeat does the same. */
  send: (send: Send<Reply>, question?: Question | null, pressed?: Partial<Entries>) => void;
  /** Of what has gone out and got no answer so far, for a form that is stored on the phone. */
  sentKey: string | undefined;
}

interface KeyedFormOptions<Data, Entries, Reply>
  extends FormOptions<Data, Reply>, Pick<WriteOptions<Data, Reply>, 'isStored'> {
  /** What is written to: ['folio', folio.id, 'payment']; for something new, the property and the form. */
  target: Target;
  /** Names the write in its key: 'desk'. Or makes the key, where it has a form of its own. */
  prefix: string | (() => string);
  /** An attempt without an answer that the phone has stored: the app may have been closed since. */
  restored?: Omit<Sent<Entries, Reply>, 'typed'>;
  /** Whether an attempt without an answer would reach somebody else by now. It can't be repeated then, only started again. */
  isForOthers?: (entries: Entries) => Promise<boolean>;
}

/**
 * A form whose request carries a key, so that a repeat is never carried out twice. An attempt without an answer stays as
 * it was sent, also when the form is closed and opened again, until a repeat is answered or the user starts again.
 */
export function useKeyedForm<Data, Entries extends object, Reply = unknown>(
  query: Reading<Data>,
  defaults: Entries,
  { prefix, restored, isForOthers, ...options }: KeyedFormOptions<Data, Entries, Reply>,
): KeyedForm<Entries, Reply> {
  const makeKey = () => (typeof prefix === 'string' ? newKey(prefix) : prefix());
  const startingAgain = useSingleTask();
  const { key, memo, forget, ...form } = useWriteForm<Data, Entries, Reply>(query, defaults, {
    ...options,
    // A repeat would find what the first attempt has done itself.
    check: (): Check | null => (sent ? null : (options.check?.() ?? null)),
  });
  const [stored, setStored] = useState<Sent<Entries, Reply> | undefined>(
    restored && { ...restored, typed: {} },
  );
  const sent: Sent<Entries, Reply> | undefined = (memo as typeof stored) ?? stored;

  function send(pressed: Sent<Entries, Reply>, question?: Question | null) {
    const transmit = async () => {
      try {
        const reply = await pressed.send(pressed.key);
        setStored(undefined);
        return reply;
      } catch (failure) {
        if (!stillWaits(failure, pressed === sent)) {
          setStored(undefined);
          asTyped(form.edit)(pressed.typed);
        }
        throw failure;
      }
    };
    form.send(transmit, question, { key: pressed.key, memo: pressed });
  }

  async function startAgain({ typed }: Sent<Entries, Reply>) {
    const now = await query.refetch();
    if (now.isError || now.data === undefined) {
      form.refuse(`It could not be checked whether it has been done. ${actionError(now.error)}`);
      return;
    }
    const isFreed = await ask({
      title: 'Start again?',
      message:
        'The first attempt may have been done. Look whether it is there already: what you send from now on comes on top of it.',
      confirmLabel: 'Start again',
    });
    if (!isFreed) return;
    forget();
    setStored(undefined);
    form.refuse(null);
    asTyped(form.edit)(typed);
  }

  async function repeat(attempt: Sent<Entries, Reply>) {
    if (await isForOthers?.(attempt.entries)) await startAgain(attempt);
    else send(attempt);
  }

  const isLocked = form.isLocked || !!sent;
  const entries = sent?.entries ?? form.entries;
  return {
    ...form,
    entries,
    isLocked,
    sentKey: sent?.key,
    text: (name) => ({ ...form.text(name), value: String(entries[name]), editable: !isLocked }),
    choice: (name) => ({ ...form.choice(name), value: entries[name], disabled: isLocked }),
    // What waits for its answer goes first, whatever button was pressed.
    send: (transmit, question, pressed) =>
      sent
        ? send(sent)
        : send(
            {
              key: key ?? makeKey(),
              entries: { ...entries, ...pressed },
              typed: { ...form.edited, ...pressed },
              send: transmit,
            },
            question,
          ),
    submission: {
      ...form.submission,
      isBusy: form.submission.isBusy || startingAgain.isRunning,
      unanswered:
        sent && !form.submission.isBusy
          ? {
              repeat: () => startingAgain.run(() => repeat(sent)),
              startAgain: () => startingAgain.run(() => startAgain(sent)),
            }
          : undefined,
    },
  };
}

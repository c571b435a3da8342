import { useState } from 'react';
import { ask, type Question } from '@/core/device/ask';
import { actionError, apiStatus, isUnanswered, mayHaveArrived } from '@/core/format/api-error';
import { newKey } from '@/core/format/idempotency-key';
import type { Reading } from '@/core/query/reading';
import { useSingleTask } from '@/core/ui/use-single-task';
import type { Target } from '@/core/write/kept-attempts';
import { useKept } from '@/core/write/use-kept';
import type { WriteOptions } from '@/core/write/use-record-writes';
import { useForm, type Form, type FormOptions } from './use-form';

type Send<Reply> = (key: string) => Promise<Reply>;

interface Attempt<Entries, Reply> {
  key: string;
  entries: Entries;
  /** What the user has put into them: the rest follows the record again after a refusal. */
  typed: Partial<Entries>;
  /** Holds the ids and the body as they were at the press. */
  send: Send<Reply>;
  isSending: boolean;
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
  restored?: Pick<Attempt<Entries, Reply>, 'key' | 'entries' | 'send'>;
}

/**
 * A form whose request carries a key, so that a repeat is never carried out twice. An attempt without an answer stays as
 * it was sent, also when the form is closed and opened again, until a repeat is answered or the user starts again.
 */
export function useKeyedForm<Data, Entries extends object, Reply = unknown>(
  query: Reading<Data>,
  defaults: Entries,
  { target, prefix, restored, ...options }: KeyedFormOptions<Data, Entries, Reply>,
): KeyedForm<Entries, Reply> {
  const keeping = useKept<Attempt<Entries, Reply>>(target);
  // Beside what is kept for one user, as a guest can sign in while the form is open.
  const [own, setOwn] = useState<Attempt<Entries, Reply> | undefined>(
    restored && { ...restored, typed: {}, isSending: false },
  );
  const kept = keeping.value ?? own;
  const makeKey = () => (typeof prefix === 'string' ? newKey(prefix) : prefix());
  const [key, setKey] = useState(makeKey);
  const startingAgain = useSingleTask();

  function keep(attempt?: Attempt<Entries, Reply>) {
    keeping.set(attempt);
    setOwn(attempt);
  }
  function finish() {
    keep(undefined);
    setKey(makeKey());
  }
  // An attempt without an answer is there again when the form is opened the next time.
  const form = useForm(query, defaults, {
    ...options,
    target: [...target, 'untold'],
    ...(kept && { isUnsaved: false }),
  });

  const attempt = (pressed: Omit<Attempt<Entries, Reply>, 'isSending'>, question?: Question | null) => {
    // It can have been sent by a form that has been closed since.
    if (keeping.now()?.isSending) return;
    form.send(async () => {
      keep({ ...pressed, isSending: true });
      try {
        const reply = await pressed.send(pressed.key);
        finish();
        return reply;
      } catch (failure) {
        // A limit on attempts, or a session that has ended, says nothing about an attempt before.
        const mayBeDone = mayHaveArrived(failure) || (pressed === kept && isUnanswered(failure));
        if (mayBeDone || apiStatus(failure) === 401) keep({ ...pressed, isSending: false });
        else {
          keep(undefined);
          setKey(pressed.key);
          form.edit(pressed.typed);
        }
        throw failure;
      }
    }, question);
  };

  async function startAgain({ typed }: Attempt<Entries, Reply>) {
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
    finish();
    form.refuse(null);
    form.edit(typed);
  }

  const isLocked = form.isLocked || !!kept;
  const entries = kept?.entries ?? form.entries;
  return {
    ...form,
    entries,
    isLocked,
    sentKey: kept?.key,
    text: (name) => ({ ...form.text(name), value: String(entries[name]), editable: !isLocked }),
    // What waits for its answer goes first, whatever button was pressed.
    send: (send, question, pressed) =>
      kept
        ? attempt(kept)
        : attempt(
            { key, entries: { ...entries, ...pressed }, typed: { ...form.edited, ...pressed }, send },
            question,
          ),
    submission: {
      ...form.submission,
      isBusy: form.submission.isBusy || !!kept?.isSending || startingAgain.isRunning,
      unanswered:
        kept && !kept.isSending
          ? { repeat: () => attempt(kept), startAgain: () => startingAgain.run(() => startAgain(kept)) }
          : undefined,
    },
  };
}

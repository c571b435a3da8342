import { useState } from 'react';
import { ask, type Question } from '@/core/device/ask';
import { actionError, apiStatus, isUnanswered } from '@/core/format/api-error';
import { newKey } from '@/core/format/idempotency-key';
import type { Reading } from '@/core/query/reading';
import { useAuth } from '@/core/session/session-provider';
import { useSingleTask } from '@/core/ui/use-single-task';
import { keptAttempts, useKeptAttempt, type Target } from '@/core/write/kept-attempts';
import { useForm, type Form, type FormOptions } from './use-form';

type Send<Reply> = (key: string) => Promise<Reply>;

interface Attempt<Entries, Reply> {
  key: string;
  entries: Entries;
  /** Holds the ids and the body as they were at the press. */
  send: Send<Reply>;
  isSending: boolean;
}

interface KeyedForm<Entries, Reply> extends Omit<Form<Entries, Send<Reply>>, 'send'> {
  /** With several buttons, `pressed` is what the one that was pressed adds to the entries: a repeat does the same. */
  send: (send: Send<Reply>, question?: Question | null, pressed?: Partial<Entries>) => void;
}

interface KeyedFormOptions<Data, Reply> extends FormOptions<Data, Reply> {
  /** What is written to: ['folio', folio.id, 'payment']; for something new, the property and the form. */
  target: Target;
  /** Names the write in its key: 'desk'. Or makes the key, where it has a form of its own. */
  prefix: string | (() => string);
}

/**
 * A form whose request carries a key, so that a repeat is never carried out twice. An attempt without an answer stays as
 * it was sent, also when the form is closed and opened again, until a repeat is answered or the user starts again.
 */
export function useKeyedForm<Data, Entries extends object, Reply = unknown>(
  query: Reading<Data>,
  defaults: Entries,
  { target, prefix, ...options }: KeyedFormOptions<Data, Reply>,
): KeyedForm<Entries, Reply> {
  const userId = useAuth().user?.id ?? '';
  const kept = useKeptAttempt<Attempt<Entries, Reply>>(userId, target);
  const makeKey = () => (typeof prefix === 'string' ? newKey(prefix) : prefix());
  const [key, setKey] = useState(makeKey);
  const startingAgain = useSingleTask();

  function finish() {
    keptAttempts.drop(userId, target);
    setKey(makeKey());
  }
  const form = useForm(query, defaults, {
    ...options,
    isKeyed: true,
    onDone(reply?: Reply) {
      finish();
      options.onDone?.(reply);
    },
  });

  const attempt = (pressed: Omit<Attempt<Entries, Reply>, 'isSending'>, question?: Question | null) => {
    // It can have been sent by a form that has been closed since.
    if (keptAttempts.get<Attempt<Entries, Reply>>(userId, target)?.isSending) return;
    form.send(async () => {
      const keep = (isSending: boolean) => keptAttempts.keep(userId, target, { ...pressed, isSending });
      keep(true);
      try {
        const reply = await pressed.send(pressed.key);
        finish();
        return reply;
      } catch (failure) {
        // A session that has ended says nothing about an attempt before.
        if (isUnanswered(failure) || apiStatus(failure) === 401) keep(false);
        else {
          keptAttempts.drop(userId, target);
          setKey(pressed.key);
          form.edit(pressed.entries);
        }
        throw failure;
      }
    }, question);
  };

  async function startAgain({ entries }: Attempt<Entries, Reply>) {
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
    form.edit(entries);
  }

  const isLocked = form.isLocked || !!kept;
  const entries = kept?.entries ?? form.entries;
  return {
    ...form,
    entries,
    isLocked,
    text: (name) => ({ ...form.text(name), value: String(entries[name]), editable: !isLocked }),
    // What waits for its answer goes first, whatever button was pressed.
    send: (send, question, pressed) =>
      kept ? attempt(kept) : attempt({ key, entries: { ...entries, ...pressed }, send }, question),
    submission: {
      ...form.submission,
      isBusy: form.submission.isBusy || !!kept?.isSending || startingAgain.isRunning,
      unanswered:
        kept && !kept.isSending
          ? { repeat: () => attempt(kept), startAgain: () => startingAgain.run(() => startAgain(kept)) }
          : null,
    },
  };
}

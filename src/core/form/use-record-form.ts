import { useState } from 'react';
import type { Question } from '@/core/device/ask';
import { NOTHING_CHANGED, type BuildResult } from '@/core/domain/build-result';
import { asShown, type Objection } from '@/core/query/agreed';
import type { Reading } from '@/core/query/reading';
import type { Target } from '@/core/write/kept-attempts';
import type { WriteOptions } from '@/core/write/use-record-writes';
import { holds } from './use-entries';
import { useWriteForm, type Form, type FormOptions } from './use-write-form';

interface RecordFormOptions<Data, Reply> extends FormOptions<Data, Reply> {
  /** Where the body can't be seen in the record: whether it is saved all the same. */
  isDone?: WriteOptions<Data, Reply>['isDone'];
  /** Compares with what was shown when the user began to type: what was typed rests on that, whatever is read later. */
  objection?: Objection<Data>;
  /** `objection` compares with what was shown when the form opened: that is what a guest has been told by then. */
  sinceOpened?: boolean;
  /** The body holds only what was typed, so no change of a colleague's can get lost: nothing is read before it is sent. */
  sendsOnlyChanges?: boolean;
}

interface RecordForm<Entries extends object, Body, Reply> extends Omit<
  Form<Entries, (body: Body) => Promise<Reply>>,
  'send'
> {
  /** The question may depend on what is sent. */
  send: (
    send: (body: Body) => Promise<Reply>,
    question?: Question | null | ((body: Body) => Question | null),
  ) => void;
}

/**
 * Changes a record that others change too, inside `<Loaded afresh>`. Untouched fields follow the server, edited ones stay.
 * What is sent is made by `bodyOf` from what the server holds at that moment, with what was typed: a colleague's changes
 * stay in it. `bodyOf` also tells whether a save without an answer is there.
 */
export function useRecordForm<Data, Entries extends object, Body extends object, Reply = unknown>(
  query: Reading<Data>,
  data: Data,
  entriesOf: (data: Data) => Entries,
  bodyOf: (entries: Entries, data: Data) => BuildResult<Body>,
  {
    objection,
    sinceOpened = false,
    isDone,
    sendsOnlyChanges = false,
    ...options
  }: RecordFormOptions<Data, Reply> = {},
): RecordForm<Entries, Body, Reply> {
  const form = useWriteForm<Data, Entries, Reply>(query, entriesOf(data), {
    ...options,
    isDone: isDone ?? isSaved,
  });
  /** What `objection` compares with. Until something is begun, that is what stands there at the press. */
  const [begun, setBegun] = useState<{ shown: Data } | null>(null);
  const isBegun = sinceOpened || Object.keys(form.edited).length > 0;
  if (isBegun !== (begun !== null)) setBegun(isBegun ? { shown: data } : null);

  function bodyFor(latest: Data) {
    return bodyOf(form.typedInto(entriesOf(latest)), latest);
  }
  function isSaved(latest: Data): boolean {
    const wanted = bodyFor(latest);
    if (!wanted.ok) return wanted.error === NOTHING_CHANGED;
    const stored = bodyOf(entriesOf(latest), latest);
    return stored.ok && holds(stored.value, wanted.value);
  }
  return {
    ...form,
    submission: { ...form.submission, isResting: !!objection && !!query.isOvertaken },
    send(send, question) {
      const typed = bodyFor(data);
      if (!typed.ok) return form.refuse(typed.error, typed.field);
      const asked = typeof question === 'function' ? question(typed.value) : question;
      if (sendsOnlyChanges) return form.send(() => send(typed.value), asked);

      const { shown } = begun ?? { shown: data };
      const check = asShown(query, (latest) => {
        // The next press agrees to what this one has read.
        setBegun({ shown: latest });
        return objection?.(latest, shown) ?? null;
      });
      if (asked) check.begin();
      form.send(async () => {
        const body = bodyFor(await check.pass());
        if (!body.ok) throw new Error(body.error);
        return send(body.value);
      }, asked);
    },
  };
}

interface NewRecordFormOptions<Data, Entries, Reply> extends FormOptions<Data, Reply> {
  /** The property and the form: an attempt without an answer is looked for also when the form has been closed. */
  target: Target;
  /** Whether what was to be made is among what has been added since. */
  isDone?: (now: Data, before: Data, entries: Entries) => boolean;
}

/**
 * Makes a record for the list that `query` reads, by a request without a key. One without an answer can still arrive
 * after a reading that doesn't show it: the next press looks for it, and asks before it sends again.
 */
export function useNewRecordForm<Data, Entries extends object, Reply = unknown>(
  query: Reading<Data>,
  defaults: Entries,
  { isDone, ...options }: NewRecordFormOptions<Data, Entries, Reply>,
): Form<Entries, () => Promise<Reply>> {
  const form: Form<Entries, () => Promise<Reply>> = useWriteForm<Data, Entries, Reply>(query, defaults, {
    ...options,
    isDone: (now, before) => (before !== undefined && isDone?.(now, before, form.entries)) || undefined,
  });
  return form;
}

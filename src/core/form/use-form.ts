import { useRef, useState } from 'react';
import type { Question } from '@/core/device/ask';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import type { Reading } from '@/core/query/reading';
import type { Target } from '@/core/write/kept-attempts';
import { useRecordWrites, type WriteOptions } from '@/core/write/use-record-writes';
import { useEntries, type Change } from './use-entries';

/** What the author of any form may say. */
export interface FormOptions<Data, Reply> extends Pick<
  WriteOptions<Data, Reply>,
  'failed' | 'onDone' | 'onFailed'
> {
  /** Reads again whatever else shows the record. */
  refresh?: () => unknown;
}

type TextNames<Entries> = {
  [Name in keyof Entries]: Entries[Name] extends string ? Name : never;
}[keyof Entries];

/** What a form and its `SubmitButton` need, whichever way it is sent. */
export interface Form<Entries, Send> {
  entries: Entries;
  /** Only what differs from the record, or from the defaults. */
  edited: Partial<Entries>;
  edit: (change: Change<Entries>) => void;
  /** What was typed, in a newer state of the record. */
  typedInto: (record: Entries) => Entries;
  /** What a text field takes: `<TextField label="Name" {...form.text('name')} />`. */
  text: (name: TextNames<Entries>) => {
    value: string;
    onChangeText: (text: string) => void;
    editable: boolean;
  };
  /** Nothing can be changed: for controls that are no text fields. */
  isLocked: boolean;
  /** Says why the form can't be sent as it stands. */
  refuse: (reason: string | null) => void;
  send: (send: Send, question?: Question | null) => void;
  submission: Submission;
}

export interface Submission {
  isBusy: boolean;
  failure: string | null;
  isOutdated: boolean;
  readAgain: () => void;
  /** Where an attempt without an answer waits to be repeated as it was. */
  unanswered: { repeat: () => void; startAgain: () => void } | null;
}

/** What all forms share: entries that rest while they are sent, and then follow the record again. */
export function useForm<Data, Entries extends object, Reply>(
  query: Reading<Data>,
  from: Entries,
  {
    refresh,
    target,
    onDone,
    ...options
  }: FormOptions<Data, Reply> & Pick<WriteOptions<Data, Reply>, 'isDone'> & { target?: Target },
): Form<Entries, () => Promise<Reply>> {
  const { clear, ...form } = useEntries(from);
  const write = useRecordWrites(query, refresh, target)('');
  const [isDone, setIsDone] = useState(false);
  useStayWhile(write.isSending);
  const edits = useRef(0);
  const edit = (change: Change<Entries>) => {
    edits.current += 1;
    form.edit(change);
  };

  // Only once the record has been read again: the old values would flash up.
  if (isDone && !write.isBusy) {
    setIsDone(false);
    clear();
  }
  return {
    ...form,
    edit,
    text: (name) => ({
      value: String(form.entries[name]),
      onChangeText: (text) => edit({ [name]: text } as Partial<Entries>),
      editable: !write.isBusy,
    }),
    isLocked: write.isBusy,
    refuse: write.refuse,
    send(send, question) {
      const editsBefore = edits.current;
      write.run(send, {
        ...options,
        question,
        onDone(reply, now) {
          // An attempt that was lost can arrive while the next one is typed.
          if (edits.current !== editsBefore) {
            write.refuse('The first attempt has been saved after all. What you have changed since has not.');
            return;
          }
          setIsDone(true);
          onDone?.(reply, now);
        },
      });
    },
    submission: {
      ...write,
      failure:
        write.failure ??
        (write.isUnsure ? 'The last attempt got no answer. It may have been done all the same.' : null),
      unanswered: null,
    },
  };
}

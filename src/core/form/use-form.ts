import { useState } from 'react';
import type { Reading } from '@/core/query/reading';
import type { Question } from '@/core/device/ask';
import { useRecordWrites, type WriteOptions } from '@/core/write/use-record-writes';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { holds, useEntries, type Change } from './use-entries';

/** What the author of any form may say. */
export interface FormOptions<Data, Reply> extends Pick<
  WriteOptions<Data, Reply>,
  'failed' | 'isDone' | 'onDone' | 'onFailed'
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
    onDone,
    ...options
  }: FormOptions<Data, Reply> & Pick<WriteOptions<Data, Reply>, 'creates' | 'isKeyed'>,
  /** The entries that a record fills, to see whether a save without an answer is there. */
  entriesOf?: (data: Data) => Entries,
): Form<Entries, () => Promise<Reply>> {
  const { clear, ...form } = useEntries(from);
  const write = useRecordWrites(query, refresh)('');
  const [isDone, setIsDone] = useState(false);
  useStayWhile(write.isSending);

  // Only once the record has been read again: the old values would flash up.
  if (isDone && !write.isBusy) {
    setIsDone(false);
    clear();
  }
  return {
    ...form,
    text: (name) => ({
      value: String(form.entries[name]),
      onChangeText: (text) => form.edit({ [name]: text } as Partial<Entries>),
      editable: !write.isBusy,
    }),
    isLocked: write.isBusy,
    refuse: write.refuse,
    send: (send, question) =>
      write.run(send, {
        ...(entriesOf && { isDone: (data) => holds(entriesOf(data), form.edited) }),
        ...options,
        question,
        onDone(reply) {
          setIsDone(true);
          onDone?.(reply);
        },
      }),
    submission: { ...write, unanswered: null },
  };
}

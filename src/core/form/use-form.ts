import { useRef, useState } from 'react';
import type { TextInput } from 'react-native';
import type { Question } from '@/core/device/ask';
import { useAskBeforeClosing } from '@/core/navigation/closing';
import { useAskBeforeLeaving } from '@/core/navigation/use-ask-before-leaving';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import type { Reading } from '@/core/query/reading';
import type { Target } from '@/core/write/kept-attempts';
import { useRecordWrites, type WriteOptions } from '@/core/write/use-record-writes';
import { useInputs, type FieldRef } from './use-inputs';
import { LEAVE_QUESTION } from './leave-question';
import { useEntries, type Change } from './use-entries';

/** What the author of any form may say. */
export interface FormOptions<Data, Reply> extends Pick<
  WriteOptions<Data, Reply>,
  'failed' | 'onDone' | 'onFailed'
> {
  /** Reads again whatever else shows the record. */
  refresh?: () => unknown;
  /**
   * Whether leaving or closing the form loses something, and so is asked about: by itself, whether anything is edited.
   * False where the entries are kept, or may go without a question.
   */
  isUnsaved?: boolean;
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
    ref: (input: TextInput | null) => void;
  };
  /** For a text field that is no entry by itself, such as one in a list: `refuse` leads to it by this name. */
  fieldRef: FieldRef;
  /** Nothing can be changed: for controls that are no text fields. */
  isLocked: boolean;
  /** Asked before the form is left or closed, as what was typed would be lost. */
  question: Question | null;
  /** Says why the form can't be sent as it stands, and leads to the field that is to blame. */
  refuse: (reason: string | null, field?: string) => void;
  send: (send: Send, question?: Question | null) => void;
  submission: Submission;
}

export interface Submission {
  isBusy: boolean;
  failure: string | null;
  isOutdated: boolean;
  readAgain: () => void;
  /** Where an attempt without an answer waits to be repeated as it was. */
  unanswered?: { repeat: () => void; startAgain: () => void };
}

/** What all forms share: entries that rest while they are sent, and then follow the record again. */
export function useForm<Data, Entries extends object, Reply>(
  query: Reading<Data>,
  from: Entries,
  {
    refresh,
    target,
    isUnsaved,
    onDone,
    ...options
  }: FormOptions<Data, Reply> & Pick<WriteOptions<Data, Reply>, 'isDone'> & { target?: Target },
): Form<Entries, () => Promise<Reply>> {
  const { clear, ...form } = useEntries(from);
  const write = useRecordWrites(query, refresh, target)('');
  const [isDone, setIsDone] = useState(false);
  useStayWhile(write.isSending);
  const isAsked = !isDone && (isUnsaved ?? Object.keys(form.edited).length > 0);
  const question = isAsked ? LEAVE_QUESTION : null;
  const leave = useAskBeforeLeaving(question);
  useAskBeforeClosing(question);
  const inputs = useInputs();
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
    question,
    edit,
    text: (name) => ({
      value: String(form.entries[name]),
      onChangeText: (text) => edit({ [name]: text } as Partial<Entries>),
      editable: !write.isBusy,
      ref: inputs.ref(String(name)),
    }),
    fieldRef: inputs.ref,
    isLocked: write.isBusy,
    refuse(reason, field) {
      write.refuse(reason);
      inputs.focus(field);
    },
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
          leave(() => onDone?.(reply, now));
        },
      });
    },
    submission: {
      ...write,
      failure:
        write.failure ??
        (write.isUnsure ? 'The last attempt got no answer. It may have been done all the same.' : null),
    },
  };
}

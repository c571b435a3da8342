import { useRef, useState } from 'react';
import type { TextInput } from 'react-native';
import type { Question } from '@/core/device/ask';
import { useAskBeforeLeaving } from '@/core/navigation/use-ask-before-leaving';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import type { Check } from '@/core/query/agreed';
import type { Reading } from '@/core/query/reading';
import type { Target } from '@/core/write/kept-attempts';
import { useRecordWrites, type RecordWrite, type WriteOptions } from '@/core/write/use-record-writes';
import { LEAVE_QUESTION } from './leave-question';
import { comesFromTyping } from './typing';
import { useEntries, type Change } from './use-entries';
import { useInputs, type FieldRef } from './use-inputs';

/** What the author of any form may say. */
export interface FormOptions<Data, Reply> extends Pick<
  WriteOptions<Data, Reply>,
  'failed' | 'onDone' | 'onFailed'
> {
  /** Reads again whatever else shows the record. */
  refresh?: () => unknown;
  /** What is typed here takes long to type again: leaving the screen asks first. Choices don't count. */
  isLong?: boolean;
  /** Made at the press: that what the user agrees to still holds. */
  check?: () => Check | null;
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
  /** What a toggle, chips or a date take: `<Toggle label="Active" {...form.choice('isActive')} />`. */
  choice: <Name extends keyof Entries>(
    name: Name,
  ) => {
    value: Entries[Name];
    onChange: (value: Entries[Name]) => void;
    disabled: boolean;
  };
  /** For a text field that is no entry by itself, such as one in a list: `refuse` leads to it by this name. */
  fieldRef: FieldRef;
  /** Nothing can be changed. */
  isLocked: boolean;
  /** Says why the form can't be sent as it stands, and leads to the field that is to blame. */
  refuse: (reason: string | null, field?: string) => void;
  send: (send: Send, question?: Question | null) => void;
  submission: Submission;
}

export interface Submission {
  isBusy: boolean;
  failure: string | null;
  isOutdated: boolean;
  /** What the user agrees to is from before a change of their own, and is being read again. */
  isResting?: boolean;
  readAgain: () => void;
  /** Where an attempt without an answer waits to be repeated as it was. */
  unanswered?: { repeat: () => void; startAgain: () => void };
}

interface AnyForm<Data, Entries, Reply>
  extends
    Omit<Form<Entries, () => Promise<Reply>>, 'send'>,
    Pick<RecordWrite<Data>, 'key' | 'memo' | 'forget'> {
  send: (
    send: () => Promise<Reply>,
    question?: Question | null,
    repeatable?: Pick<WriteOptions<Data, Reply>, 'key' | 'memo'>,
  ) => void;
}

/** What all forms share: entries that rest while they are sent, and then follow the record again. */
export function useWriteForm<Data, Entries extends object, Reply>(
  query: Reading<Data>,
  from: Entries,
  {
    refresh,
    target,
    isLong = false,
    check,
    onDone,
    ...options
  }: FormOptions<Data, Reply> & Pick<WriteOptions<Data, Reply>, 'isDone' | 'isStored'> & { target?: Target },
): AnyForm<Data, Entries, Reply> {
  const { clear, ...form } = useEntries(from);
  const write = useRecordWrites(query, refresh, target)('');
  const [isDone, setIsDone] = useState(false);
  useStayWhile(write.isSending);
  const [isTyped, setIsTyped] = useState(false);
  const isEdited = Object.keys(form.edited).length > 0;
  if (isTyped && !isEdited) setIsTyped(false);
  // An attempt without an answer is there again when the form is opened the next time.
  const isLost = isLong && isTyped && isEdited && !isDone && !write.memo;
  const leave = useAskBeforeLeaving(isLost ? LEAVE_QUESTION : null);
  const inputs = useInputs();
  const edits = useRef(0);
  const edit = (change: Change<Entries>) => {
    edits.current += 1;
    if (comesFromTyping()) setIsTyped(true);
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
      ref: inputs.ref(String(name)),
    }),
    choice: (name) => ({
      value: form.entries[name],
      onChange(value) {
        const change: Partial<Entries> = {};
        change[name] = value;
        edit(change);
      },
      disabled: write.isBusy,
    }),
    fieldRef: inputs.ref,
    isLocked: write.isBusy,
    refuse(reason, field) {
      write.refuse(reason);
      inputs.focus(field);
    },
    key: write.key,
    memo: write.memo,
    forget: write.forget,
    send(send, question, repeatable) {
      const editsBefore = edits.current;
      write.run(send, {
        ...options,
        ...repeatable,
        question,
        check: check?.(),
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
    submission: { ...write, isResting: !!check && !!query.isOvertaken },
  };
}

import { useState, type ReactNode } from 'react';
import { actionError } from '@/core/api/api-error';
import type { Reading } from '@/core/query/reading';
import { Notice } from '@/core/ui/cards/notice';
import { useRecordWrites, type RecordWrite, type WriteOptions } from '@/core/write/use-record-writes';

export const changedMeanwhile = (name: string) => `${name} has changed meanwhile. Look at it again.`;

interface OrderWriteOptions<Data, Reply> extends Omit<WriteOptions<Data, Reply>, 'failed'> {
  failed?: string;
  /** Whether it can still be done. If not, an attempt without an answer has come too late. */
  isOpen?: (now: Data) => boolean;
}

interface OrderWrites<Data> {
  writeTo: (id: string) => RecordWrite<Data>;
  /** `name` is how the staff call the record: "Order #1042", "KOT-17". */
  run: <Reply>(
    record: { id: string; name: string },
    send: () => Promise<Reply>,
    options: OrderWriteOptions<Data, Reply>,
  ) => void;
  /** For the screen's `notice`. */
  failures: ReactNode;
}

/**
 * `useRecordWrites` for boards whose cards move to another tab or leave while something is sent: each failure names its
 * record, and stays in sight until the next try or until it has been read.
 */
export function useOrderWrites<Data>(query: Reading<Data>, refresh: () => unknown): OrderWrites<Data> {
  const writeTo = useRecordWrites(query, refresh);
  const [tried, setTried] = useState<readonly string[]>([]);
  const failed = tried.filter((id) => writeTo(id).failure);
  return {
    writeTo,
    run({ id, name }, send, { failed: notDone, isOpen, ...options }) {
      setTried((ids) => [id, ...ids.filter((other) => other !== id)]);
      writeTo(id).run(send, {
        ...options,
        failed: (failure, now) =>
          now !== undefined && isOpen?.(now) === false
            ? changedMeanwhile(name)
            : `${name}: ${actionError(failure, notDone)}`,
      });
    },
    failures: failed.length > 0 && (
      <>
        {failed.map((id) => (
          <Notice
            key={id}
            tone="danger"
            title={writeTo(id).failure ?? ''}
            actionLabel="OK"
            onAction={() => {
              writeTo(id).refuse(null);
              setTried((ids) => ids.filter((other) => other !== id));
            }}
          />
        ))}
      </>
    ),
  };
}

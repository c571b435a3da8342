import { useRef, useState } from 'react';
import { mayHaveArrived } from '@/core/api/api-error';
import type { Question } from '@/core/device/ask';
import { useSingleTask } from './use-single-task';

/**
 * Sends a form, one request at a time, and keeps what went wrong. `mayHave` says what a request without an answer may
 * have done: a repeat is refused then, for a reason that the user can't understand without it.
 */
export function useSubmission(mayHave?: string) {
  const { run, isRunning: busy } = useSingleTask();
  const [error, setError] = useState<string | null>(null);
  const wasLost = useRef(false);

  function submit(
    work: () => Promise<void>,
    failureText: (failure: unknown, wasLost: boolean) => string,
    question?: Question,
  ) {
    run(async () => {
      setError(null);
      try {
        await work();
      } catch (failure) {
        wasLost.current ||= mayHaveArrived(failure);
        const text = failureText(failure, wasLost.current);
        setError(wasLost.current && mayHave ? `${text} ${mayHave}` : text);
      }
    }, question);
  }

  return { busy, error, setError, submit };
}

import { useState } from 'react';
import { useSingleTask } from './use-single-task';

/** Sends a form, one request at a time, and keeps what went wrong. */
export function useSubmission() {
  const { run, isRunning: busy } = useSingleTask();
  const [error, setError] = useState<string | null>(null);

  function submit(work: () => Promise<void>, failureText: (failure: unknown) => string) {
    run(async () => {
      setError(null);
      try {
        await work();
      } catch (failure) {
        setError(failureText(failure));
      }
    });
  }

  return { busy, error, setError, submit };
}

import { useRef, useState } from 'react';
import { ask, type Question } from '@/core/device/ask';

/**
 * Runs one task at a time: whatever is pressed from the question to the end of the task is ignored, also a second
 * tap that comes before the button could be drawn as busy. The task deals with its own failures.
 */
export function useSingleTask() {
  const isTaken = useRef(false);
  const [isRunning, setIsRunning] = useState(false);

  function run(task: () => Promise<void>, question?: Question): void {
    if (isTaken.current) return;
    isTaken.current = true;

    const release = () => {
      isTaken.current = false;
      setIsRunning(false);
    };
    const start = async () => {
      if (question && !(await ask(question))) return;
      setIsRunning(true);
      await task();
    };
    void start().finally(release);
  }

  return { run, isRunning };
}

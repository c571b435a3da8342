import { useRef, useState } from 'react';
import { showAlert } from '@/core/device/alert';

interface Question {
  title: string;
  message?: string;
  confirmLabel: string;
  destructive?: boolean;
}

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
    const start = () => {
      setIsRunning(true);
      void task().finally(release);
    };
    if (!question) return start();

    const { title, message, confirmLabel, destructive } = question;
    showAlert(title, message, [
      { text: 'Cancel', style: 'cancel', onPress: release },
      { text: confirmLabel, style: destructive ? 'destructive' : 'default', onPress: start },
    ]);
  }

  return { run, isRunning };
}

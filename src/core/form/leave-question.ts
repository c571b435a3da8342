import type { Question } from '@/core/device/ask';
import type { Submission } from './use-form';

interface TypedForm {
  /** What was typed. */
  edited: object;
  submission: Pick<Submission, 'unanswered'>;
}

/** For `useAskBeforeLeaving`: a question while a form holds what is kept nowhere else. */
export function leaveQuestion(
  { edited, submission }: TypedForm,
  message = 'What you have typed will be lost.',
): Question | null {
  // An attempt without an answer is there again when the form is opened the next time.
  if (Object.keys(edited).length === 0 || submission.unanswered) return null;
  return {
    title: 'Leave without saving?',
    message,
    confirmLabel: 'Leave',
    cancelLabel: 'Stay',
    destructive: true,
  };
}

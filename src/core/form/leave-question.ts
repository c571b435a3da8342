import type { Question } from '@/core/device/ask';

/** Asked while a form holds what is kept nowhere else. */
export const LEAVE_QUESTION: Question = {
  title: 'Leave without saving?',
  message: 'What you have typed will be lost.',
  confirmLabel: 'Leave',
  cancelLabel: 'Stay',
  destructive: true,
};

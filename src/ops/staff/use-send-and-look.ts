import { useState } from 'react';
import { mayHaveArrived } from '@/core/format/api-error';

/**
 * Sends what sets a state, for boards that a record leaves with it, so that they can't tell what became of an attempt
 * without an answer: `isThere` asks elsewhere. A repeat that is refused, as the first one has arrived, counts as done too.
 */
export function useSendAndLook() {
  const [unanswered] = useState(() => new Set<string>());
  return async function send(id: string, request: () => Promise<unknown>, isThere: () => Promise<boolean>) {
    try {
      await request();
    } catch (failure) {
      if (mayHaveArrived(failure)) unanswered.add(id);
      if (!unanswered.has(id) || !(await isThere().catch(() => false))) throw failure;
    }
    unanswered.delete(id);
  };
}

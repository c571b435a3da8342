import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import type { Question } from '@/core/device/ask';
import { apiStatus, isUnanswered } from '@/core/format/api-error';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import type { Reading } from '@/core/query/reading';
import { useAuth } from '@/core/session/session-provider';
import type { Tone } from '@/core/ui/tones';
import { useSingleTask } from '@/core/ui/use-single-task';
import { sharedQuoteQuery } from './shared-quote-queries';
import { quoteFailureText, type SharedQuote } from './shared-quote-rules';
import { sharedQuoteService } from './shared-quote-service';

type Answer = 'accept' | 'decline' | 'claim';

interface Outcome {
  tone: Tone;
  title: string;
  message?: string;
}

const DONE: Record<Answer, Outcome> = {
  accept: {
    tone: 'success',
    title: 'Quotation accepted',
    message: 'Your travel agent has been told and will confirm the booking with you.',
  },
  decline: {
    tone: 'neutral',
    title: 'Quotation declined',
    message: 'This link no longer works. Ask your travel agent if you change your mind.',
  },
  claim: { tone: 'success', title: 'Saved to your account' },
};

const FAILED: Record<Answer, string> = {
  accept: 'Could not accept',
  decline: 'Could not decline',
  claim: 'Could not save',
};

export interface QuoteAnswer {
  send: (answer: Answer, question?: Question) => void;
  /** What is being sent. */
  sending: Answer | null;
  /** Of the last answer. */
  outcome: Outcome | null;
}

/** Accepts, declines or saves the quotation, one after the other, and finds out what became of it. */
export function useQuoteAnswer(token: string, query: Reading<SharedQuote>): QuoteAnswer {
  const cache = useQueryClient();
  const userId = useAuth().user?.id;
  const { run, isRunning } = useSingleTask();
  const [sending, setSending] = useState<Answer | null>(null);
  const [outcome, setOutcome] = useState<Outcome | null>(null);
  /** A decline went unanswered. The link of a declined quotation has ended, and says only that. */
  const [mayBeDeclined, setMayBeDeclined] = useState(false);
  useStayWhile(isRunning);

  const isDone: Record<Answer, (quote: SharedQuote) => boolean> = {
    accept: ({ status }) => status === 'ACCEPTED' || status === 'CONVERTED',
    decline: ({ status }) => status === 'CANCELLED',
    claim: ({ claimedCustomerId }) => !!userId && claimedCustomerId === userId,
  };

  async function finish(answer: Answer, quote: SharedQuote) {
    const { queryKey } = sharedQuoteQuery(token);
    // A reading from before the answer would bring the buttons back.
    await cache.cancelQueries({ queryKey });
    cache.setQueryData(queryKey, quote);
    setOutcome(DONE[answer]);
  }

  async function explain(answer: Answer, failure: unknown) {
    const before = query.data;
    const isUnsure = isUnanswered(failure);
    const wasDeclining = answer === 'decline' && (isUnsure || mayBeDeclined);
    setMayBeDeclined(wasDeclining);

    const now = await query.refetch();
    const hasEnded = [failure, now.error].some((reason) => apiStatus(reason) === 410);
    if (wasDeclining && hasEnded && before) return finish(answer, { ...before, status: 'CANCELLED' });
    if (isUnsure && !now.isError && now.data && isDone[answer](now.data)) return finish(answer, now.data);
    setOutcome({
      tone: 'danger',
      title: FAILED[answer],
      message: [
        quoteFailureText(failure),
        isUnsure && now.isError && 'Your answer may have arrived all the same. You can safely send it again.',
      ]
        .filter(Boolean)
        .join(' '),
    });
  }

  async function attempt(answer: Answer) {
    setSending(answer);
    try {
      await finish(answer, await sharedQuoteService[answer](token));
    } catch (failure) {
      await explain(answer, failure);
    }
    setSending(null);
  }

  return { send: (answer, question) => run(() => attempt(answer), question), sending, outcome };
}

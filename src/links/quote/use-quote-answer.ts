import { useQueryClient } from '@tanstack/react-query';
import { useState, type ComponentProps } from 'react';
import type { Question } from '@/core/device/ask';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import type { Reading } from '@/core/query/reading';
import { useAuth } from '@/core/session/session-provider';
import type { Notice } from '@/core/ui/cards/notice';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { declineQuote, sharedQuoteQuery } from './shared-quote-queries';
import { quoteFailureText, type SharedQuote } from './shared-quote-rules';
import { sharedQuoteService } from './shared-quote-service';

type Answer = 'accept' | 'decline' | 'claim';
type Outcome = ComponentProps<typeof Notice>;

const SEND: Record<Answer, (token: string) => Promise<SharedQuote>> = {
  accept: sharedQuoteService.accept,
  decline: declineQuote,
  claim: sharedQuoteService.claim,
};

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
  claim: { tone: 'success', title: 'Saved to your account', message: 'Open this link to see it again.' },
};

const FAILED: Record<Answer, string> = {
  accept: 'Could not accept',
  decline: 'Could not decline',
  claim: 'Could not save',
};

export interface QuoteAnswer {
  send: (answer: Answer, question?: Question) => void;
  /** Another answer has to wait. */
  isBusy: boolean;
  /** What is being sent. */
  sending: Answer | null;
  /** Of the last answer. */
  outcome: Outcome | null;
}

/** Accepts, declines or saves the quotation, one after the other, and finds out what became of it. */
export function useQuoteAnswer(token: string, query: Reading<SharedQuote>): QuoteAnswer {
  const cache = useQueryClient();
  const userId = useAuth().user?.id;
  const write = useRecordWrites(query)('');
  const [last, setLast] = useState<Answer | null>(null);
  useStayWhile(write.isSending);

  const isDone: Record<Answer, (quote: SharedQuote) => boolean> = {
    accept: ({ status }) => status === 'ACCEPTED' || status === 'CONVERTED',
    decline: ({ status }) => status === 'CANCELLED',
    claim: ({ claimedCustomerId }) => !!userId && claimedCustomerId === userId,
  };

  async function submit(answer: Answer) {
    setLast(answer);
    const quote = await SEND[answer](token);
    const { queryKey } = sharedQuoteQuery(token);
    // A reading from before the answer would bring the buttons back.
    await cache.cancelQueries({ queryKey });
    cache.setQueryData(queryKey, quote);
  }

  function outcome(): Outcome | null {
    if (!last || write.isSending) return null;
    // However it came about: a repeat is refused where the first attempt has arrived.
    if (query.data && isDone[last](query.data)) return DONE[last];
    if (!write.failure) return null;
    return {
      tone: 'danger',
      title: FAILED[last],
      message: write.failure,
      ...(write.isOutdated && { actionLabel: 'Retry', onAction: write.readAgain }),
    };
  }

  return {
    send: (answer, question) =>
      write.run(() => submit(answer), {
        question,
        failed: quoteFailureText,
        isStored: true,
        isDone: isDone[answer],
      }),
    isBusy: write.isBusy,
    sending: write.isSending ? last : null,
    outcome: outcome(),
  };
}

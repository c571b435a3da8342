/*
 * Shows the quotation behind a shared link and takes the reader's answer to it. The token from the
 * route is checked before anything is read; the query for a valid one goes both to this screen and
 * to useQuoteAnswer, whose outcome comes back here. A failed outcome takes the place of the
 * notice, ahead of a failed refresh. The letter stays up as long as there is a quotation to show,
 * even when the latest reading failed.
 */
import { useRouter } from 'expo-router';
import { useEffect, useRef } from 'react';
import type { ScrollView } from 'react-native';
import { apiStatus } from '@/core/api/api-error';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Notice } from '@/core/ui/cards/notice';
import { LinkLoadError } from '@/core/ui/screen/load-error';
import { Loading } from '@/core/ui/screen/loading';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { isQuoteToken } from '@/links/link-token-rules';
import { QuoteLetter } from '@/links/quote/quote-letter';
import { sharedQuoteQuery } from '@/links/quote/shared-quote-queries';
import { quoteFailureText } from '@/links/quote/shared-quote-rules';
import { useQuoteAnswer } from '@/links/quote/use-quote-answer';

export default function SharedQuoteScreen() {
  const { token = '' } = useRouteTexts();
  // Another link can arrive while this screen is open: nothing of the first one may stand beside the next.
  return isQuoteToken(token) ? <SharedQuotation key={token} token={token} /> : <InvalidLink />;
}

function InvalidLink() {
  const router = useRouter();
  return (
    <OpsScreen title="Quotation">
      <Notice
        tone="danger"
        title="This link is not valid"
        message="Check you opened the whole link, or ask your travel agent for a new one."
        actionLabel="Enter a link"
        onAction={() => router.replace('/quote')}
      />
    </OpsScreen>
  );
}

function SharedQuotation({ token }: { token: string }) {
  const query = useCurrentQuery(sharedQuoteQuery(token));
  const answer = useQuoteAnswer(token, query);
  const pull = usePull(query.refetch);

  const scroller = useRef<ScrollView>(null);

  const { outcome } = answer;
  // Decides two things: a failure goes into the notice of the screen, and any other outcome
  // scrolls the page up.
  const hasFailed = outcome?.tone === 'danger';
  // The buttons stand far below the place that says what has become of the quotation.
  useEffect(() => {
    // After a failure the page stays where it is, so the reader keeps their place at the buttons.
    if (outcome && !hasFailed) scroller.current?.scrollTo({ y: 0 });
  }, [outcome, hasFailed]);

  const { data, error, isFetching } = query;
  // These are no failed readings: the server says that there is nothing to answer any more.
  const isGone = query.isError && [404, 410].includes(apiStatus(error) ?? 0);
  // A query can keep its earlier data beside an error. After a 404 or 410 that old quotation is
  // dropped and the "Quotation unavailable" notice is shown; after a 500 or a lost connection it
  // stays on screen, and refreshFailure supplies the notice.
  const quote = isGone ? undefined : data;

  return (
    <OpsScreen
      title={quote?.hotelName ?? 'Quotation'}
      subtitle={quote && `Ref ${quote.quotationRef}`}
      notice={
        hasFailed ? (
          <Notice {...outcome} />
        ) : (
          quote && refreshFailure(query, 'Could not refresh this quotation', LinkLoadError)
        )
      }
      scrollRef={scroller}
      // The link of a declined one gives nothing more.
      {...(quote?.status !== 'CANCELLED' && pull)}
    >
      {quote && <QuoteLetter token={token} quote={quote} answer={answer} />}
      {!quote && isFetching && <Loading label="Opening your quotation…" />}
      {!quote && !isFetching && (
        <Notice
          tone="danger"
          title="Quotation unavailable"
          message={quoteFailureText(error)}
          actionLabel="Try again"
          onAction={() => void query.refetch()}
        />
      )}
    </OpsScreen>
  );
}

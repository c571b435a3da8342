import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  quotationQuery,
  refreshBookings,
  refreshQuotationLists,
  refreshQuotations,
} from '@/agent/agent-queries';
import {
  ClientCard,
  PriceCard,
  RoomCard,
  StatusCard,
  StayCard,
  TermsCard,
} from '@/agent/quotations/quotation-facts';
import { acceptedMeanwhile, quotationActions } from '@/agent/quotations/quotation-rules';
import { ShareSheet } from '@/agent/quotations/share-sheet';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import type { Quotation } from '@/core/domain/bookings/quotation';
import { quoteRef, quoteTotal } from '@/core/domain/bookings/quotation-rules';
import { quotationsService } from '@/core/domain/bookings/quotations-service';
import { formatCurrency } from '@/core/format/currency';
import { unbrokenCode } from '@/core/format/words';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { asShown } from '@/core/query/agreed';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { FactRow } from '@/core/ui/cards/fact-row';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { useRecordWrite } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';

const failed = (fallback: string) => (failure: unknown) => readableError(failure, fallback);

export default function QuotationDetailScreen() {
  const router = useRouter();
  const { id = '' } = useRouteTexts();
  const quotation = useCurrentQuery(quotationQuery(id));
  const { data } = quotation;
  const isGone = !id || data === null;
  const [isSharing, setIsSharing] = useState(false);

  // One action at a time: a quotation must not be deleted while it becomes a booking.
  const refresh = () => {
    void refreshBookings();
    return refreshQuotations();
  };
  const write = useRecordWrite(id, quotation, refresh, ['quotation', id]);
  useStayWhile(write.isSending);

  function accept() {
    write.run(() => quotationsService.accept(id), {
      action: 'accept',
      failed: failed('Failed to accept quotation'),
      isDone: (now) => now?.status === 'accepted' || now?.status === 'converted',
      onDone: () => showAlert('Success', 'Quotation marked as accepted.'),
    });
  }

  function convert() {
    write.run(() => quotationsService.convertToBooking(id), {
      action: 'convert',
      failed: failed('Failed to convert quotation'),
      // A second conversion could book a second time.
      isDone: (now) => now?.status === 'converted' || undefined,
      onDone: (reply) =>
        showAlert(
          'Quotation Converted',
          reply?.message || 'Quotation has been converted to a live booking!',
          [{ text: 'View Bookings', onPress: () => router.navigate('/(agent)/bookings') }, { text: 'OK' }],
        ),
    });
  }

  function handleDelete() {
    write.run(
      async () => {
        await quotationsService.delete(id);
        void refreshQuotationLists();
      },
      {
        action: 'delete',
        check: asShown(quotation, acceptedMeanwhile),
        question: {
          title: 'Delete Quotation',
          message: 'Are you sure you want to delete this quotation proposal? This action cannot be undone.',
          confirmLabel: 'Delete',
          destructive: true,
        },
        failed: failed('Failed to delete quotation'),
        // There is nothing left to be read again.
        isStored: true,
        isDone: (now) => now === null,
        onDone() {
          router.dismissTo('/(agent)/quotations');
          showAlert('Deleted', 'Quotation deleted successfully');
        },
      },
    );
  }

  const can = quotationActions(data?.status ?? 'converted');
  const resting = (action: string) => ({
    loading: write.isRunning(action),
    disabled: write.isBusy,
  });
  return (
    <OpsScreen
      title={data ? `Quotation ${unbrokenCode(quoteRef(data))}` : 'Quotation Detail'}
      subtitle={data?.hotelName}
      notice={!isGone && refreshFailure(quotation, 'Could not refresh this quotation')}
      {...usePull(quotation.refetch)}
      footer={
        data &&
        can.share && <ShareBar quotation={data} disabled={write.isBusy} onShare={() => setIsSharing(true)} />
      }
    >
      {isGone ? (
        <EmptyState
          title="Quotation Not Found"
          description="Unable to retrieve proposal details."
          actionLabel="Retry"
          onAction={() => void quotation.refetch()}
        />
      ) : (
        <Loaded
          query={quotation}
          failed="Unable to retrieve proposal details."
          loading="Loading quotation details..."
          quiet
        >
          {(shown) =>
            shown && (
              <View style={styles.cards}>
                <StatusCard quotation={shown} />
                <StayCard quotation={shown} />
                <RoomCard quotation={shown} />
                <ClientCard quotation={shown} />
                <PriceCard quotation={shown} />
                <TermsCard quotation={shown} />
                <WriteNotice write={write} />
                {can.accept && (
                  <Button
                    title="Mark Proposal as Accepted"
                    variant="outline"
                    onPress={accept}
                    {...resting('accept')}
                  />
                )}
                {can.convert && (
                  <Button title="Convert to Live Booking" onPress={convert} {...resting('convert')} />
                )}
                {can.delete && (
                  <Button
                    title="Delete Quotation"
                    variant="dangerOutline"
                    onPress={handleDelete}
                    {...resting('delete')}
                  />
                )}
              </View>
            )
          }
        </Loaded>
      )}
      {isSharing && data && <ShareSheet quotation={data} onClose={() => setIsSharing(false)} />}
    </OpsScreen>
  );
}

interface ShareBarProps {
  quotation: Quotation;
  disabled: boolean;
  onShare: () => void;
}

/** Always in reach, with what the client will pay. */
function ShareBar({ quotation, disabled, onShare }: ShareBarProps) {
  return (
    <View style={styles.share}>
      <FactRow label="Client pays" value={formatCurrency(quoteTotal(quotation), quotation.currency)} strong />
      <Button title="Share Proposal with Client" variant="accent" disabled={disabled} onPress={onShare} />
    </View>
  );
}

const styles = StyleSheet.create({
  cards: { gap: 12 },
  share: { gap: 6 },
});

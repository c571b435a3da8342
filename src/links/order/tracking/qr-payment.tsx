import { useRef } from 'react';
import { StyleSheet, Text, type TextInput } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import { money } from '@/core/format/display';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Card } from '@/core/ui/cards/card';
import { Notice } from '@/core/ui/cards/notice';
import { UpiQr } from '@/core/ui/cards/upi-qr';
import { LinkLoadError } from '@/core/ui/screen/load-error';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { AFTER_REFUSAL, asSentence, claimFailure, normalizeUtr, utrIssue } from '../../upi-claim-rules';
import { ClaimButton, NewTotal, payeeText, UpiAppButton, UtrField } from '../../upi-payment';
import { useTypedUtr } from '../../use-typed-utr';
import { PRESENCE_CONFIRMATION } from '../cart/qr-cart-rules';
import { qrPayQuery } from '../order-queries';
import type { QrOrder } from '../order-records';
import { guestFnbQrService } from '../order-service';
import { qrPaymentState } from './qr-order-rules';

interface QrPaymentProps {
  token: string;
  order: QrOrder;
  query: Reading<QrOrder>;
  refresh: () => unknown;
}

export function QrPayment(props: QrPaymentProps) {
  const state = qrPaymentState(props.order);
  switch (state.kind) {
    case 'room_bill':
      return (
        <Notice
          tone="info"
          title="Added to your room bill"
          message="Room deliveries are charged to your room. There is nothing to pay now."
        />
      );
    case 'paid':
      return (
        <Notice
          tone="success"
          title="Payment confirmed by staff"
          message="Your order has been sent to the kitchen."
        />
      );
    case 'checking':
      return (
        <Notice
          tone="warning"
          title="Payment sent, staff are checking it"
          message="Staff verify every UPI payment in the hotel’s bank account. Your order goes to the kitchen only after they confirm it. Sending a UTR is not proof of payment."
        />
      );
    case 'can_pay':
      return <PayCard {...props} rejectedReason={state.rejectedReason} />;
    case 'closed':
      // Whoever was in their UPI app meanwhile has no other word of it.
      return props.order.status === 'cancelled' &&
        props.order.fulfilment !== 'hotel_delivery' &&
        amountOf(props.order.total) > 0 ? (
        <Notice
          tone="warning"
          title="This order was cancelled"
          message="Don’t pay for it. If you already did, tell the staff."
        />
      ) : null;
  }
}

function PayCard({
  token,
  order,
  query,
  refresh,
  rejectedReason,
}: QrPaymentProps & { rejectedReason: string | null }) {
  const pay = useCurrentQuery(qrPayQuery(token, order));
  const [utr, setUtr] = useTypedUtr(order.id);
  const utrField = useRef<TextInput>(null);
  const write = useRecordWrites(query, refresh)(order.id);
  useStayWhile(write.isSending);

  function send() {
    const issue = utrIssue(utr);
    if (issue) {
      write.refuse(issue);
      utrField.current?.focus();
      return;
    }
    write.run(() => guestFnbQrService.submitUtr(token, order.id, normalizeUtr(utr)), {
      failed(failure, now) {
        const { kind, message } = claimFailure(failure, 'signed_in');
        return now && kind === 'unknown_outcome'
          ? 'Your payment details did not arrive. Check your connection and send the UTR again.'
          : message;
      },
      isDone: (now) => ['checking', 'paid'].includes(qrPaymentState(now).kind),
      onDone: () => setUtr(''),
    });
  }

  return (
    <Card title={`Pay ${money(order.total, order.currency)} by UPI`} style={styles.card}>
      <Text style={styles.warning}>{PRESENCE_CONFIRMATION}</Text>
      {rejectedReason !== null && (
        <Text style={styles.rejected}>
          {`Your payment was not confirmed: ${asSentence(rejectedReason)} ${AFTER_REFUSAL}`}
        </Text>
      )}
      <NewTotal order={order} />
      <Loaded
        query={pay}
        failed="Could not load the payment details"
        loading="Loading the hotel’s QR…"
        Failure={LinkLoadError}
      >
        {(info) =>
          info.available ? (
            <>
              <UpiQr pay={info} pictureLabel={`UPI QR of ${info.payeeName}`} drawnLabel="UPI payment QR" />
              <Text selectable style={styles.payee}>{`Pay to ${payeeText(info)}`}</Text>
              <UpiAppButton
                link={info.upiLink}
                onMissing={() => write.refuse('No UPI app found on this phone.')}
              />
              <UtrField
                ref={utrField}
                label="After paying, enter the UTR / reference"
                value={utr}
                onChangeText={setUtr}
                editable={!write.isBusy}
                hint="Staff check this against the hotel’s account. The order is paid only when they confirm it."
              />
              <ClaimButton
                write={write}
                title="I have paid, send UTR"
                looking="No answer from the hotel. Checking your order before you send again…"
                unread="No answer from the hotel. Your payment details may have arrived all the same: we go on checking your order."
                disabled={!utr.trim()}
                onPress={send}
              />
            </>
          ) : (
            <Notice title="UPI is not set up here" message="Please pay at the counter." />
          )
        }
      </Loaded>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: THEME.spacing.md },
  warning: { fontSize: 15, lineHeight: 21, fontWeight: '700', color: TONE_COLORS.warning.text },
  rejected: { fontSize: 15, lineHeight: 21, fontWeight: '600', color: TONE_COLORS.danger.text },
  payee: { fontSize: 16, lineHeight: 22, fontWeight: '600', textAlign: 'center', color: THEME.colors.text },
});

import { useRef, useState } from 'react';
import { StyleSheet, Text, View, type TextInput } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { money } from '@/core/format/display';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import type { PickedImage } from '@/core/photos/photo-rules';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { Notice } from '@/core/ui/cards/notice';
import { LinkLoadError } from '@/core/ui/screen/load-error';
import { Sheet } from '@/core/ui/screen/sheet';
import { THEME } from '@/core/ui/theme';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { claimFailure, claimLanded, NO_ANSWER, normalizeUtr, utrIssue } from '../../upi-claim-rules';
import { ClaimButton, NewTotal, UtrField } from '../../upi-payment';
import { useTypedUtr } from '../../use-typed-utr';
import { useGuestQuery, useGuestStay } from '../open-stay';
import type { GuestPortalOrder } from '../stay-records';
import { guestStayService } from '../stay-service';
import { paymentState } from './dining-rules';
import { HowToPay } from './how-to-pay';
import { ProofPicker, useProof } from './proof-picker';

interface PaySheetProps {
  order: GuestPortalOrder;
  /** The order among them tells whether a claim has arrived. */
  orders: Reading<GuestPortalOrder[]>;
  onClose: () => void;
}

const SENT = {
  title: 'Payment details sent',
  message:
    'Staff will check the hotel’s account for your payment. Your bill shows as paid once they confirm it.',
};

/** Pays an order that has been placed. */
export function PaySheet({ order, orders, onClose }: PaySheetProps) {
  const { call } = useGuestStay();
  // Dishes can be added at any time: each total is paid by its own QR code.
  const [openedAt] = useState(() => Date.now());
  // The list can be from before the dishes that the guest has just added.
  const listed = orders.dataUpdatedAt > openedAt && orders.data?.find(({ id }) => id === order.id);
  const current = listed || order;
  const pay = useGuestQuery(['pay', order.id, openedAt, String(current.total)], (token) =>
    guestStayService.payInfo(token, order.id),
  );
  const [utr, setUtr] = useTypedUtr(order.id);
  const utrField = useRef<TextInput>(null);
  const [proof, setProof] = useState<PickedImage | null>(null);
  const picker = useProof(setProof);
  const write = useRecordWrites(orders)(order.id);
  // Somebody else in the room can have paid, and an attempt can arrive late.
  const obstacle = write.isBusy ? null : reasonNotToPay(current);
  useStayWhile(write.isSending);

  function type(text: string) {
    setUtr(text);
    write.refuse(null);
  }

  /** Also ends well where the hotel has nothing more to hear from the guest. */
  async function submit() {
    try {
      await call((token) => guestStayService.submitPayment(token, order.id, normalizeUtr(utr), proof));
      return SENT;
    } catch (failure) {
      const { kind, message } = claimFailure(failure);
      if (kind === 'checking') return { title: 'Already with staff', message };
      if (kind === 'closed') return { title: 'Bill updated', message };
      if (kind === 'too_large') setProof(null);
      throw failure;
    }
  }

  function claim() {
    const issue = utrIssue(utr);
    if (issue) {
      write.refuse(issue);
      utrField.current?.focus();
      return;
    }
    write.run(submit, {
      failed(failure, now) {
        const { kind, message } = claimFailure(failure);
        return now && kind === 'unknown_outcome'
          ? 'Your payment details did not arrive. Check your connection and tap “I have paid” again.'
          : message;
      },
      isDone: (now) =>
        claimLanded(
          now.find(({ id }) => id === order.id),
          utr,
        ),
      onDone(told) {
        const { title, message } = told ?? SENT;
        setUtr('');
        showAlert(title, message);
        onClose();
      },
    });
  }

  return (
    <Sheet
      visible
      title={`Pay order #${order.orderNumber}`}
      subtitle={pay.data?.payable ? money(pay.data.amount, pay.data.currency) : null}
      onClose={onClose}
      footer={
        pay.data?.available &&
        pay.data.payable &&
        !obstacle && (
          <ClaimButton
            write={write}
            title="I have paid"
            looking={NO_ANSWER}
            unread={`${NO_ANSWER} Pull down on your orders to refresh, then try again if it isn’t shown as being checked.`}
            disabled={!utr.trim() || picker.isPicking}
            onPress={claim}
          />
        )
      }
    >
      {!obstacle && <NewTotal order={current} />}
      <Loaded query={pay} failed="Could not load the payment details" Failure={LinkLoadError}>
        {(info) =>
          obstacle ? (
            <Notice tone="warning" {...obstacle} />
          ) : info.available && info.payable ? (
            <View style={styles.form}>
              <HowToPay
                pay={info}
                amount={money(info.amount, info.currency)}
                size={240}
                replacedCaption="The hotel’s QR image didn’t load, so this QR was made on your phone from the hotel’s UPI ID."
                drawnCaption="The amount is filled in when you scan this QR."
                brokenText="Check your connection and reopen this, or pay at the front desk."
                otherWay="pay at the desk"
                lastStep="Enter it below. Staff check it in the hotel’s account; until then your bill stays open."
              />
              <UtrField ref={utrField} label="UTR" value={utr} onChangeText={type} editable={!write.isBusy} />
              <ProofPicker
                proof={proof}
                picker={picker}
                disabled={write.isBusy}
                onRemove={() => setProof(null)}
              />
              <Text style={styles.note}>
                A screenshot helps staff find your payment, but only the credit in the hotel’s account counts.
              </Text>
            </View>
          ) : (
            <NoPayment isPayable={info.payable} />
          )
        }
      </Loaded>
    </Sheet>
  );
}

function reasonNotToPay(order: GuestPortalOrder): { title: string; message?: string } | null {
  if (order.status === 'cancelled') {
    return {
      title: 'This order was cancelled',
      message: 'Don’t pay for it. If you already did, tell the front desk.',
    };
  }
  const { kind } = paymentState(order);
  if (kind === 'paid') return { title: 'This bill is already paid.' };
  if (kind === 'checking') {
    return { title: 'Your payment for this bill is already with staff to check.' };
  }
  return null;
}

function NoPayment({ isPayable }: { isPayable: boolean }) {
  return isPayable ? (
    <Notice
      title="UPI payment isn’t available here"
      message="Your bill is added to your room. You can pay it at the front desk."
    />
  ) : (
    <Notice title="Nothing to pay" message="This bill doesn’t need paying." />
  );
}

const styles = StyleSheet.create({
  form: { gap: 14 },
  note: { fontSize: 13, lineHeight: 19, color: THEME.colors.textSecondary },
});

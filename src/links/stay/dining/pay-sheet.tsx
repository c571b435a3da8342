import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { money } from '@/core/format/display';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { useWhenInFront } from '@/core/navigation/use-when-in-front';
import type { PickedImage } from '@/core/photos/photo-rules';
import { Loaded } from '@/core/query/loaded';
import { Button } from '@/core/ui/button';
import { FormError } from '@/core/ui/fields/form-error';
import { LinkLoadError } from '@/core/ui/screen/load-error';
import { Notice } from '@/core/ui/cards/notice';
import { Sheet } from '@/core/ui/screen/sheet';
import { THEME } from '@/core/ui/theme';
import { useSingleTask } from '@/core/ui/use-single-task';
import { claimFailure, claimLanded, normalizeUtr, utrIssue } from '../../upi-claim-rules';
import { UtrField } from '../../upi-payment';
import { useTypedUtr } from '../../use-typed-utr';
import { useGuestQuery, useGuestStay } from '../open-stay';
import type { GuestPortalOrder } from '../stay-records';
import { guestStayService } from '../stay-service';
import { HowToPay } from './how-to-pay';
import { ProofPicker, useProof } from './proof-picker';

interface PaySheetProps {
  order: GuestPortalOrder;
  onClose: () => void;
  /** The claim has come to an end, whichever. */
  onDone: () => void;
}

/** Pays an order that has been placed. */
export function PaySheet({ order, onClose, onDone }: PaySheetProps) {
  const { call } = useGuestStay();
  // What was to pay when the sheet was last open is no answer: dishes may have been added.
  const [openedAt] = useState(() => Date.now());
  const pay = useGuestQuery(['pay', order.id, openedAt], (token) =>
    guestStayService.payInfo(token, order.id),
  );
  const [utr, setUtr] = useTypedUtr(order.id);
  const [proof, setProof] = useState<PickedImage | null>(null);
  const [error, setError] = useState<string | null>(null);
  const picker = useProof(setProof);
  const { run, isRunning } = useSingleTask();
  const whenInFront = useWhenInFront();
  useStayWhile(isRunning);

  function type(text: string) {
    setUtr(text);
    setError(null);
  }

  function finish(title: string, message: string) {
    setUtr('');
    whenInFront(() => {
      showAlert(title, message);
      onDone();
    });
  }

  const finishSent = () =>
    finish(
      'Payment details sent',
      'Staff will check the hotel’s account for your payment. Your bill shows as paid once they confirm it.',
    );

  async function explain(failure: unknown) {
    const { kind, message } = claimFailure(failure);
    if (kind === 'checking') return finish('Already with staff', message);
    if (kind === 'closed') return finish('Bill updated', message);
    if (kind === 'too_large') setProof(null);
    setError(message);
    if (kind === 'unknown_outcome') await look(message);
  }

  /** No answer came: whether the claim has arrived stands on the order. */
  async function look(message: string) {
    try {
      const orders = await call(guestStayService.orders);
      const current = orders.find(({ id }) => id === order.id);
      if (claimLanded(current, utr)) return finishSent();
      setError('Your payment details did not arrive. Check your connection and tap “I have paid” again.');
    } catch {
      setError(
        `${message} Pull down on your orders to refresh, then try again if it isn’t shown as being checked.`,
      );
    }
  }

  function claim() {
    const issue = utrIssue(utr);
    setError(issue);
    if (issue) return;
    run(async () => {
      try {
        await call((token) => guestStayService.submitPayment(token, order.id, normalizeUtr(utr), proof));
        finishSent();
      } catch (failure) {
        await explain(failure);
      }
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
        pay.data.payable && (
          <>
            <FormError>{error}</FormError>
            <Button
              title="I have paid"
              variant="accent"
              size="lg"
              loading={isRunning}
              disabled={!utr.trim() || picker.isPicking}
              onPress={claim}
            />
          </>
        )
      }
    >
      <Loaded query={pay} failed="Could not load the payment details" Failure={LinkLoadError}>
        {(info) =>
          info.available && info.payable ? (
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
              <UtrField label="UTR" value={utr} onChangeText={type} editable={!isRunning} />
              <ProofPicker
                proof={proof}
                picker={picker}
                disabled={isRunning}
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

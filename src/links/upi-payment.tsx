import { useState, type ComponentProps, type Ref } from 'react';
import { Platform, StyleSheet, type TextInput } from 'react-native';
import { openUrl } from '@/core/device/links';
import { paiseOf, type Amount } from '@/core/domain/amount';
import type { UpiPayInfo } from '@/core/domain/operations/food';
import { SubmitButton } from '@/core/form/submit-button';
import { money } from '@/core/format/display';
import { safeUpiLink } from '@/core/format/outside-links';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { TextField } from '@/core/ui/fields/text-field';
import type { RecordWrite } from '@/core/write/use-record-writes';

// What a guest needs to pay the hotel by UPI and to say so. Each place that takes a payment has words of its own.

type Payee = Pick<UpiPayInfo, 'payeeName' | 'upiId'>;

export function payeeText({ payeeName, upiId }: Payee): string {
  return [payeeName, upiId].filter(Boolean).join(' · ');
}

interface UpiAppButtonProps {
  link: string | null | undefined;
  /** Nothing on the phone takes the payment. */
  onMissing: () => void;
}

/** Hands the payment to the guest's own UPI app. Not there for a link that is none. */
export function UpiAppButton({ link, onMissing }: UpiAppButtonProps) {
  const payment = safeUpiLink(link);
  if (!payment) return null;
  const open = async () => {
    if (!(await openUrl(payment))) onMissing();
  };
  return <Button title="Open UPI app" variant="primary" onPress={() => void open()} />;
}

/** The bill can grow while the guest pays it in their UPI app. A payment of the old total isn't found under the new one. */
export function NewTotal({ order }: { order: { total: Amount; currency?: string | null } }) {
  const [asked] = useState(order.total);
  if (paiseOf(asked) === paiseOf(order.total)) return null;
  const [before, now] = [asked, order.total].map((total) => money(total, order.currency));
  return (
    <Notice
      tone="warning"
      title={`The bill is now ${now}, not ${before}`}
      message={`If you have already paid ${before}, don’t pay again: tell the staff.`}
    />
  );
}

interface UtrFieldProps {
  /** A refused reference leads back here. */
  ref: Ref<TextInput>;
  label: string;
  spokenLabel?: string;
  value: string;
  onChangeText: (text: string) => void;
  editable?: boolean;
  error?: string | null;
  hint?: string | null;
}

/** The reference that the guest copies from their UPI app. */
export function UtrField({ spokenLabel = 'UPI transaction reference', ...field }: UtrFieldProps) {
  return (
    <TextField
      {...field}
      aria-label={spokenLabel}
      placeholder="e.g. 412345678901"
      autoCapitalize="characters"
      autoCorrect={false}
      autoComplete="off"
      maxLength={40}
      style={styles.utr}
    />
  );
}

interface ClaimButtonProps extends Omit<ComponentProps<typeof SubmitButton>, 'form'> {
  write: RecordWrite<unknown>;
  /** What it says after no answer, while the order is read that tells whether the claim has arrived. */
  looking: string;
  /** The same, when it could not be read. */
  unread: string;
}

/** Tells the hotel that it has been paid. */
export function ClaimButton({ write, looking, unread, ...button }: ClaimButtonProps) {
  const unsure = write.isOutdated ? unread : looking;
  const failure = write.failure && write.isBusy ? unsure : write.failure;
  return <SubmitButton {...button} form={{ submission: { ...write, failure } }} variant="accent" size="lg" />;
}

const styles = StyleSheet.create({
  utr: {
    fontSize: 17,
    fontFamily: Platform.select({ android: 'monospace', default: 'ui-monospace, Menlo, monospace' }),
  },
});

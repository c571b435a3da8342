import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { SubmitButton } from '@/core/form/submit-button';
import { useKeyedForm } from '@/core/form/use-keyed-form';
import { label, money } from '@/core/format/display';
import { useAgreed } from '@/core/query/agreed';
import { Notice } from '@/core/ui/cards/notice';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { useLastWrite } from '@/core/write/last-writes';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { DeskPaymentMethod } from '../../core/records/folio';
import type { StayFolio } from '../../core/records/stay';
import { useRefreshProperty } from '../../core/use-refresh-property';
import { Panel, type PanelProps } from './panel';
import {
  amountDueText,
  buildPayment,
  PAYMENT_METHODS,
  showsReference,
  takenMeanwhile,
} from './payment-rules';
import { creditText, guestOwes, payableFolios } from './stay-rules';

const paymentOf = (stayId: string) => ['stay', stayId, 'payment'];

/** Whether a payment waits for its answer. It can be repeated even where the bill looks settled by now. */
export function usePaymentWaits(stayId: string): boolean {
  return !!useLastWrite(paymentOf(stayId)).memo;
}

const entriesFor = (folio: StayFolio | undefined) => ({
  folioId: folio?.id ?? '',
  amount: amountDueText(folio?.balance ?? 0),
});

export function PaymentPanel({ query, stay, onDone }: PanelProps) {
  const { propertyId } = useOpenProperty();
  const refresh = useRefreshProperty();
  const payable = payableFolios(stay);
  const [chosenId, setChosenId] = useState(payable[0]?.id);
  // Once a colleague has taken the money of the chosen bill, the next one is paid.
  const due = payable.find(({ id }) => id === chosenId) ?? payable[0];
  const agreed = useAgreed(query);
  const form = useKeyedForm(
    query,
    {
      ...entriesFor(due),
      method: 'cash' as DeskPaymentMethod,
      reference: '',
    },
    {
      target: paymentOf(stay.id),
      prefix: 'desk',
      failed: 'The payment was not recorded',
      check: () => agreed((latest, shown) => takenMeanwhile(latest, shown, due?.id)),
      refresh,
      onDone,
    },
  );
  const { entries, isLocked, edit } = form;
  // A payment that waits for its answer has chosen the bill too.
  const shownId = isLocked ? entries.folioId : due?.id;
  if (shownId && shownId !== chosenId) {
    setChosenId(shownId);
    // What was typed was for the other bill.
    if (due && !isLocked && form.edited.amount !== undefined) edit({ amount: amountDueText(due.balance) });
  }
  // A payment that waits for its answer stays in sight, also once its bill is settled.
  const folio = (isLocked ? stay.folios : payable).find(({ id }) => id === entries.folioId);
  if (!folio) {
    const state = guestOwes(stay)
      ? 'What the guest owes is on a closed folio.'
      : (creditText(stay) ?? 'The guest folios are settled.');
    return <Notice title="Nothing to collect" message={state} />;
  }

  const inCurrency = (amount: StayFolio['balance']) => money(amount, stay.booking?.currency);

  function choose(id: string) {
    setChosenId(id);
    edit({ amount: amountDueText(payable.find((one) => one.id === id)?.balance ?? 0) });
  }

  function record({ id, folioNumber, balance }: StayFolio) {
    const payment = buildPayment(entries.amount, entries.method, entries.reference, balance, '');
    if (!payment.ok) return form.refuse(payment.error, payment.field);
    const { amount } = payment.value;
    form.send(
      (idempotencyKey) => opsService.recordFolioPayment(propertyId, id, { ...payment.value, idempotencyKey }),
      {
        title: 'Record payment?',
        message: `${inCurrency(amount)} by ${label(entries.method)} on ${folioNumber}`,
        confirmLabel: 'Record',
      },
    );
  }

  return (
    <Panel title="Take payment">
      {payable.length > 1 ? (
        <RadioChips
          label="Folio"
          options={payable.map(({ id, folioNumber, balance }) => ({
            value: id,
            label: `${folioNumber} · ${inCurrency(balance)}`,
          }))}
          value={folio.id}
          disabled={isLocked}
          onChange={choose}
        />
      ) : (
        <Text style={[opsStyles.line, styles.folio]}>
          {`${folio.folioNumber} · balance ${inCurrency(folio.balance)}`}
        </Text>
      )}
      <TextField
        label="Amount"
        keyboardType="decimal-pad"
        maxLength={12}
        selectTextOnFocus
        style={styles.amount}
        {...form.text('amount')}
      />
      <RadioChips label="Method" options={PAYMENT_METHODS} {...form.choice('method')} />
      {showsReference(entries.method, entries.reference) && (
        <TextField
          label="Reference (slip, UTR or transfer id)"
          autoCapitalize="characters"
          autoCorrect={false}
          maxLength={100}
          {...form.text('reference')}
        />
      )}
      <SubmitButton form={form} title="Record payment" variant="accent" onPress={() => record(folio)} />
    </Panel>
  );
}

const styles = StyleSheet.create({
  folio: { marginTop: 0, marginBottom: 12 },
  amount: { fontSize: 22, fontWeight: '700', fontVariant: ['tabular-nums'] },
});

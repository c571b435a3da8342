import { StyleSheet, Text, View } from 'react-native';
import type { OfferedPaymentOption } from '@/core/domain/bookings/booking';
import { formatCurrency } from '@/core/format/currency';
import { Card } from '@/core/ui/cards/card';
import { ChoiceCard, RadioMark } from '@/core/ui/fields/choice-card';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { THEME } from '@/core/ui/theme';
import { utrText, type FormFields } from './client-form-rules';
import type { PaymentWay } from './payment-way-rules';

const METHODS = [
  { value: 'cashfree', label: 'UPI / Card / Netbanking' },
  { value: 'bank_transfer', label: 'Bank transfer (UTR)' },
] as const;

interface PaymentWayCardProps extends FormFields {
  ways: PaymentWay[];
  chosen: OfferedPaymentOption | '';
  onChoose: (option: OfferedPaymentOption) => void;
  currency: string | null | undefined;
}

export function PaymentWayCard({ ways, chosen, onChoose, currency, form, edit, refOf }: PaymentWayCardProps) {
  return (
    <Card title="Payment">
      <View role="radiogroup" aria-label="Payment" style={styles.ways}>
        {ways.map(({ option, label, dueNow }) => {
          const amount = dueNow == null ? '' : formatCurrency(dueNow, currency || 'INR');
          return (
            <ChoiceCard
              key={option}
              chosen={option === chosen}
              spokenLabel={[label, amount].filter(Boolean).join(', ')}
              onPress={() => onChoose(option)}
            >
              <View style={styles.way}>
                <RadioMark chosen={option === chosen} />
                <Text style={styles.label}>{label}</Text>
                <Text style={styles.amount}>{amount}</Text>
              </View>
            </ChoiceCard>
          );
        })}
      </View>
      {!!chosen && chosen !== 'pay_at_hotel' && (
        <View style={styles.fields}>
          <RadioChips
            label="Pay by"
            options={METHODS}
            value={form.payBy}
            onChange={(payBy) => edit({ payBy })}
          />
          {form.payBy === 'bank_transfer' && (
            <TextField
              ref={refOf('utr')}
              label="UTR / reference number *"
              placeholder="e.g. 4321XXXXXXXX"
              hint="Ask the hotel for its bank details. Booking stays pending until the transfer is verified."
              autoCapitalize="characters"
              autoCorrect={false}
              value={form.utr}
              onChangeText={(typed) => edit({ utr: utrText(typed) })}
            />
          )}
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  ways: { gap: 8 },
  way: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  label: { ...THEME.typography.bodyMedium, flex: 1, fontWeight: '600' },
  amount: { ...THEME.typography.bodyMedium, fontWeight: '700', fontVariant: ['tabular-nums'] },
  // Each field brings the distance to the next.
  fields: { marginBottom: -12 },
});

import { StyleSheet, Text, View } from 'react-native';
import { collectedOf, OFFLINE_PAYMENT_METHODS } from '@/core/domain/bookings/offline-booking';
import { Chip } from '@/core/ui/fields/chip';
import { FormCard } from '@/core/ui/fields/form-card';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import { THEME } from '@/core/ui/theme';
import type { OfflineFields } from './offline-fields';

interface PaymentCardProps extends OfflineFields {
  /** Null until the stay has been priced. */
  total: number | null;
}

export function PaymentCard({ form, total }: PaymentCardProps) {
  const { entries, edit, text, isLocked } = form;
  const collected = collectedOf(entries);
  const hasEmail = entries.guestEmail.trim() !== '';
  return (
    <FormCard title="Payment received">
      <Text style={styles.about}>
        Money the property already has. The rest stays as balance due at the property.
      </Text>
      <TextField
        label="Amount collected"
        placeholder="0"
        keyboardType="decimal-pad"
        {...text('amountCollected')}
      />
      {total !== null && (
        <View role="radiogroup" aria-label="Amount collected" style={styles.amounts}>
          <Chip
            radio
            label="Paid in full"
            active={collected > 0 && Math.abs(collected - total) <= 0.005}
            disabled={isLocked}
            onPress={() => edit({ amountCollected: String(total) })}
          />
          <Chip
            radio
            label="Nothing yet"
            active={collected === 0}
            disabled={isLocked}
            onPress={() => edit({ amountCollected: '' })}
          />
        </View>
      )}
      {collected > 0 && (
        <>
          <RadioChips
            label="Paid by"
            options={OFFLINE_PAYMENT_METHODS}
            value={entries.paymentMethod}
            onChange={(paymentMethod) =>
              // Cash has no reference: one typed before would go out unseen.
              edit({ paymentMethod, ...(paymentMethod === 'cash' && { paymentReference: '' }) })
            }
            disabled={isLocked}
          />
          {entries.paymentMethod !== 'cash' && (
            <TextField
              label="UTR / slip / cheque no."
              maxLength={60}
              autoCapitalize="characters"
              autoCorrect={false}
              {...text('paymentReference')}
            />
          )}
        </>
      )}
      <View style={!hasEmail && styles.pale}>
        <Toggle
          label="Email the confirmation to the guest"
          value={entries.sendGuestConfirmation && hasEmail}
          onChange={(sendGuestConfirmation) => edit({ sendGuestConfirmation })}
          disabled={isLocked || !hasEmail}
        />
      </View>
    </FormCard>
  );
}

const styles = StyleSheet.create({
  about: { ...THEME.typography.body, color: THEME.colors.textSecondary, marginBottom: 12 },
  amounts: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 8, columnGap: 6, marginBottom: 12 },
  pale: { opacity: 0.5 },
});

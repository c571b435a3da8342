import { StyleSheet, View } from 'react-native';
import { getDefaultCheckInDate } from '@/core/format/dates';
import { ChildAgesInput } from '@/core/ui/fields/child-ages-input';
import { DateField } from '@/core/ui/fields/date-field';
import { FieldRow } from '@/core/ui/fields/field-row';
import { FormCard } from '@/core/ui/fields/form-card';
import { TextField } from '@/core/ui/fields/text-field';
import { COUNTS, countsOf, type FormFields } from './client-form-rules';

export function StayCard({ form, edit }: Omit<FormFields, 'refOf'>) {
  const counts = countsOf(form);
  return (
    <FormCard title="Stay">
      <FieldRow>
        <DateField
          label="Check-in"
          required
          flex
          minimumDate={getDefaultCheckInDate()}
          value={form.checkIn}
          onChange={(checkIn) => edit({ checkIn })}
        />
        <DateField
          label="Check-out"
          required
          flex
          minimumDate={form.checkIn}
          value={form.checkOut}
          onChange={(checkOut) => edit({ checkOut })}
          error={form.checkOut <= form.checkIn ? 'Must be after check-in.' : null}
        />
      </FieldRow>
      <FieldRow>
        {COUNTS.map(({ name, label }) => (
          <TextField
            key={name}
            label={label}
            flex
            keyboardType="number-pad"
            selectTextOnFocus
            value={form[name]}
            onChangeText={(typed) => edit({ [name]: typed.replace(/\D/g, '').slice(0, 2) })}
            // What is booked must stand in the field.
            onBlur={() => edit({ [name]: String(counts[name]) })}
          />
        ))}
      </FieldRow>
      {counts.children > 0 && (
        <View style={styles.children}>
          <ChildAgesInput
            count={counts.children}
            ages={form.ages}
            beds={form.beds}
            onChange={(ages, beds) => edit({ ages, beds })}
          />
        </View>
      )}
    </FormCard>
  );
}

const styles = StyleSheet.create({ children: { marginBottom: 12 } });

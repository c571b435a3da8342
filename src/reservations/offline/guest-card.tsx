import { useRef, useState } from 'react';
import { StyleSheet, View, type TextInput } from 'react-native';
import { FieldRow } from '@/core/ui/fields/field-row';
import { FormCard } from '@/core/ui/fields/form-card';
import { INPUT, NEXT } from '@/core/ui/fields/input-kinds';
import { TextField } from '@/core/ui/fields/text-field';
import type { OfflineFields } from './offline-fields';
import { TextAction } from './text-action';

// The phone would offer the details of the staff member who holds it.
const SOMEBODY_ELSE = { autoComplete: 'off' } as const;
const WORDS = { autoCapitalize: 'words' } as const;

export function GuestCard({ form }: OfflineFields) {
  const { edit, text } = form;
  const [hasCompany, setHasCompany] = useState(false);
  const lastName = useRef<TextInput>(null);
  const phone = useRef<TextInput>(null);
  const email = useRef<TextInput>(null);

  return (
    <FormCard title="Guest">
      <FieldRow>
        <TextField
          label="First name *"
          maxLength={80}
          flex
          {...WORDS}
          {...SOMEBODY_ELSE}
          {...NEXT}
          onSubmitEditing={() => lastName.current?.focus()}
          {...text('guestFirstName')}
        />
        <TextField
          label="Last name"
          maxLength={80}
          flex
          {...WORDS}
          {...SOMEBODY_ELSE}
          {...NEXT}
          onSubmitEditing={() => phone.current?.focus()}
          {...text('guestLastName')}
          ref={lastName}
        />
      </FieldRow>
      <TextField
        label="Phone *"
        placeholder="+91 98765 43210"
        maxLength={20}
        {...INPUT.phone}
        {...SOMEBODY_ELSE}
        {...NEXT}
        onSubmitEditing={() => email.current?.focus()}
        {...text('guestPhone')}
        ref={phone}
      />
      <TextField
        label="Email"
        maxLength={254}
        {...INPUT.email}
        {...SOMEBODY_ELSE}
        {...text('guestEmail')}
        ref={email}
      />
      <TextField
        label="Guest requests (on the voucher)"
        maxLength={1000}
        multiline
        style={styles.lines}
        {...text('specialRequests')}
      />
      <TextField
        label="Internal note (staff only)"
        maxLength={1000}
        multiline
        style={styles.lines}
        {...text('internalNotes')}
      />
      <View style={styles.company}>
        <TextAction
          title={`${hasCompany ? 'Hide' : 'Add'} company / GST invoice details`}
          onPress={() => setHasCompany(!hasCompany)}
        />
      </View>
      {hasCompany && (
        <>
          <TextField label="Company name" maxLength={160} {...WORDS} {...text('companyName')} />
          <TextField
            label="GSTIN"
            maxLength={20}
            autoCapitalize="characters"
            autoCorrect={false}
            {...text('gstin')}
            onChangeText={(typed) => edit({ gstin: typed.toUpperCase() })}
          />
          <TextField label="Billing state" maxLength={80} {...WORDS} {...text('billingState')} />
        </>
      )}
    </FormCard>
  );
}

const styles = StyleSheet.create({
  lines: { minHeight: 64, textAlignVertical: 'top' },
  company: { marginBottom: 16 },
});

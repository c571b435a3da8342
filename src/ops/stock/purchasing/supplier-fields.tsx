import { StyleSheet } from 'react-native';
import { openUrl } from '@/core/device/links';
import type { Form } from '@/core/form/use-write-form';
import { phoneLink } from '@/core/format/outside-links';
import { Button } from '@/core/ui/button';
import { FieldRow } from '@/core/ui/fields/field-row';
import { INPUT } from '@/core/ui/fields/input-kinds';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import type { SupplierForm } from './supplier-rules';

interface SupplierFieldsProps {
  form: Form<SupplierForm, never>;
  isNew?: boolean;
  isReadOnly?: boolean;
}

export function SupplierFields({ form, isNew = false, isReadOnly = false }: SupplierFieldsProps) {
  const { entries, edit, choice, isLocked } = form;
  const text: typeof form.text = (name) => ({ ...form.text(name), editable: !isReadOnly && !isLocked });
  const call = isNew ? null : phoneLink(entries.phone);
  return (
    <>
      <TextField label="Name" maxLength={150} {...text('name')} />
      <FieldRow>
        <TextField label="Contact" autoCapitalize="words" maxLength={100} flex {...text('contactName')} />
        <TextField label="Phone" keyboardType="phone-pad" maxLength={30} flex {...text('phone')} />
      </FieldRow>
      {call && (
        <Button title="Call" variant="outline" onPress={() => void openUrl(call)} style={styles.call} />
      )}
      <TextField label="Email" {...INPUT.email} autoComplete="off" maxLength={150} {...text('email')} />
      <FieldRow>
        <TextField
          label="GSTIN"
          autoCapitalize="characters"
          autoCorrect={false}
          maxLength={15}
          style={styles.gstin}
          flex
          {...text('gstin')}
        />
        <TextField
          label="Credit days"
          keyboardType="number-pad"
          maxLength={3}
          selectTextOnFocus
          flex
          {...text('paymentTermsDays')}
          onChangeText={(typed) => edit({ paymentTermsDays: typed.replace(/\D/g, '') })}
        />
      </FieldRow>
      <TextField label="Address" multiline maxLength={1000} style={styles.long} {...text('address')} />
      <TextField label="Notes" multiline maxLength={1000} style={styles.long} {...text('notes')} />
      {!isNew && !isReadOnly && (
        <Toggle
          label="Active"
          hint="Inactive suppliers can't be chosen for new orders."
          {...choice('isActive')}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  // All 15 characters on a narrow phone.
  gstin: { paddingHorizontal: 8, fontSize: 14 },
  call: { alignSelf: 'flex-start', marginBottom: 12 },
  long: { minHeight: 70, textAlignVertical: 'top' },
});

import { FieldRow } from '@/core/ui/fields/field-row';
import { TextField } from '@/core/ui/fields/text-field';
import type { FormFields } from './form-fields';
import { FormSection } from './form-section';

export function LocationTab({ text }: FormFields) {
  return (
    <FormSection
      title="Physical Address & Location"
      subtitle="Accurate address required for B2B search and guest navigation"
    >
      <TextField
        label="Address Line 1 *"
        placeholder="Street address or road"
        autoCapitalize="words"
        {...text('addressLine1')}
      />
      <TextField
        label="Address Line 2 (Optional)"
        placeholder="Suite, Landmark, Building name"
        autoCapitalize="words"
        {...text('addressLine2')}
      />
      <TextField label="City *" placeholder="e.g. Mumbai" autoCapitalize="words" {...text('city')} />
      <TextField
        label="State / Province *"
        placeholder="e.g. Maharashtra"
        autoCapitalize="words"
        {...text('state')}
      />
      <FieldRow>
        <TextField
          label="Country *"
          flex
          placeholder="e.g. India"
          autoCapitalize="words"
          {...text('country')}
        />
        <TextField
          label="Postal / ZIP Code"
          flex
          placeholder="e.g. 400001"
          autoCapitalize="characters"
          {...text('postalCode')}
        />
      </FieldRow>
    </FormSection>
  );
}

import { FieldRow } from '@/core/ui/fields/field-row';
import { FormCard } from '@/core/ui/fields/form-card';
import { INPUT } from '@/core/ui/fields/input-kinds';
import { TextField } from '@/core/ui/fields/text-field';
import type { ClientField, FormFields } from './client-form-rules';

interface ClientCardProps extends FormFields {
  missing: ClientField[];
}

export function ClientCard({ form, edit, refOf, missing }: ClientCardProps) {
  // The phone offers its owner's own name and address for fields that it recognises.
  const field = (name: ClientField) => ({
    ref: refOf(name),
    value: form[name],
    onChangeText: (text: string) => edit({ [name]: text }),
    error: missing.includes(name) ? 'Required' : null,
    autoComplete: 'off' as const,
  });
  return (
    <FormCard title="Client">
      <FieldRow>
        <TextField
          label="First name *"
          flex
          placeholder="Asha"
          {...INPUT.firstName}
          {...field('firstName')}
        />
        <TextField label="Last name *" flex placeholder="Menon" {...INPUT.lastName} {...field('lastName')} />
      </FieldRow>
      <TextField label="Email *" placeholder="asha@example.com" {...INPUT.email} {...field('email')} />
      <TextField label="Mobile *" placeholder="+91 98765 43210" {...INPUT.phone} {...field('mobile')} />
      <TextField
        label="Special requests"
        placeholder="High floor, early check-in..."
        multiline
        numberOfLines={3}
        value={form.specialRequests}
        onChangeText={(specialRequests) => edit({ specialRequests })}
        style={{ minHeight: 72, textAlignVertical: 'top' }}
      />
    </FormCard>
  );
}

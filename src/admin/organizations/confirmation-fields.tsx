import type { Form } from '@/core/form/use-write-form';
import { OpsFields } from '@/core/ui/fields/field-frame';
import { TextField } from '@/core/ui/fields/text-field';

interface ConfirmationFieldsProps {
  form: Pick<Form<{ reason: string; confirmName: string }, never>, 'text'>;
  /** An example. */
  reason: string;
  /** What has to be typed; nothing yet while it isn't chosen. */
  name: string | undefined;
}

export function ConfirmationFields({ form, reason, name }: ConfirmationFieldsProps) {
  const confirmName = form.text('confirmName');
  return (
    <>
      <TextField label="Reason (audit log)" placeholder={reason} maxLength={500} {...form.text('reason')} />
      {/* Labels of operations are set in capitals, but here the letter case counts. */}
      <OpsFields value={false}>
        <TextField
          label={name === undefined ? 'Confirm' : `Type “${name}” to confirm`}
          maxLength={255}
          autoCapitalize="none"
          autoCorrect={false}
          {...confirmName}
          editable={confirmName.editable && name !== undefined}
        />
      </OpsFields>
    </>
  );
}

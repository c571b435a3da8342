import type { ComponentProps } from 'react';
import type { Question } from '@/core/device/ask';
import { useClose } from '@/core/navigation/closing';
import { Button } from '@/core/ui/button';
import { Sheet } from '@/core/ui/screen/sheet';
import { SubmitButton } from './submit-button';

interface FormSheetProps extends Omit<
  ComponentProps<typeof Sheet>,
  'visible' | 'hasCross' | 'question' | 'footer'
> {
  form: ComponentProps<typeof SubmitButton>['form'] & { question: Question | null };
  saveLabel: string;
  /** Something else is being saved. */
  isResting?: boolean;
  onClose: () => void;
  onSave: () => void;
}

/** A sheet with fields, which are saved or given up. */
export function FormSheet({ form, saveLabel, isResting, onClose, onSave, ...sheet }: FormSheetProps) {
  const { isBusy, isOutdated } = form.submission;
  return (
    <Sheet
      {...sheet}
      visible
      hasCross
      question={form.question}
      onClose={onClose}
      footer={
        <SubmitButton
          form={form}
          title={saveLabel}
          disabled={isResting}
          onPress={onSave}
          beside={<Cancel disabled={isBusy && !isOutdated} onClose={onClose} />}
        />
      }
    />
  );
}

interface CancelProps {
  disabled: boolean;
  onClose: () => void;
}

/** Inside the sheet, which asks first. */
function Cancel({ disabled, onClose }: CancelProps) {
  const close = useClose();
  return <Button title="Cancel" variant="secondary" disabled={disabled} onPress={() => close(onClose)} />;
}

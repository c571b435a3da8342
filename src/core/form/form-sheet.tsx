import type { ComponentProps } from 'react';
import { closeIfFree } from '@/core/navigation/use-stay-while';
import { Button } from '@/core/ui/button';
import { Sheet } from '@/core/ui/screen/sheet';
import { SubmitButton } from './submit-button';

interface FormSheetProps extends Omit<ComponentProps<typeof Sheet>, 'visible' | 'hasCross' | 'footer'> {
  form: ComponentProps<typeof SubmitButton>['form'];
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
      onClose={onClose}
      footer={
        <SubmitButton
          form={form}
          title={saveLabel}
          disabled={isResting}
          onPress={onSave}
          beside={
            <Button
              title="Cancel"
              variant="secondary"
              disabled={isBusy && !isOutdated}
              onPress={() => closeIfFree(onClose)}
            />
          }
        />
      }
    />
  );
}

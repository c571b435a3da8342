import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SubmitButton } from '@/core/form/submit-button';
import type { Form } from '@/core/form/use-form';
import { Button } from '@/core/ui/button';
import { OpsFields } from '@/core/ui/field-frame';
import { Sheet } from '@/core/ui/sheet';
import type { RuleForm } from './policy-rule-rules';

interface RuleSheetProps {
  title: string;
  subtitle?: string;
  saveLabel: string;
  form: Form<RuleForm, never>;
  onClose: () => void;
  onSave: () => void;
  children: ReactNode;
}

/** The frame of a date rule's form. */
export function RuleSheet({ title, subtitle, saveLabel, form, onClose, onSave, children }: RuleSheetProps) {
  return (
    <OpsFields value>
      <Sheet
        visible
        hasCross
        title={title}
        subtitle={subtitle}
        onClose={onClose}
        footer={
          <View style={styles.footer}>
            <Button
              title="Cancel"
              variant="secondary"
              disabled={form.submission.isBusy}
              onPress={onClose}
              style={styles.cancel}
            />
            <View style={styles.save}>
              <SubmitButton form={form} title={saveLabel} onPress={onSave} />
            </View>
          </View>
        }
      >
        {children}
      </Sheet>
    </OpsFields>
  );
}

const styles = StyleSheet.create({
  footer: { flexDirection: 'row', alignItems: 'flex-end', gap: 8 },
  cancel: { flex: 1 },
  save: { flex: 2 },
});

import type { ComponentProps } from 'react';
import { useController, type Control, type FieldPathByValue, type FieldValues } from 'react-hook-form';
import { StyleSheet, View } from 'react-native';
import { TextField } from '@/core/ui/text-field';
import { THEME } from '@/core/ui/theme';

interface SignInFieldProps extends ComponentProps<typeof TextField> {
  /** Marks the field that a message elsewhere on the screen is about. */
  invalid?: boolean;
}

export function SignInField({ invalid = false, style, ...field }: SignInFieldProps) {
  return (
    <View style={styles.field}>
      <TextField {...field} style={[styles.input, (invalid || !!field.error) && styles.invalid, style]} />
    </View>
  );
}

interface FormFieldProps<Values extends FieldValues> extends ComponentProps<typeof TextField> {
  control: Control<Values>;
  name: FieldPathByValue<Values, string>;
}

/** A field of a form with rules, with what is wrong with it underneath. */
export function FormField<Values extends FieldValues>({ control, name, ...field }: FormFieldProps<Values>) {
  const {
    field: { ref, value, onChange, onBlur },
    fieldState: { error },
  } = useController({ control, name });
  return (
    <SignInField
      {...field}
      ref={ref}
      value={value}
      onChangeText={onChange}
      onBlur={onBlur}
      error={error?.message}
    />
  );
}

const styles = StyleSheet.create({
  field: { marginBottom: THEME.spacing.xs },
  input: { minHeight: 50, fontSize: 16, borderColor: THEME.colors.borderDark },
  invalid: { borderColor: THEME.colors.danger },
});

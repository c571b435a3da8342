import type { ComponentProps } from 'react';
import { useController, type Control, type FieldPathByValue, type FieldValues } from 'react-hook-form';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/core/ui/button';
import { TextField } from '@/core/ui/fields/text-field';
import { THEME } from '@/core/ui/theme';

interface FormFieldProps<Values extends FieldValues> extends ComponentProps<typeof TextField> {
  control: Control<Values>;
  name: FieldPathByValue<Values, string>;
}

/** A field of a form with rules, with what is wrong with it underneath. */
export function FormField<Values extends FieldValues>({ control, name, ...props }: FormFieldProps<Values>) {
  const {
    field: { ref, value, onChange, onBlur },
    fieldState: { error },
  } = useController({ control, name });
  return (
    <View style={styles.field}>
      <TextField
        {...props}
        ref={ref}
        value={value}
        onChangeText={onChange}
        onBlur={onBlur}
        error={error?.message}
        style={[styles.input, error && styles.invalid]}
      />
    </View>
  );
}

/** Closes the form. */
export function SignInButton(props: ComponentProps<typeof Button>) {
  return <Button {...props} style={styles.button} textStyle={THEME.typography.button} />;
}

const styles = StyleSheet.create({
  field: { marginBottom: THEME.spacing.xs },
  input: { minHeight: 50, fontSize: 16, borderColor: THEME.colors.borderDark },
  invalid: { borderColor: THEME.colors.danger },
  button: { minHeight: 52, marginTop: THEME.spacing.sm },
});

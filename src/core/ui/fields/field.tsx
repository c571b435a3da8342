import { Children, cloneElement, isValidElement, useId, type ReactNode } from 'react';
import { StyleSheet, TextInput, type TextInputProps } from 'react-native';
import { opsStyles } from '../screen/ops-styles';
import { THEME } from '../theme';
import { FieldFrame } from './field-frame';
import { named } from './input-kinds';
import { NumberTextInput } from './number-text-input';

interface FieldProps {
  label: string;
  /** Shares a row of fields with its neighbours. */
  flex?: boolean;
  /** What is wrong with the value; takes the hint's place. */
  error?: string | null;
  hint?: string | null;
  children?: ReactNode;
}

/** Gives an input its label, and a plain text or number input its looks too. */
export function Field({ label, children, ...frame }: FieldProps) {
  const labelId = useId();
  return (
    <FieldFrame label={label} labelId={labelId} {...frame}>
      {Children.map(children, (child) => fitted(child, labelId, !!frame.error))}
    </FieldFrame>
  );
}

/** A plain text input is announced by the field's label and gets the placeholder colour, unless it has its own. */
function fitted(child: ReactNode, labelId: string, invalid: boolean): ReactNode {
  if (!isValidElement<TextInputProps>(child)) return child;
  if (child.type !== TextInput && child.type !== NumberTextInput) return child;
  const { accessibilityLabel, placeholderTextColor = THEME.colors.textLight } = child.props;
  const ownName = child.props['aria-label'] ?? accessibilityLabel;
  return cloneElement(child, {
    ...(ownName ? named(ownName) : { 'aria-labelledby': labelId }),
    placeholderTextColor,
    style: [
      opsStyles.input,
      child.props.editable === false && styles.readOnly,
      invalid && styles.invalid,
      child.props.style,
    ],
  });
}

const styles = StyleSheet.create({
  readOnly: { backgroundColor: THEME.colors.surfaceSubtle },
  invalid: { borderColor: THEME.colors.danger },
});

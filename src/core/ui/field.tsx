import { Children, cloneElement, isValidElement, type ReactNode } from 'react';
import { StyleSheet, Text, TextInput, View, type TextInputProps } from 'react-native';
import { NumberTextInput } from './number-text-input';
import { opsStyles } from './ops-styles';
import { THEME } from './theme';

interface FieldProps {
  label: string;
  /** Shares a row of fields with its neighbours. */
  flex?: boolean;
  children?: ReactNode;
}

export function Field({ label, flex = false, children }: FieldProps) {
  return (
    <View style={[styles.field, flex && styles.flex]}>
      <Text style={opsStyles.label}>{label}</Text>
      {Children.map(children, (child) => fitted(child, label))}
    </View>
  );
}

/** A plain text input is announced by the field's label and gets the placeholder colour, unless it has its own. */
function fitted(child: ReactNode, label: string): ReactNode {
  if (!isValidElement<TextInputProps>(child)) return child;
  if (child.type !== TextInput && child.type !== NumberTextInput) return child;
  const { accessibilityLabel, placeholderTextColor = THEME.colors.textLight } = child.props;
  const name = child.props['aria-label'] ?? accessibilityLabel ?? label;
  return cloneElement(child, { 'aria-label': name, placeholderTextColor });
}

const styles = StyleSheet.create({
  field: { marginBottom: 12 },
  flex: { flex: 1 },
});

import { StyleSheet, TextInput } from 'react-native';
import { opsStyles } from '@/core/ui/ops-styles';
import { THEME } from '@/core/ui/theme';

interface SearchFieldProps {
  label: string;
  placeholder?: string;
  value: string;
  onChange: (text: string) => void;
}

/** Filters a list while the user types. */
export function SearchField({ label, placeholder = label, value, onChange }: SearchFieldProps) {
  return (
    <TextInput
      aria-label={label}
      placeholder={placeholder}
      placeholderTextColor={THEME.colors.textLight}
      autoCapitalize="none"
      autoCorrect={false}
      returnKeyType="search"
      clearButtonMode="while-editing"
      value={value}
      onChangeText={onChange}
      style={[opsStyles.input, styles.search]}
    />
  );
}

const styles = StyleSheet.create({ search: { marginBottom: 10 } });

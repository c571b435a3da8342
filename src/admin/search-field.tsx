import { ActivityIndicator, StyleSheet, TextInput, View } from 'react-native';
import { opsStyles } from '@/core/ui/ops-styles';
import { THEME } from '@/core/ui/theme';

interface SearchFieldProps {
  label: string;
  placeholder: string;
  value: string;
  onChangeText: (text: string) => void;
  /** What is listed below still belongs to an earlier text. */
  isSearching?: boolean;
}

/** Above the administrator's lists, together with their tabs. */
export function SearchField({ label, isSearching = false, ...input }: SearchFieldProps) {
  return (
    <View style={styles.field}>
      <TextInput
        {...input}
        aria-label={label}
        placeholderTextColor={THEME.colors.textLight}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="search"
        style={opsStyles.input}
      />
      {isSearching && <ActivityIndicator accessibilityLabel="Searching" style={styles.spinner} />}
    </View>
  );
}

const styles = StyleSheet.create({
  field: { marginBottom: THEME.spacing.sm },
  spinner: { position: 'absolute', right: 12, top: 12 },
});

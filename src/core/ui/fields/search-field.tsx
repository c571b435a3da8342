import { startTransition, useOptimistic, type Ref } from 'react';
import {
  ActivityIndicator,
  Pressable,
  StyleSheet,
  Text,
  TextInput,
  View,
  type TextInputProps,
} from 'react-native';
import { opsStyles } from '../screen/ops-styles';
import { THEME } from '../theme';

interface SearchFieldProps extends Omit<TextInputProps, 'aria-label'> {
  label: string;
  value: string;
  onChangeText: (text: string) => void;
  /** What is listed below still belongs to an earlier text. */
  isSearching?: boolean;
  /** Shares a row with its neighbours. */
  flex?: boolean;
  ref?: Ref<TextInput>;
}

/**
 * Filters a list while the user types. The field shows each key at once; a long list follows when there is time, and
 * never holds up the typing.
 */
export function SearchField({
  label,
  value,
  onChangeText,
  isSearching = false,
  flex = false,
  style,
  ...input
}: SearchFieldProps) {
  const [text, showText] = useOptimistic(value);
  const change = (typed: string) =>
    startTransition(() => {
      showText(typed);
      onChangeText(typed);
    });
  return (
    <View style={flex ? styles.flex : styles.field}>
      <TextInput
        aria-label={label}
        placeholder={label}
        placeholderTextColor={THEME.colors.textLight}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="search"
        {...input}
        value={text}
        onChangeText={change}
        style={[opsStyles.input, text !== '' && styles.filled, style]}
      />
      <View pointerEvents="box-none" style={styles.end}>
        {isSearching && <ActivityIndicator accessibilityLabel="Searching" style={styles.spinner} />}
        {text !== '' && (
          <Pressable role="button" aria-label="Clear search" onPress={() => change('')} style={styles.clear}>
            <Text style={styles.cross}>✕</Text>
          </Pressable>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  field: { marginBottom: THEME.spacing.sm },
  flex: { flex: 1, minWidth: 0 },
  filled: { paddingRight: 48 },
  end: { position: 'absolute', right: 0, top: 0, bottom: 0, flexDirection: 'row', alignItems: 'center' },
  spinner: { marginRight: 12 },
  clear: { alignSelf: 'stretch', width: 48, alignItems: 'center', justifyContent: 'center' },
  cross: { fontSize: 16, color: THEME.colors.textSecondary },
});

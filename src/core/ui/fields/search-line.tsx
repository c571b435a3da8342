import { useState } from 'react';
import { Keyboard, StyleSheet, TextInput, View } from 'react-native';
import { Button } from '../button';
import { opsStyles } from '../screen/ops-styles';
import { THEME } from '../theme';

interface SearchLineProps {
  label: string;
  placeholder: string;
  maxLength?: number;
  /** Shorter texts can't be searched for. */
  minLength?: number;
  onSearch: (text: string) => void;
}

/** Searches when asked to, not while the user types. */
export function SearchLine({ label, placeholder, maxLength, minLength = 0, onSearch }: SearchLineProps) {
  const [text, setText] = useState('');
  const isTooShort = text.trim().length < minLength;
  return (
    <View style={styles.line}>
      <TextInput
        aria-label={label}
        placeholder={placeholder}
        placeholderTextColor={THEME.colors.textLight}
        maxLength={maxLength}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="search"
        value={text}
        onChangeText={setText}
        onSubmitEditing={() => !isTooShort && onSearch(text)}
        style={[opsStyles.input, styles.input]}
      />
      <Button
        title="Search"
        size="sm"
        disabled={isTooShort}
        onPress={() => {
          Keyboard.dismiss();
          onSearch(text);
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: 8, marginBottom: 12 },
  input: { flex: 1, minWidth: 0 },
});

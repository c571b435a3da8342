import { useState } from 'react';
import { Keyboard, StyleSheet, TextInput, View } from 'react-native';
import { Button } from '@/core/ui/button';
import { opsStyles } from '@/core/ui/ops-styles';
import { THEME } from '@/core/ui/theme';

interface SearchLineProps {
  label: string;
  placeholder: string;
  maxLength: number;
  onSearch: (text: string) => void;
}

/** Searches when asked to, not while the user types. */
export function SearchLine({ label, placeholder, maxLength, onSearch }: SearchLineProps) {
  const [text, setText] = useState('');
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
        onSubmitEditing={() => onSearch(text)}
        style={[opsStyles.input, styles.input]}
      />
      <Button
        title="Search"
        size="sm"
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

import { useState } from 'react';
import { Keyboard, StyleSheet, Text, TextInput, View } from 'react-native';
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
      <View style={styles.field}>
        <TextInput
          aria-label={label}
          placeholder={placeholder}
          placeholderTextColor="transparent"
          maxLength={maxLength}
          autoCapitalize="none"
          autoCorrect={false}
          returnKeyType="search"
          value={text}
          onChangeText={setText}
          onSubmitEditing={() => !isTooShort && onSearch(text)}
          style={opsStyles.input}
        />
        {/* The field's own would be cut off on a phone, where it has to fit one line. */}
        {text === '' && (
          <View aria-hidden pointerEvents="none" style={styles.placeholder}>
            <Text numberOfLines={2} maxFontSizeMultiplier={1.2} style={styles.placeholderText}>
              {placeholder}
            </Text>
          </View>
        )}
      </View>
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
  field: { flex: 1, minWidth: 0 },
  placeholder: { position: 'absolute', top: 0, bottom: 0, left: 13, right: 13, justifyContent: 'center' },
  placeholderText: { fontSize: 14, lineHeight: 18, color: THEME.colors.textLight },
});

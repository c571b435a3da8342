import { useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, TextInput } from 'react-native';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { Sheet } from '@/core/ui/screen/sheet';
import { THEME } from '@/core/ui/theme';

interface PickerSheetProps<Entry> {
  visible: boolean;
  title: string;
  searchLabel: string;
  placeholder: string;
  matching: (search: string) => Entry[];
  captionOf: (entry: Entry) => string;
  noneText: string;
  onPick: (entry: Entry) => void;
  onClose: () => void;
}

/** One of a long list, found by typing a part of its name. The caller closes it after a choice. */
export function PickerSheet<Entry extends { id: string; name: string }>({
  visible,
  title,
  searchLabel,
  placeholder,
  matching,
  captionOf,
  noneText,
  onPick,
  onClose,
}: PickerSheetProps<Entry>) {
  const input = useRef<TextInput>(null);
  const [search, setSearch] = useState('');
  const entries = visible ? matching(search) : [];

  return (
    <Sheet visible={visible} title={title} onClose={onClose} onShow={() => input.current?.focus()}>
      <TextInput
        ref={input}
        aria-label={searchLabel}
        placeholder={placeholder}
        placeholderTextColor={THEME.colors.textLight}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="search"
        value={search}
        onChangeText={setSearch}
        style={[opsStyles.input, styles.search]}
      />
      {entries.length === 0 && <Text style={[opsStyles.line, styles.none]}>{noneText}</Text>}
      {entries.map((entry) => {
        const caption = captionOf(entry);
        return (
          <Pressable
            key={entry.id}
            role="button"
            onPress={() => {
              setSearch('');
              onPick(entry);
            }}
            style={({ pressed }) => [styles.row, pressed && styles.pressed]}
          >
            <Text style={opsStyles.title}>{entry.name}</Text>
            {!!caption && <Text style={styles.caption}>{caption}</Text>}
          </Pressable>
        );
      })}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  search: { marginBottom: 4 },
  none: { marginTop: 10 },
  row: {
    minHeight: 52,
    justifyContent: 'center',
    paddingVertical: 10,
    borderBottomWidth: 1,
    borderBottomColor: THEME.colors.border,
  },
  pressed: { backgroundColor: THEME.colors.surfaceSubtle },
  caption: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary },
});

/*
 * A row with a search field and a switch for vegetarian dishes. It filters nothing and keeps no
 * state: text and switch position come from the caller, and changes go back through the callbacks.
 */
import { Pressable, StyleSheet, Switch, TextInput, View } from 'react-native';
import { opsStyles } from '@/core/ui/ops-styles';
import { THEME } from '@/core/ui/theme';
import { VegMark } from '@/core/ui/veg-mark';
import { Icon } from '../icon';

interface MenuSearchBarProps {
  /**
   * The field shows exactly this, so the caller has to store what onQuery passes or the typing is
   * lost.
   */
  query: string;
  onQuery: (text: string) => void;
  vegOnly: boolean;
  onVegOnly: (on: boolean) => void;
  /**
   * Called when the search field gains focus, before anything is typed.
   */
  onFocus: () => void;
}

/**
 * The clear button is there only while the query has text, and it empties it by passing '' to
 * onQuery. Typing stops at 60 characters.
 */
export function MenuSearchBar({ query, onQuery, vegOnly, onVegOnly, onFocus }: MenuSearchBarProps) {
  return (
    <View style={styles.bar}>
      <View style={styles.field}>
        <View pointerEvents="none" style={styles.icon}>
          <Icon name="search" size={20} color={THEME.colors.textSecondary} />
        </View>
        <TextInput
          value={query}
          onChangeText={onQuery}
          onFocus={onFocus}
          aria-label="Search dishes"
          placeholder="Search dishes"
          placeholderTextColor={THEME.colors.textSecondary}
          autoCorrect={false}
          returnKeyType="search"
          maxLength={60}
          style={[opsStyles.input, styles.input]}
        />
        {query !== '' && (
          <Pressable role="button" aria-label="Clear search" onPress={() => onQuery('')} style={styles.clear}>
            <Icon name="close" size={20} color={THEME.colors.textSecondary} />
          </Pressable>
        )}
      </View>
      <VegMark isVeg />
      <Switch
        accessibilityLabel="Veg only"
        value={vegOnly}
        onValueChange={onVegOnly}
        trackColor={{ true: '#A7F3D0', false: THEME.colors.borderDark }}
        thumbColor={vegOnly ? '#059669' : THEME.colors.surface}
      />
    </View>
  );
}

/**
 * Icon and clear button lie over the input, so its padding keeps the text away from them: the icon
 * ends at 12 + 20 = 32 and the text starts at 40, while 44 on the right matches the width of the
 * clear button.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  field: { flex: 1 },
  icon: { position: 'absolute', left: 12, top: 0, bottom: 0, justifyContent: 'center', zIndex: 1 },
  input: { minHeight: 48, paddingLeft: 40, paddingRight: 44, fontSize: 16 },
  clear: {
    position: 'absolute',
    right: 0,
    top: 0,
    bottom: 0,
    width: 44,
    alignItems: 'center',
    justifyContent: 'center',
  },
});

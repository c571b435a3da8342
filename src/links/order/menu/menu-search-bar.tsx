import { Pressable, StyleSheet, Switch, View } from 'react-native';
import { VegMark } from '@/core/ui/cards/veg-mark';
import { SearchField } from '@/core/ui/fields/search-field';
import { THEME } from '@/core/ui/theme';
import { Icon } from '../../icon';

interface MenuSearchBarProps {
  query: string;
  onQuery: (text: string) => void;
  vegOnly: boolean;
  onVegOnly: (on: boolean) => void;
  onFocus: () => void;
}

export function MenuSearchBar({ query, onQuery, vegOnly, onVegOnly, onFocus }: MenuSearchBarProps) {
  return (
    <View style={styles.bar}>
      <View style={styles.field}>
        <View pointerEvents="none" style={styles.icon}>
          <Icon name="search" size={20} color={THEME.colors.textSecondary} />
        </View>
        <SearchField
          label="Search dishes"
          value={query}
          onChangeText={onQuery}
          onFocus={onFocus}
          maxLength={60}
          flex
          style={styles.input}
        />
      </View>
      <Pressable
        role="switch"
        aria-label="Veg only"
        aria-checked={vegOnly}
        onPress={() => onVegOnly(!vegOnly)}
        style={styles.veg}
      >
        <VegMark isVeg />
        <View aria-hidden importantForAccessibility="no-hide-descendants" pointerEvents="none">
          <Switch
            value={vegOnly}
            tabIndex={-1}
            trackColor={{ true: '#A7F3D0', false: THEME.colors.borderDark }}
            thumbColor={vegOnly ? '#059669' : THEME.colors.surface}
          />
        </View>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  field: { flex: 1 },
  // The small switch alone would be hard to hit.
  veg: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 48, paddingHorizontal: 4 },
  icon: { position: 'absolute', left: 12, top: 0, bottom: 0, justifyContent: 'center', zIndex: 1 },
  input: { minHeight: 48, paddingLeft: 40, fontSize: 16 },
});

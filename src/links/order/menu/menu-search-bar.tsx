import { StyleSheet, Switch, View } from 'react-native';
import { SearchField } from '@/core/ui/fields/search-field';
import { THEME } from '@/core/ui/theme';
import { VegMark } from '@/core/ui/cards/veg-mark';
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

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  field: { flex: 1 },
  icon: { position: 'absolute', left: 12, top: 0, bottom: 0, justifyContent: 'center', zIndex: 1 },
  input: { minHeight: 48, paddingLeft: 40, fontSize: 16 },
});

import { Pressable, StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import { opsStyles } from '../screen/ops-styles';
import { THEME } from '../theme';
import { Pill } from './pill';

interface ModuleLinkProps {
  title: string;
  hint?: string;
  onPress: () => void;
  badge?: number;
  style?: StyleProp<ViewStyle>;
}

export function ModuleLink({ title, hint, onPress, badge, style }: ModuleLinkProps) {
  return (
    <Pressable
      role="button"
      aria-label={title}
      onPress={onPress}
      style={({ pressed }) => [opsStyles.card, styles.link, pressed && styles.pressed, style]}
    >
      <View style={styles.texts}>
        <Text style={opsStyles.title}>{title}</Text>
        {!!hint && <Text style={opsStyles.caption}>{hint}</Text>}
      </View>
      {!!badge && <Pill text={String(badge)} tone="accent" />}
      <Text aria-hidden style={styles.chevron}>
        ›
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  link: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  pressed: { backgroundColor: THEME.colors.surfaceSubtle },
  texts: { flex: 1 },
  chevron: { fontSize: 22, lineHeight: 26, color: THEME.colors.textLight },
});

import { useRouter, type Href } from 'expo-router';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { THEME } from '../theme';
import { CARD_LOOK } from './card';

export interface ModuleTile {
  icon: string;
  title: string;
  hint: string;
  href: Href;
  /** Stands out among its neighbours. */
  filled?: boolean;
}

/** The ways on from a home or an overview, two side by side. */
export function ModuleGrid({ tiles }: { tiles: readonly ModuleTile[] }) {
  const router = useRouter();
  return (
    <View style={styles.grid}>
      {tiles.map(({ icon, title, hint, href, filled }) => (
        <View key={title} style={styles.cell}>
          <Pressable
            role="button"
            aria-label={title}
            onPress={() => router.navigate(href)}
            style={({ pressed }) => [
              styles.tile,
              pressed && styles.pressed,
              filled && styles.filled,
              filled && pressed && styles.filledPressed,
            ]}
          >
            <Text aria-hidden style={styles.icon}>
              {icon}
            </Text>
            <Text style={[styles.title, filled && styles.onFilled]}>{title}</Text>
            <Text style={[THEME.typography.caption, filled && styles.filledHint]}>{hint}</Text>
          </Pressable>
        </View>
      ))}
    </View>
  );
}

const GAP = THEME.spacing.sm;

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', margin: -GAP / 2 },
  cell: { width: '50%', padding: GAP / 2 },
  tile: { ...CARD_LOOK, flexGrow: 1, gap: 2, padding: 12 },
  pressed: { backgroundColor: THEME.colors.surfaceSubtle },
  filled: { borderColor: THEME.colors.primary, backgroundColor: THEME.colors.primary },
  filledPressed: { opacity: 0.8 },
  onFilled: { color: THEME.colors.textInverse },
  filledHint: { color: THEME.colors.borderDark },
  icon: { fontSize: 22, lineHeight: 30 },
  title: { ...THEME.typography.bodyMedium, fontWeight: '700' },
});

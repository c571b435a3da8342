/*
 * Draws one card with the loading indicator where the picture will be and placeholder bars below
 * it. It keeps no state; the label is handed on to the indicator.
 */
import { StyleSheet, View } from 'react-native';
import { CARD_LOOK } from '@/core/ui/cards/card';
import { Loading } from '@/core/ui/screen/loading';
import { Skeleton } from '@/core/ui/screen/skeleton';
import { THEME } from '@/core/ui/theme';

/** The outline of the first card of a list that is on its way. */
export function LoadingCard({ label = '' }: { label?: string }) {
  return (
    <View style={styles.card}>
      <View style={styles.picture}>
        <Loading label={label} />
      </View>
      <View style={styles.lines}>
        <Skeleton width="70%" height={20} />
        <Skeleton width="45%" />
        <Skeleton width="90%" height={28} />
        <Skeleton width="35%" height={24} />
      </View>
    </View>
  );
}

/**
 * The shared look is spread first, so the overflow set here wins and clips the picture area to the
 * card's outline.
 */
const styles = StyleSheet.create({
  card: {
    ...CARD_LOOK,
    overflow: 'hidden',
  },
  picture: { aspectRatio: 16 / 9, justifyContent: 'center', backgroundColor: THEME.colors.surfaceSubtle },
  lines: { padding: THEME.spacing.md, gap: 12 },
});

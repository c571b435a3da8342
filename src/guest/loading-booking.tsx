/*
 * Draws two cards of placeholder bars, with the loading indicator inside the first. It keeps no
 * state and starts no request: the label goes straight to the indicator, and whoever renders it
 * decides when the real booking takes its place.
 */
import { StyleSheet, View } from 'react-native';
import { Loading } from '@/core/ui/loading';
import { Skeleton } from '@/core/ui/skeleton';
import { THEME } from '@/core/ui/theme';

/** The outline of a booking that is on its way. */
export function LoadingBooking({ label = '' }: { label?: string }) {
  return (
    <View style={styles.cards}>
      <View style={styles.card}>
        <Skeleton width="60%" height={20} />
        <Skeleton width="35%" />
        <Loading label={label} />
      </View>
      <View style={styles.card}>
        <Skeleton width="45%" height={20} />
        <Skeleton width="80%" />
        <Skeleton width="65%" />
        <Skeleton width="30%" height={22} />
      </View>
    </View>
  );
}

/**
 * Both cards share one style, so a change here alters the two alike.
 */
const styles = StyleSheet.create({
  cards: { gap: 12 },
  card: {
    gap: 12,
    padding: THEME.spacing.md,
    borderRadius: THEME.borderRadius.lg,
    borderWidth: 1,
    borderColor: THEME.colors.border,
    backgroundColor: THEME.colors.surface,
  },
});

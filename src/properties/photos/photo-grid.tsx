import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { StoredPhoto } from '@/core/photos/stored-photo';
import { THEME } from '@/core/ui/theme';

interface PhotoGridProps {
  /** Addresses as their record holds them. */
  urls: readonly string[];
  /** Shows a photo large. */
  onOpen?: (url: string) => void;
  onRemove?: (url: string, position: number) => void;
  /** Photos before this position stay. */
  removableFrom?: number;
  /** The photo that is being removed. */
  removing?: string | null;
  disabled?: boolean;
}

/** Photos two by two, each with a "✕" where it can be removed. */
export function PhotoGrid({
  urls,
  onOpen,
  onRemove,
  removableFrom = 0,
  removing = null,
  disabled = false,
}: PhotoGridProps) {
  return (
    <View style={styles.grid}>
      {urls.map((url, position) => (
        <View key={`${position} ${url}`} style={styles.tile}>
          <Pressable
            role={onOpen ? 'button' : 'img'}
            aria-label={`Photo ${position + 1}`}
            disabled={!onOpen}
            onPress={() => onOpen?.(url)}
          >
            <StoredPhoto url={url} style={styles.photo} />
          </Pressable>
          {removing === url && (
            <View style={styles.veil}>
              <ActivityIndicator color={THEME.colors.textInverse} accessibilityLabel="Deleting" />
            </View>
          )}
          {onRemove && position >= removableFrom && removing !== url && (
            <Pressable
              role="button"
              aria-label={`Remove photo ${position + 1}`}
              aria-disabled={disabled || removing !== null}
              disabled={disabled || removing !== null}
              onPress={() => onRemove(url, position)}
              style={({ pressed }) => [
                styles.remove,
                (pressed || disabled || removing !== null) && styles.dimmed,
              ]}
            >
              <View style={styles.badge}>
                <Text style={styles.cross}>✕</Text>
              </View>
            </Pressable>
          )}
        </View>
      ))}
    </View>
  );
}

const GAP = THEME.spacing.sm;

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', margin: -GAP / 2 },
  tile: { width: '50%', padding: GAP / 2 },
  photo: { aspectRatio: 4 / 3, borderRadius: THEME.borderRadius.md },
  veil: {
    position: 'absolute',
    top: GAP / 2,
    bottom: GAP / 2,
    left: GAP / 2,
    right: GAP / 2,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: THEME.borderRadius.md,
    backgroundColor: 'rgba(15, 23, 42, 0.55)',
  },
  // Larger than the badge that is seen, for a thumb.
  remove: {
    position: 'absolute',
    top: GAP / 2,
    right: GAP / 2,
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dimmed: { opacity: 0.5 },
  badge: {
    width: 28,
    height: 28,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 14,
    backgroundColor: 'rgba(15, 23, 42, 0.75)',
  },
  cross: { fontSize: 14, lineHeight: 18, fontWeight: '700', color: THEME.colors.textInverse },
});

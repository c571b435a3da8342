import { Button } from '@/core/ui/button';
import { TONE_COLORS } from '@/core/ui/tones';

/** Stands in the header of an area's home. */
export function SignOutButton({ onPress }: { onPress: () => void }) {
  return <Button title="Sign Out" variant="outline" size="sm" onPress={onPress} textStyle={styles.text} />;
}

const styles = { text: { color: TONE_COLORS.danger.text } };

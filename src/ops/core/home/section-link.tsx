import { StyleSheet } from 'react-native';
import { Button } from '@/core/ui/button';

/** Beside a section's title: opens the screen that the section sums up. */
export function SectionLink({ title, onPress }: { title: string; onPress: () => void }) {
  return <Button title={title} variant="plain" size="sm" style={styles.link} onPress={onPress} />;
}

const styles = StyleSheet.create({
  // As tall to touch as any button, without making its title's line taller.
  link: { marginVertical: -10, paddingHorizontal: 0 },
});

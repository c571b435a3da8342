import { StyleSheet } from 'react-native';
import { Button } from '@/core/ui/button';
import { THEME } from '@/core/ui/theme';

/** Beside a section's title: opens the screen that the section sums up. */
export function SectionLink({ title, onPress }: { title: string; onPress: () => void }) {
  return (
    <Button
      title={title}
      variant="secondary"
      size="sm"
      style={styles.link}
      textStyle={styles.text}
      onPress={onPress}
    />
  );
}

const styles = StyleSheet.create({
  // As tall to touch as any button, without making its title's line taller.
  link: {
    marginVertical: -10,
    paddingHorizontal: 0,
    borderColor: 'transparent',
    backgroundColor: 'transparent',
  },
  text: { color: THEME.colors.accentHover },
});

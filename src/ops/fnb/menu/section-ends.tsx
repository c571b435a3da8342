import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/core/ui/button';
import { heading } from '@/core/ui/screen/heading';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';

interface SectionHeadProps {
  title: string;
  isEmpty: boolean;
  onEdit?: () => void;
}

/** Opens a category in the list of dishes. */
export function SectionHead({ title, isEmpty, onEdit }: SectionHeadProps) {
  return (
    <>
      <View style={styles.head}>
        <Text {...heading(2)} style={styles.title}>
          {title}
        </Text>
        {onEdit && (
          <Button
            title="Edit"
            accessibilityLabel={`Edit category ${title}`}
            variant="secondary"
            size="sm"
            onPress={onEdit}
          />
        )}
      </View>
      {isEmpty && <Text style={styles.empty}>No dishes in this category.</Text>}
    </>
  );
}

export function SectionEnd({ onAdd }: { onAdd?: () => void }) {
  return (
    <View style={styles.end}>
      {onAdd && <Button title="Add dish" variant="secondary" size="sm" onPress={onAdd} />}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 44, marginBottom: 6 },
  title: { ...THEME.typography.h3, flex: 1 },
  empty: { ...opsStyles.caption, marginTop: 0 },
  end: { alignItems: 'flex-start', paddingTop: 8, marginBottom: THEME.spacing.md },
});

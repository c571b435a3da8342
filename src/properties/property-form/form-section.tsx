import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { heading } from '@/core/ui/screen/heading';
import { THEME } from '@/core/ui/theme';

interface FormSectionProps {
  title: string;
  subtitle: string;
  /** At the right end of the head. */
  right?: ReactNode;
  children: ReactNode;
}

/** What a tab of the property form shows. */
export function FormSection({ title, subtitle, right, children }: FormSectionProps) {
  return (
    <View>
      <View style={styles.head}>
        <View style={styles.titles}>
          <Text {...heading(2)} style={THEME.typography.h2}>
            {title}
          </Text>
          <Text style={styles.subtitle}>{subtitle}</Text>
        </View>
        {right}
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 12, marginBottom: THEME.spacing.md },
  titles: { flex: 1, gap: 2 },
  subtitle: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary },
});

import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { THEME } from '@/core/ui/theme';

interface CheckoutCardProps {
  title: string;
  /** At the right end of the title's line. */
  right?: ReactNode;
  children: ReactNode;
}

/** One block of the checkout. The page leaves the space between them. */
export function CheckoutCard({ title, right, children }: CheckoutCardProps) {
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Text role="heading" style={[THEME.typography.h3, styles.title]}>
          {title}
        </Text>
        {right}
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: THEME.spacing.sm },
  title: { flex: 1 },
  card: {
    gap: 12,
    padding: THEME.spacing.md,
    borderRadius: THEME.borderRadius.lg,
    borderWidth: 1,
    borderColor: THEME.colors.border,
    backgroundColor: THEME.colors.surface,
  },
});

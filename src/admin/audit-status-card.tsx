import { StyleSheet, Text, View } from 'react-native';
import { Badge } from '@/core/ui/cards/badge';
import { Card } from '@/core/ui/cards/card';
import { pageStyles } from '@/core/ui/screen/page-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS, type Tone } from '@/core/ui/tones';

interface AuditStatusCardProps {
  label: string;
  reference: string;
  status: string;
  tone: Tone;
  /** What is still owed, for whoever has the guest on the telephone. */
  due?: string | null;
}

export function AuditStatusCard({ label, reference, status, tone, due }: AuditStatusCardProps) {
  return (
    <Card>
      <View style={styles.row}>
        <View style={styles.fill}>
          <Text style={pageStyles.factLabel}>{label}</Text>
          <Text selectable numberOfLines={1} adjustsFontSizeToFit style={THEME.typography.h2}>
            #{reference}
          </Text>
        </View>
        <Badge label={status.toUpperCase()} variant={tone} size="medium" />
      </View>
      {!!due && <Text style={styles.due}>{due}</Text>}
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  fill: { flex: 1, gap: 2 },
  due: { fontSize: 18, lineHeight: 24, fontWeight: '700', color: TONE_COLORS.danger.text },
});

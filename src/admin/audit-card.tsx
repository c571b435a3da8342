import { StyleSheet, Text, View } from 'react-native';
import { Badge } from '@/core/ui/cards/badge';
import { FactRow } from '@/core/ui/cards/fact-row';
import { RecordCard } from '@/core/ui/cards/record-card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import type { Tone } from '@/core/ui/tones';

interface AuditCardProps {
  reference: string;
  hotel: string;
  status: string;
  tone: Tone;
  facts: [label: string, value: string][];
  total: [label: string, value: string];
  /** What pressing the card leads to. */
  action: string;
  onPress: () => void;
}

/** A booking or quotation among those of the whole platform, which are looked up by their reference. */
export function AuditCard({
  reference,
  hotel,
  status,
  tone,
  facts,
  total: [label, amount],
  action,
  onPress,
}: AuditCardProps) {
  return (
    <RecordCard
      title={`#${reference.toUpperCase()}`}
      right={<Badge label={status.toUpperCase()} variant={tone} />}
      onPress={onPress}
    >
      <Text numberOfLines={1} style={styles.hotel}>
        {hotel}
      </Text>
      <View style={styles.facts}>
        {facts.map(([name, value]) => (
          <FactRow key={name} label={name} value={value} whole />
        ))}
        <FactRow label={label} value={amount} strong />
      </View>
      <Text style={styles.action}>{action}</Text>
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  hotel: opsStyles.line,
  facts: { gap: 4, marginTop: 8 },
  action: { marginTop: 8, fontSize: 13, fontWeight: '600', color: THEME.colors.accentHover },
});

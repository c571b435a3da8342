import { StyleSheet, Text, View } from 'react-native';
import { money, timeOrDay } from '@/core/format/display';
import { factLine } from '@/core/format/words';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import type { CashierShift } from '../../core/records/till';

interface TillBarProps {
  /** The open till, or null. */
  till: CashierShift | null;
  /** Opens the drawer, or counts and closes it. */
  onCount: () => void;
}

/** How the outlet's cash drawer stands. */
export function TillBar({ till, onCount }: TillBarProps) {
  return (
    <Card tone={till ? 'success' : 'warning'} style={styles.bar}>
      <View style={styles.texts}>
        <Text style={opsStyles.title}>
          {till ? `Till open since ${timeOrDay(till.openedAt)}` : 'No till open'}
        </Text>
        <Text style={styles.line}>
          {till
            ? factLine(`Float ${money(till.openingFloat)}`, `cash taken ${money(till.cashTaken)}`)
            : 'Cash taken now isn’t counted into any shift.'}
        </Text>
        {till && <Text style={styles.line}>{`Expected in till ${money(till.expectedCash)}`}</Text>}
      </View>
      <Button title={till ? 'Close & count' : 'Open till'} variant="outline" size="sm" onPress={onCount} />
    </Card>
  );
}

const styles = StyleSheet.create({
  bar: { flexGrow: 1, flexDirection: 'row', alignItems: 'center', gap: 10, padding: 12 },
  texts: { flex: 1, minWidth: 0 },
  line: { fontSize: 13, lineHeight: 19, color: THEME.colors.text, fontVariant: ['tabular-nums'] },
});

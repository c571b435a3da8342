import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { money, timeOfDay } from '@/core/format/display';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import type { CashierShift } from '../../core/records/till';
import { CloseTillSheet, OpenTillSheet, type TillDraft } from './till-sheets';

interface TillBarProps {
  outletId: string;
  /** The open till, or null. */
  till: CashierShift | null;
}

const NOTHING_TYPED: TillDraft = { amount: '', notes: '' };

/** The outlet's cash drawer: opened with a counted float, closed by counting it again. */
export function TillBar({ outletId, till }: TillBarProps) {
  // The sheet stays with the till that it was opened for, whatever becomes of that meanwhile.
  const [sheet, setSheet] = useState<{ outletId: string; till: CashierShift | null } | null>(null);
  const [drafts, setDrafts] = useState<Partial<Record<string, TillDraft>>>({});

  const draftId = sheet?.till?.id ?? sheet?.outletId ?? '';
  const shared = {
    draft: drafts[draftId] ?? NOTHING_TYPED,
    onDraft: (change: Partial<TillDraft>) =>
      setDrafts((all) => ({ ...all, [draftId]: { ...(all[draftId] ?? NOTHING_TYPED), ...change } })),
    onClose: () => setSheet(null),
  };

  return (
    <>
      <Card tone={till ? 'success' : 'warning'} style={styles.bar}>
        <View style={styles.texts}>
          <Text style={opsStyles.title}>
            {till ? `Till open since ${timeOfDay(till.openedAt)}` : 'No till open'}
          </Text>
          <Text style={styles.line}>
            {till
              ? `Float ${money(till.openingFloat)} · cash taken ${money(till.cashTaken)}`
              : 'Cash taken now isn’t counted into any shift.'}
          </Text>
          {till && <Text style={styles.line}>{`Expected in till ${money(till.expectedCash)}`}</Text>}
        </View>
        <Button
          title={till ? 'Close & count' : 'Open till'}
          variant="outline"
          size="sm"
          onPress={() => setSheet({ outletId, till })}
        />
      </Card>
      {sheet &&
        (sheet.till ? (
          <CloseTillSheet till={sheet.till} {...shared} />
        ) : (
          <OpenTillSheet outletId={sheet.outletId} {...shared} />
        ))}
    </>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 10,
    paddingVertical: 12,
    marginBottom: THEME.spacing.sm,
  },
  texts: { flexGrow: 1, flexShrink: 1, flexBasis: 190 },
  line: { fontSize: 13, lineHeight: 19, color: THEME.colors.text, fontVariant: ['tabular-nums'] },
});

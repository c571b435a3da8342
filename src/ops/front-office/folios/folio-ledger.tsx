import { StyleSheet, Text } from 'react-native';
import { label, money } from '@/core/format/display';
import { Card } from '@/core/ui/cards/card';
import { FactRow } from '@/core/ui/cards/fact-row';
import { Section } from '@/core/ui/cards/section';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import type { FolioDetail } from '../../core/records/folio';
import { BillLine } from './bill-line';
import { chargesByCategory, isFullyReversed, lineCaption, signedAmount } from './folio-rules';

interface BillProps {
  bill: FolioDetail;
}

export function ChargesByType({ bill: { folio, lines } }: BillProps) {
  const charges = chargesByCategory(lines);
  if (charges.length === 0) return null;
  return (
    <Section title="Charges by type">
      <Card>
        {charges.map(({ category, total }) => (
          <FactRow key={category} label={label(category)} value={money(total, folio.currency)} />
        ))}
      </Card>
    </Section>
  );
}

/** Every charge and payment of the bill. */
export function Ledger({ bill: { folio, lines } }: BillProps) {
  return (
    <Section title={`Ledger (${lines.length})`}>
      <Card style={styles.lines}>
        {lines.length === 0 && (
          <Text style={opsStyles.caption}>
            No lines yet. The night audit adds the room, unless somebody else pays for it.
          </Text>
        )}
        {lines.map((line, index) => {
          const amount = signedAmount(line);
          return (
            <BillLine
              key={line.id}
              title={line.description}
              caption={lineCaption(line)}
              amount={money(amount, folio.currency)}
              isCredit={amount < 0}
              isStruck={isFullyReversed(line)}
              isFirst={index === 0}
            />
          );
        })}
      </Card>
    </Section>
  );
}

// Each line keeps its own distance.
const styles = StyleSheet.create({ lines: { gap: 0, paddingVertical: 6 } });

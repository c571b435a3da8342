import { useRouter } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import { canOpen } from '@/core/domain/operations/ops-screens';
import { label, money, shortDate } from '@/core/format/display';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Section } from '@/core/ui/cards/section';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { useOpenProperty } from '../../core/ops-provider';
import type { FolioDetail } from '../../core/records/folio';
import { isOwed } from '../balance';
import { documentName, invoiceTone, issuedInvoice } from './folio-rules';

interface BillProps {
  bill: FolioDetail;
}

/** What is still owed, and where the bill leads to. */
export function FolioSummary({ bill: { folio, invoices } }: BillProps) {
  const router = useRouter();
  const { scope } = useOpenProperty();
  const { currency, balance, creditsTotal, stayId } = folio;
  const invoice = issuedInvoice(invoices);
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <View>
          <Text style={opsStyles.caption}>Balance</Text>
          <Text style={[styles.balance, isOwed(balance) && styles.owed]}>
            {money(amountOf(balance), currency)}
          </Text>
        </View>
        <View style={styles.totals}>
          <Text style={styles.total}>{`Charges ${money(amountOf(folio.chargesTotal), currency)}`}</Text>
          {creditsTotal !== undefined && (
            <Text style={styles.total}>{`Paid/credited ${money(amountOf(creditsTotal), currency)}`}</Text>
          )}
        </View>
      </View>
      <View style={styles.pills}>
        <Pill text={label(folio.status)} tone={folio.status === 'open' ? 'success' : 'neutral'} />
        <Pill text={label(folio.type)} />
        {folio.type === 'company' && <Pill text="Not shown to guest" tone="accent" />}
      </View>
      <View style={styles.buttons}>
        {!!stayId && canOpen(scope, 'stay') && (
          <Button
            title="Open stay"
            variant="secondary"
            size="sm"
            onPress={() => router.navigate({ pathname: '/(ops)/front-desk/[stayId]', params: { stayId } })}
          />
        )}
        {invoice && (
          <Button
            title={`Invoice ${invoice.invoiceNumber}`}
            size="sm"
            onPress={() => router.navigate({ pathname: '/(ops)/invoice', params: { invoiceId: invoice.id } })}
          />
        )}
      </View>
      {!invoice && (
        <Text style={opsStyles.caption}>No invoice yet. Issue one on the website (Operations → Folios).</Text>
      )}
    </Card>
  );
}

/** The stay's other bills, such as the one of the company that pays for the room. */
export function OtherWindows({ bill: { folio, windows } }: BillProps) {
  const router = useRouter();
  if (windows.length < 2) return null;
  return (
    <Section title="Other windows for this stay">
      {windows
        .filter(({ id }) => id !== folio.id)
        .map(({ id, type, folioNumber, balance }) => {
          const payer = type === 'company' ? 'Company (room)' : 'Guest';
          return (
            <RecordCard
              key={id}
              title={`${payer} · ${folioNumber} · ${money(amountOf(balance), folio.currency)}`}
              right={<Text style={styles.chevron}>›</Text>}
              onPress={() => router.replace({ pathname: '/(ops)/folio', params: { folioId: id } })}
            />
          );
        })}
    </Section>
  );
}

export function FolioInvoices({ bill: { folio, invoices } }: BillProps) {
  const router = useRouter();
  if (invoices.length === 0) return null;
  return (
    <Section title="Invoices & credit notes">
      {invoices.map((invoice) => (
        <RecordCard
          key={invoice.id}
          title={invoice.invoiceNumber}
          caption={`${documentName(invoice)} · ${shortDate(invoice.issueDate)}`}
          right={money(amountOf(invoice.grossTotal), folio.currency)}
          onPress={() => router.navigate({ pathname: '/(ops)/invoice', params: { invoiceId: invoice.id } })}
        >
          <View style={opsStyles.wrap}>
            <Pill text={label(invoice.status)} tone={invoiceTone(invoice.status)} />
          </View>
        </RecordCard>
      ))}
    </Section>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: THEME.spacing.lg },
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    alignItems: 'flex-end',
    gap: 8,
  },
  balance: {
    fontSize: 30,
    lineHeight: 38,
    fontWeight: '800',
    color: THEME.colors.text,
    fontVariant: ['tabular-nums'],
  },
  owed: { color: TONE_COLORS.danger.text },
  totals: { flexGrow: 1, paddingBottom: 4 },
  total: { ...THEME.typography.body, textAlign: 'right', fontVariant: ['tabular-nums'] },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chevron: { fontSize: 22, lineHeight: 22, color: THEME.colors.textLight },
});

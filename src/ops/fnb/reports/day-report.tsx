import { useRouter } from 'expo-router';
import { useState, type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { paiseOf } from '@/core/domain/amount';
import { canOpen, SCREEN_RULES, type ScreenKey } from '@/core/domain/operations/ops-screens';
import { label, money } from '@/core/format/display';
import { counted, factLine } from '@/core/format/words';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { FactRow } from '@/core/ui/cards/fact-row';
import { Kpi, KpiRow } from '@/core/ui/cards/kpi';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { Section } from '@/core/ui/cards/section';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { useOpenProperty } from '../../core/ops-provider';
import type { FnbDayOutlet, FnbDayReport } from '../../core/records/till';
import { busyOutlets, dayChecks, tenderRows, type DayCheck } from '../money/takings-rules';
import { ShiftCard } from './shift-card';

/** Where what a check has found can be put right. */
const REPAIRS: Partial<Record<DayCheck['key'], { title: string; screen: ScreenKey }>> = {
  upi: { title: 'Check UPI payments', screen: 'upi-payments' },
  unsettled: { title: 'Open the POS', screen: 'pos' },
};

const FEW = 4;

export function DayReport({ report }: { report: FnbDayReport }) {
  const { totals, outlets, shifts } = report;
  const { unpaid, voidedItems, cancelled } = totals;
  const busy = busyOutlets(report);
  const tenders = tenderRows(totals);
  return (
    <>
      <KpiRow>
        <Kpi
          label="Sales"
          value={money(totals.total)}
          hint={`${money(totals.subtotal)} before tax & service`}
        />
        <Kpi label="Orders" value={totals.orders ?? 0} hint={counted(totals.covers, 'cover')} />
        <Kpi
          label="Unpaid"
          value={money(unpaid.total)}
          hint={`${unpaid.count ?? 0} order(s)`}
          tone={unpaid.count ? 'warning' : 'success'}
        />
        <Kpi
          label="Voids & cancels"
          value={money((paiseOf(voidedItems.net) + paiseOf(cancelled.total)) / 100)}
          hint={`${voidedItems.count ?? 0} voided · ${cancelled.count ?? 0} cancelled`}
        />
      </KpiRow>

      <Reconciliation report={report} />

      <Section title="Takings by tender">
        <Card style={styles.rows}>
          {tenders.length === 0 && <Text style={styles.none}>Nothing settled on this date.</Text>}
          {tenders.map(({ tender, label: name, amount }) => (
            <FactRow key={tender} label={name} value={money(amount)} />
          ))}
        </Card>
      </Section>

      <Section title="By outlet">
        {busy.length === 0 && <Notice title="No orders on this date." />}
        {busy.map((outlet) => (
          <OutletFigures key={outlet.outletId} outlet={outlet} />
        ))}
      </Section>

      <Section title="Till shifts" right={<OpenScreen screen="shifts" title="History" />}>
        {shifts.length === 0 && <Notice title="No till was opened on this date." />}
        {shifts.map((shift) => (
          <ShiftCard key={shift.id} shift={shift} outlets={outlets} />
        ))}
      </Section>
    </>
  );
}

/** A button to another screen, for those who may open it. */
function OpenScreen({ screen, title }: { screen: ScreenKey; title: string }) {
  const { scope } = useOpenProperty();
  const router = useRouter();
  if (!canOpen(scope, screen)) return null;
  return (
    <Button
      title={title}
      variant="secondary"
      size="sm"
      onPress={() => router.navigate(SCREEN_RULES[screen].route)}
    />
  );
}

function Reconciliation({ report }: { report: FnbDayReport }) {
  const { ok } = report.checks;
  const checks = dayChecks(report, money);
  if (ok == null && checks.length === 0) return null;
  if (ok) {
    return (
      <Section title="Reconciliation: all clear">
        <Notice
          tone="success"
          title="All clear"
          message="Every order matches its folio postings, all cash was taken inside a till shift, every guest UPI payment is checked, and nothing is left open."
        />
      </Section>
    );
  }
  return (
    <Section title="Reconciliation: needs attention">
      {checks.map(({ key, tone, title, lines }) => {
        const repair = REPAIRS[key];
        return (
          <Card
            key={key}
            edge={tone}
            title={title}
            right={<Pill text={tone === 'danger' ? 'Fix' : 'Check'} tone={tone} />}
            style={styles.card}
          >
            <CheckLines lines={lines}>{repair && <OpenScreen {...repair} />}</CheckLines>
          </Card>
        );
      })}
    </Section>
  );
}

/** A bad day would push everything else off the screen: the first few, and the rest on request. */
function CheckLines({ lines, children }: { lines: string[]; children?: ReactNode }) {
  const [isOpen, setIsOpen] = useState(false);
  const isCut = !isOpen && lines.length > FEW + 1;
  return (
    <>
      <View style={styles.lines}>
        {(isCut ? lines.slice(0, FEW) : lines).map((line, position) => (
          <Text key={position} style={styles.line}>
            {line}
          </Text>
        ))}
      </View>
      <View style={styles.repair}>
        {children}
        {isCut && (
          <Button
            title={`Show all ${lines.length}`}
            variant="secondary"
            size="sm"
            onPress={() => setIsOpen(true)}
          />
        )}
      </View>
    </>
  );
}

function OutletFigures({ outlet }: { outlet: FnbDayOutlet }) {
  const { name, orders, covers, unpaid, cancelled, voidedItems } = outlet;
  const channels = Object.entries(outlet.byChannel);
  return (
    <Card title={name} right={<Text style={styles.total}>{money(outlet.total)}</Text>} style={styles.card}>
      <View>
        <Text style={styles.facts}>
          {factLine(
            `${orders ?? 0} order(s)`,
            counted(covers, 'cover'),
            `net ${money(outlet.subtotal)}`,
            `service ${money(outlet.serviceCharge)}`,
            `GST ${money(outlet.taxAmount)}`,
          )}
        </Text>
        {channels.length > 0 && (
          <Text style={styles.facts}>
            {factLine(...channels.map(([channel, amount]) => `${label(channel)} ${money(amount)}`))}
          </Text>
        )}
      </View>
      <View style={styles.rows}>
        {tenderRows(outlet).map((row) => (
          <FactRow key={row.tender} label={row.label} value={money(row.amount)} />
        ))}
      </View>
      {!!unpaid.count && (
        <Text
          style={[styles.line, styles.unpaid]}
        >{`Unpaid: ${unpaid.count} order(s), ${money(unpaid.total)}`}</Text>
      )}
      {!!cancelled.count && (
        <Text style={styles.line}>{`Cancelled: ${cancelled.count} order(s), ${money(cancelled.total)}`}</Text>
      )}
      {!!voidedItems.count && (
        <Text style={styles.line}>{`Voided: ${voidedItems.count} item(s), ${money(voidedItems.net)}`}</Text>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: 8, marginBottom: THEME.spacing.sm },
  rows: { gap: 4 },
  none: opsStyles.caption,
  lines: { gap: 6 },
  line: { fontSize: 14, lineHeight: 20, color: THEME.colors.text, fontVariant: ['tabular-nums'] },
  unpaid: { color: TONE_COLORS.warning.text, fontWeight: '600' },
  repair: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  total: { ...THEME.typography.h3, fontVariant: ['tabular-nums'] },
  facts: { fontSize: 13, lineHeight: 19, color: THEME.colors.textSecondary },
});

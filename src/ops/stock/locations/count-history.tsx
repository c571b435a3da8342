import { useRouter } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import { money, shortDate } from '@/core/format/display';
import { LoadedList } from '@/core/query/loaded-list';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { RecordCard } from '@/core/ui/cards/record-card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useOpenProperty } from '../../core/ops-provider';
import type { StockCount } from '../../core/records/stock';
import { qty, STOCK_EPSILON } from '../quantity-rules';
import { SignedMoney } from '../signed-text';
import { stockAccess } from '../stock-access-rules';
import type { StockFrame } from '../stock-frame';
import { useStockCounts, useStockLocations } from '../stock-queries';

/** Differences shown of each stock take. */
const SHOWN = 8;

export function CountHistory({ frame }: { frame: StockFrame }) {
  const { scope } = useOpenProperty();
  const router = useRouter();
  const access = stockAccess(scope);
  const counts = useStockCounts({ enabled: access.counts });
  const locations = useStockLocations();
  return (
    <LoadedList
      query={counts}
      failed="Could not load stock takes"
      {...frame}
      items={counts.data}
      keyOf={({ id }) => id}
      head={
        access.manage && (
          <Button
            title="New stock take"
            variant="accent"
            onPress={() => router.navigate('/(ops)/stock/count')}
            style={styles.add}
          />
        )
      }
      empty={
        <Notice
          title="No stock takes yet"
          message={access.manage ? 'Count what is on the shelf with “Stock take” on the stock screen.' : null}
        />
      }
      renderItem={(count) => (
        <CountCard
          count={count}
          location={locations.data?.find(({ id }) => id === count.locationId)?.name ?? 'Location'}
        />
      )}
    />
  );
}

function CountCard({ count, location }: { count: StockCount; location: string }) {
  const { countNumber, businessDate, varianceValue, lines, notes } = count;
  const different = lines.filter(({ variance }) => Math.abs(amountOf(variance)) > STOCK_EPSILON);
  return (
    <RecordCard
      title={countNumber}
      right={<SignedMoney value={varianceValue} />}
      caption={`${shortDate(businessDate)} · ${location} · ${lines.length} item(s) counted · ${different.length} different`}
    >
      {different.slice(0, SHOWN).map((line) => (
        <View key={line.stockItemId} style={styles.line}>
          <Text style={styles.name}>{line.name}</Text>
          <Text style={styles.figures}>
            {qty(line.systemQuantity)} → {qty(line.countedQuantity, line.unit)} ({money(line.varianceValue)})
          </Text>
        </View>
      ))}
      {different.length > SHOWN && <Text style={opsStyles.caption}>and {different.length - SHOWN} more</Text>}
      {!!notes && <Text style={opsStyles.line}>{notes}</Text>}
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  add: { alignSelf: 'flex-start', marginBottom: THEME.spacing.md },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: 12, marginTop: 6 },
  name: { flexShrink: 1, fontSize: 14, lineHeight: 20, color: THEME.colors.text },
  figures: {
    flexShrink: 0,
    maxWidth: '65%',
    fontSize: 14,
    lineHeight: 20,
    textAlign: 'right',
    color: THEME.colors.textSecondary,
    fontVariant: ['tabular-nums'],
  },
});

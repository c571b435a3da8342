import { useState, type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import { money, shortDate, timeOfDay } from '@/core/format/display';
import { LoadedList } from '@/core/query/loaded-list';
import { Button } from '@/core/ui/button';
import { Kpi, KpiRow } from '@/core/ui/cards/kpi';
import { Notice } from '@/core/ui/cards/notice';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Segmented } from '@/core/ui/fields/segmented';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { MOVEMENT_PAGE_SIZES, MOVEMENT_TYPES, type MovementType } from '../../core/movement-params';
import { useOpenProperty } from '../../core/ops-provider';
import type { StockMovement } from '../../core/records/stock';
import { ItemPickerSheet } from '../item-picker-sheet';
import { PickField } from '../pick-field';
import { costPerUnit, qty } from '../quantity-rules';
import { SignedQty } from '../signed-text';
import type { StockFrame } from '../stock-frame';
import { useStockItemsList, useStockLocations, useStockMovements } from '../stock-queries';
import { sortLocations } from './location-rules';
import {
  moreRows,
  movementLabel,
  movementSource,
  movementTotals,
  nextPageSize,
  periodRange,
  PERIODS,
  previousPageSize,
  type Period,
} from './movement-rules';

const ALL = 'all';

export interface LedgerFilter {
  period: Period;
  type: MovementType | null;
  locationId: string | null;
  stockItemId: string | null;
}

interface LedgerProps {
  frame: StockFrame;
  filter: LedgerFilter;
  onFilter: (part: Partial<LedgerFilter>) => void;
}

export function Ledger({ frame, filter, onFilter }: LedgerProps) {
  const { businessDate } = useOpenProperty().context;
  const locations = useStockLocations();
  const { period, ...others } = filter;
  const range = periodRange(period, businessDate);

  // A longer list belongs to the filters that it was asked for with.
  const signature = [period, others.type, others.locationId, others.stockItemId].join('|');
  const [longer, setLonger] = useState<{ signature: string; size: number } | null>(null);
  const size = longer?.signature === signature ? longer.size : MOVEMENT_PAGE_SIZES[0];
  const movements = useStockMovements({ ...range, ...others, limit: size });
  // What is there already stays while more of it is on its way, and when that fails.
  const shorter = useStockMovements(
    { ...range, ...others, limit: previousPageSize(size) },
    { enabled: false },
  );
  const rows = movements.data ?? shorter.data;
  const isGrowing = !movements.data && !!rows;
  const more = rows && !isGrowing ? moreRows(rows.length, size) : 'none';
  const next = isGrowing ? size : more === 'more' && nextPageSize(size);

  return (
    <LoadedList
      query={{ ...movements, data: rows }}
      failed="Could not load movements"
      {...frame}
      items={rows}
      keyOf={({ id }) => id}
      listKey={signature}
      head={
        <>
          <LedgerFilters filter={filter} onFilter={onFilter} />
          {rows && <Totals rows={rows} isPartial={isGrowing || more !== 'none'} />}
        </>
      }
      empty={<Notice title="No movements" message="Nothing matches these filters. Try a longer period." />}
      renderItem={(movement) => (
        <MovementCard
          movement={movement}
          location={locations.data?.find(({ id }) => id === movement.locationId)?.name ?? 'Location'}
        />
      )}
      foot={
        <>
          {next && (
            <Button
              title={`Show up to ${next}`}
              variant="outline"
              loading={movements.isFetching}
              onPress={() => (isGrowing ? movements.refetch() : setLonger({ signature, size: next }))}
            />
          )}
          {more === 'narrow' && (
            <Notice
              tone="info"
              title={`Showing the latest ${size}`}
              message="Older movements exist. Choose a shorter period, a type, a location or an item to see them."
            />
          )}
        </>
      }
    />
  );
}

function LedgerFilters({ filter, onFilter }: Pick<LedgerProps, 'filter' | 'onFilter'>) {
  const { businessDate } = useOpenProperty().context;
  const { data: locations = [] } = useStockLocations();
  const { data: items = [] } = useStockItemsList();
  const [isPicking, setIsPicking] = useState(false);
  const { period, type, locationId, stockItemId } = filter;
  const { from, to } = periodRange(period, businessDate);
  const item = items.find(({ id }) => id === stockItemId);

  return (
    <>
      <Segmented options={PERIODS} value={period} onChange={(value) => onFilter({ period: value })} />
      {from && (
        <Text style={styles.dates}>
          {from === to ? shortDate(from) : `${shortDate(from)} – ${shortDate(to)}`} (business dates)
        </Text>
      )}
      <Choice label="Type">
        <Segmented
          options={[
            { value: ALL, label: 'All' },
            ...MOVEMENT_TYPES.map((value) => ({ value, label: movementLabel(value) })),
          ]}
          value={type ?? ALL}
          onChange={(value) => onFilter({ type: value === ALL || value === type ? null : value })}
        />
      </Choice>
      <Choice label="Location">
        <Segmented
          options={[
            { value: ALL, label: 'All' },
            ...sortLocations(locations).map(({ id, name, isActive }) => ({
              value: id,
              label: isActive ? name : `${name} (off)`,
            })),
          ]}
          value={locationId ?? ALL}
          onChange={(value) => onFilter({ locationId: value === ALL || value === locationId ? null : value })}
        />
      </Choice>
      <View style={styles.item}>
        <Text style={[styles.label, styles.beforeItem]}>Item</Text>
        <View style={styles.pick}>
          <PickField
            label="Item"
            value={stockItemId && (item?.name ?? 'Selected item')}
            placeholder="All items"
            onPress={() => setIsPicking(true)}
          />
        </View>
        {!!stockItemId && (
          <Button
            title="Clear"
            variant="secondary"
            size="sm"
            onPress={() => onFilter({ stockItemId: null })}
          />
        )}
      </View>
      <ItemPickerSheet
        visible={isPicking}
        items={items}
        onPick={({ id }) => {
          onFilter({ stockItemId: id });
          setIsPicking(false);
        }}
        onClose={() => setIsPicking(false)}
      />
    </>
  );
}

/** A filter whose name stands before its chips, as three of them above each other leave little of the ledger in sight. */
function Choice({ label, children }: { label: string; children: ReactNode }) {
  return (
    <View style={styles.choice}>
      <Text style={[styles.label, styles.beside]}>{label}</Text>
      <View style={styles.chips}>{children}</View>
    </View>
  );
}

/** Says when the period holds more than what was added up. */
function Totals({ rows, isPartial }: { rows: StockMovement[]; isPartial: boolean }) {
  const totals = movementTotals(rows);
  const partial = isPartial && `latest ${rows.length} only`;
  return (
    <KpiRow>
      <Kpi label="In" value={money(totals.in)} hint={partial || 'value, before GST'} tone="success" />
      <Kpi
        label="Out"
        value={money(totals.out)}
        hint={partial || `${rows.length} movement(s)`}
        tone={totals.out === 0 ? 'neutral' : 'warning'}
      />
    </KpiRow>
  );
}

function MovementCard({ movement, location }: { movement: StockMovement; location: string }) {
  const { type, itemName, unit, quantity, value, unitCost, balanceAfter, businessDate, createdAt } = movement;
  const cause = [movementSource(movement), movement.reason].filter(Boolean).join(' · ');
  return (
    <RecordCard
      title={itemName || 'Item'}
      right={<SignedQty value={quantity} unit={unit} />}
      caption={`${movementLabel(type)} · ${location} · ${shortDate(businessDate)} ${timeOfDay(createdAt)}`}
    >
      <Text style={styles.detail}>
        {money(Math.abs(amountOf(value)))} at {costPerUnit(unitCost, unit)} · balance here{' '}
        {qty(balanceAfter, unit)}
      </Text>
      {!!cause && (
        <Text numberOfLines={2} style={styles.detail}>
          {cause}
        </Text>
      )}
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  choice: { flexDirection: 'row', alignItems: 'center' },
  label: { ...opsStyles.label, minWidth: 76, marginBottom: 0 },
  // The chips have room below them.
  beside: { marginBottom: 8 },
  beforeItem: { minWidth: 84 },
  // They scroll as far as the edge of the screen, but not below their name.
  chips: {
    flex: 1,
    marginTop: -4,
    marginRight: -THEME.spacing.md,
    paddingTop: 4,
    paddingHorizontal: THEME.spacing.md,
    overflow: 'hidden',
  },
  dates: { fontSize: 13, color: THEME.colors.textSecondary, marginBottom: 10 },
  item: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: THEME.spacing.md },
  pick: { flex: 1 },
  detail: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary },
});

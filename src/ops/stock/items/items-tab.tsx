import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { canOpen } from '@/core/domain/operations/ops-screens';
import { money } from '@/core/format/display';
import { LoadedList } from '@/core/query/loaded-list';
import { useDebounced } from '@/core/query/use-debounced';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Chip } from '@/core/ui/fields/chip';
import { SearchField } from '@/core/ui/fields/search-field';
import { Loading } from '@/core/ui/screen/loading';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { SidewaysRow } from '@/core/ui/screen/sideways-row';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { useOpenProperty } from '../../core/ops-provider';
import type { StockItem } from '../../core/records/stock';
import { stockFlag } from '../picker-rules';
import { qty } from '../quantity-rules';
import { stockAccess } from '../stock-access-rules';
import { StockFlags } from '../stock-flags';
import type { StockFrame } from '../stock-frame';
import { useStockItemsList, useStockLocations } from '../stock-queries';
import { itemCaption, totalValue } from './item-text-rules';

export function ItemsTab({ frame }: { frame: StockFrame }) {
  const { scope } = useOpenProperty();
  const router = useRouter();
  const { manage, itemDetail } = stockAccess(scope);
  const [search, setSearch] = useState('');
  const [low, setLow] = useState(false);
  const items = useStockItemsList({ search: useDebounced(search, 300), low });
  const locations = useStockLocations();
  const nameOf = (locationId: string) =>
    locations.data?.find(({ id }) => id === locationId)?.name ?? 'Location';

  return (
    <LoadedList
      query={items}
      failed="Could not load stock"
      {...frame}
      top={
        <>
          {frame.top}
          <SearchField
            label="Search stock"
            placeholder="Search name or SKU"
            value={search}
            onChangeText={setSearch}
          />
        </>
      }
      items={items.data}
      keyOf={({ id }) => id}
      listKey={String(low)}
      head={
        <>
          <StockActions />
          <View style={styles.filters}>
            <Chip label="All items" active={!low} onPress={() => setLow(false)} />
            <Chip label="To reorder" active={low} onPress={() => setLow(true)} />
            {items.data && !items.isPlaceholderData && (
              <Text style={styles.total}>Value {money(totalValue(items.data))}</Text>
            )}
          </View>
        </>
      }
      empty={
        items.isPlaceholderData ? (
          <Loading />
        ) : low ? (
          <Notice title={`${search.trim() ? 'No matching item' : 'Nothing'} to reorder`} />
        ) : (
          <Notice
            title="No stock items"
            message={
              manage && !search.trim() ? 'Add the ingredients and consumables you buy with “New item”.' : null
            }
          />
        )
      }
      renderItem={(item) => (
        <ItemCard
          item={item}
          nameOf={nameOf}
          onPress={
            itemDetail
              ? () => router.navigate({ pathname: '/(ops)/stock/item', params: { itemId: item.id } })
              : undefined
          }
        />
      )}
    />
  );
}

function StockActions() {
  const { scope } = useOpenProperty();
  const router = useRouter();
  const { manage, movements } = stockAccess(scope);
  const move = (kind: 'transfer' | 'wastage') =>
    router.navigate({ pathname: '/(ops)/stock/move', params: { kind } });
  return (
    <>
      {manage && (
        <View style={styles.actions}>
          <Button
            title="Stock take"
            variant="accent"
            onPress={() => router.navigate('/(ops)/stock/count')}
            style={styles.action}
          />
          <Button title="Transfer" onPress={() => move('transfer')} style={styles.action} />
          <Button title="Wastage" onPress={() => move('wastage')} style={styles.action} />
        </View>
      )}
      <View style={styles.links}>
        <SidewaysRow>
          {manage && (
            <Button {...LINK} title="New item" onPress={() => router.navigate('/(ops)/stock/item-edit')} />
          )}
          {movements && (
            <Button {...LINK} title="Movements" onPress={() => router.navigate('/(ops)/stock/movements')} />
          )}
          <Button {...LINK} title="Locations" onPress={() => router.navigate('/(ops)/stock/locations')} />
          {canOpen(scope, 'recipes') && (
            <Button
              {...LINK}
              title="Recipes & food cost"
              onPress={() => router.navigate('/(ops)/stock/recipes')}
            />
          )}
        </SidewaysRow>
      </View>
    </>
  );
}

interface ItemCardProps {
  item: StockItem;
  nameOf: (locationId: string) => string;
  onPress?: () => void;
}

function ItemCard({ item, nameOf, onPress }: ItemCardProps) {
  const onHand = qty(item.onHand, item.unit);
  const balances = item.balances.map(({ locationId, quantity }) => `${nameOf(locationId)} ${qty(quantity)}`);
  return (
    <RecordCard
      title={item.name}
      right={<StockFlags item={item} />}
      spokenLabel={`${item.name}, ${onHand}`}
      edge={stockFlag(item)?.tone}
      onPress={onPress}
    >
      <Text style={[styles.onHand, item.negative && styles.negative]}>{onHand}</Text>
      <Text style={styles.balances}>{balances.join(' · ') || 'No stock anywhere'}</Text>
      <Text style={opsStyles.caption}>{itemCaption(item)}</Text>
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  actions: { flexDirection: 'row', gap: 8, marginBottom: 8 },
  action: { flex: 1, paddingHorizontal: 4 },
  links: { marginBottom: THEME.spacing.md },
  // Three of them fit a phone's width.
  link: { paddingHorizontal: 9 },
  filters: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    rowGap: 8,
    columnGap: 6,
    marginBottom: 12,
  },
  total: {
    flexGrow: 1,
    textAlign: 'right',
    fontSize: 13,
    fontWeight: '600',
    color: THEME.colors.textSecondary,
    fontVariant: ['tabular-nums'],
  },
  onHand: {
    fontSize: 18,
    lineHeight: 24,
    fontWeight: '700',
    color: THEME.colors.text,
    fontVariant: ['tabular-nums'],
  },
  negative: { color: TONE_COLORS.danger.text },
  balances: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary },
});

const LINK = { variant: 'outline', size: 'sm', style: styles.link } as const;

import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import { isUuid } from '@/core/domain/uuid';
import { dayAndTime, money } from '@/core/format/display';
import { unbroken } from '@/core/format/words';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { FactRow } from '@/core/ui/cards/fact-row';
import { Kpi, KpiRow } from '@/core/ui/cards/kpi';
import { Notice } from '@/core/ui/cards/notice';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Section } from '@/core/ui/cards/section';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import type { StockItemDetail, StockMovement } from '@/ops/core/records/stock';
import { AdjustSheet } from '@/ops/stock/items/adjust-sheet';
import { itemFacts } from '@/ops/stock/items/item-text-rules';
import { movementLabel } from '@/ops/stock/locations/movement-rules';
import { costPerUnit, purchaseHint, qty } from '@/ops/stock/quantity-rules';
import { SignedQty } from '@/ops/stock/signed-text';
import { stockAccess } from '@/ops/stock/stock-access-rules';
import { StockFlags } from '@/ops/stock/stock-flags';
import { useStockItem, useStockLocations } from '@/ops/stock/stock-queries';

const TITLE = 'Stock item';
const FAILED = 'Could not load the item';

export default function StockItemScreen() {
  return (
    <OpsGate screen="stock">
      <ItemOfRoute />
    </OpsGate>
  );
}

function ItemOfRoute() {
  const { scope } = useOpenProperty();
  const { itemId } = useRouteTexts();
  if (!isUuid(itemId)) {
    return (
      <OpsScreen title={TITLE}>
        <Notice tone="danger" title="This link is not valid" />
      </OpsScreen>
    );
  }
  if (!stockAccess(scope).itemDetail) {
    return (
      <OpsScreen title={TITLE}>
        <Notice tone="warning" title="No access" message="Item details need the stock view permission." />
      </OpsScreen>
    );
  }
  return <Item key={itemId} itemId={itemId} />;
}

function Item({ itemId }: { itemId: string }) {
  const { scope } = useOpenProperty();
  const router = useRouter();
  const query = useStockItem(itemId);
  const locations = useStockLocations();
  const [isAdjusting, setIsAdjusting] = useState(false);
  const access = stockAccess(scope);
  const known = query.data?.item;
  const nameOf = (locationId: string) =>
    locations.data?.find(({ id }) => id === locationId)?.name ?? 'Location';

  return (
    <OpsScreen
      title={known?.name ?? TITLE}
      subtitle={known && purchaseHint(known)}
      notice={refreshFailure(query, FAILED)}
      {...usePull(query.refetch, locations.refetch)}
    >
      <Loaded query={query} failed={FAILED} quiet>
        {(detail) => (
          <>
            <Standing detail={detail} />
            {access.manage && (
              <View style={styles.actions}>
                <Button title="Adjust" variant="accent" onPress={() => setIsAdjusting(true)} />
                <Button
                  title="Edit item"
                  variant="secondary"
                  onPress={() => router.navigate({ pathname: '/(ops)/stock/item-edit', params: { itemId } })}
                />
              </View>
            )}
            <Section title="By location">
              {detail.item.balances.length > 0 ? (
                <Card>
                  {detail.item.balances.map(({ locationId, quantity }) => (
                    <FactRow
                      key={locationId}
                      label={nameOf(locationId)}
                      value={qty(quantity, detail.item.unit)}
                      tone={amountOf(quantity) < 0 ? 'danger' : undefined}
                    />
                  ))}
                </Card>
              ) : (
                <Text style={opsStyles.line}>No stock at any location.</Text>
              )}
            </Section>
            <Section
              title="Recent movements"
              right={
                access.movements && (
                  <Button
                    title="Full history"
                    variant="outline"
                    size="sm"
                    onPress={() =>
                      router.navigate({ pathname: '/(ops)/stock/movements', params: { itemId } })
                    }
                  />
                )
              }
            >
              {detail.movements.map((movement) => (
                <MovementCard
                  key={movement.id}
                  movement={movement}
                  unit={detail.item.unit}
                  location={nameOf(movement.locationId)}
                />
              ))}
              {detail.movements.length === 0 && <Text style={opsStyles.line}>No movements yet.</Text>}
            </Section>
          </>
        )}
      </Loaded>
      {isAdjusting && known && (
        <AdjustSheet
          query={query}
          locations={locations}
          name={known.name}
          onClose={() => setIsAdjusting(false)}
        />
      )}
    </OpsScreen>
  );
}

function Standing({ detail }: { detail: StockItemDetail }) {
  const { item } = detail;
  const tone = item.negative ? 'danger' : item.low ? 'warning' : 'neutral';
  return (
    <>
      <View style={styles.marks}>
        <StockFlags item={item} />
        <Text style={styles.mark}>
          {[item.sku && `SKU ${item.sku}`, item.category].filter(Boolean).join(' · ')}
        </Text>
      </View>
      {item.negative && (
        <Notice
          tone="danger"
          title="Stock is below zero"
          message="Sales used more than the system holds; usually a delivery not keyed yet. Receive the goods or do a stock take."
        />
      )}
      <KpiRow>
        <Kpi label="On hand" value={qty(item.onHand, item.unit)} tone={tone} />
        <Kpi
          label="Value"
          value={money(item.stockValue)}
          hint={`avg ${costPerUnit(item.avgCost, item.unit)}`}
        />
      </KpiRow>
      <Text style={styles.facts}>{itemFacts(detail)}</Text>
    </>
  );
}

interface MovementCardProps {
  movement: StockMovement;
  unit: string;
  location: string;
}

function MovementCard({ movement, unit, location }: MovementCardProps) {
  const { type, quantity, value, createdAt, balanceAfter, reason } = movement;
  return (
    <RecordCard
      title={movementLabel(type)}
      right={<SignedQty value={quantity} unit={unit} />}
      caption={[
        location,
        dayAndTime(createdAt),
        money(Math.abs(amountOf(value))),
        unbroken(`balance ${qty(balanceAfter)}`),
      ].join(' · ')}
    >
      {!!reason && <Text style={opsStyles.line}>{reason}</Text>}
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  marks: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 8,
    marginBottom: THEME.spacing.sm,
  },
  mark: { fontSize: 13, color: THEME.colors.textSecondary },
  facts: {
    fontSize: 13,
    lineHeight: 19,
    color: THEME.colors.textSecondary,
    marginBottom: THEME.spacing.md,
  },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginBottom: THEME.spacing.lg },
});

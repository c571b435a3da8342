import { useRouter } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import { isUuid } from '@/core/domain/uuid';
import { money, shortDate } from '@/core/format/display';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { usePull } from '@/core/query/use-pull';
import { Notice } from '@/core/ui/cards/notice';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Section } from '@/core/ui/cards/section';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { OpsGate } from '@/ops/core/ops-gate';
import type { GoodsReceiptSummary, PurchaseOrder, PurchaseOrderLine } from '@/ops/core/records/purchasing';
import { OrderActions } from '@/ops/stock/purchasing/order-actions';
import { OrderStatus } from '@/ops/stock/purchasing/order-status';
import { PurchaseLine, PurchaseTotals } from '@/ops/stock/purchasing/purchase-lines';
import { qty } from '@/ops/stock/quantity-rules';
import { usePurchaseOrder, useStockLocations } from '@/ops/stock/stock-queries';

const TITLE = 'Purchase order';
const FAILED = 'Could not load the order';

export default function PurchaseOrderScreen() {
  return (
    <OpsGate screen="stock">
      <OrderOfRoute />
    </OpsGate>
  );
}

function OrderOfRoute() {
  const { orderId } = useRouteTexts();
  if (isUuid(orderId)) return <Order key={orderId} orderId={orderId} />;
  return (
    <OpsScreen title={TITLE}>
      <Notice tone="danger" title="This link is not valid" />
    </OpsScreen>
  );
}

function Order({ orderId }: { orderId: string }) {
  const query = usePurchaseOrder(orderId);
  const locations = useStockLocations();
  const nameOf = (locationId: string | null) =>
    locations.data?.find(({ id }) => id === locationId)?.name ?? 'store';

  return (
    <OpsScreen
      title={query.data?.order.poNumber ?? TITLE}
      subtitle={query.data?.supplier?.name}
      notice={refreshFailure(query, FAILED)}
      {...usePull(query.refetch, locations.refetch)}
    >
      <Loaded query={query} failed={FAILED} quiet>
        {(data) => (
          <>
            <Standing order={data.order} deliverTo={nameOf(data.order.locationId)} />
            <OrderActions query={query} order={data} />
            <Section title="Lines">
              {data.lines.map((line) => (
                <PurchaseLine key={line.id} line={line}>
                  {data.order.status !== 'draft' && <Received line={line} />}
                </PurchaseLine>
              ))}
              <PurchaseTotals totals={data.order} currency={data.order.currency} />
            </Section>
            {!!data.order.notes && (
              <Section title="Notes">
                <Text style={opsStyles.line}>{data.order.notes}</Text>
              </Section>
            )}
            {data.receipts.length > 0 && <Receipts receipts={data.receipts} />}
          </>
        )}
      </Loaded>
    </OpsScreen>
  );
}

function Standing({ order, deliverTo }: { order: PurchaseOrder['order']; deliverTo: string }) {
  const { status, orderDate, expectedDate, closeReason } = order;
  return (
    <>
      <View style={styles.standing}>
        <OrderStatus status={status} />
        <Text style={styles.dates}>
          {[
            `${status === 'draft' || status === 'cancelled' ? 'Created' : 'Ordered'} ${shortDate(orderDate)}`,
            expectedDate && `due ${shortDate(expectedDate)}`,
            `deliver to ${deliverTo}`,
          ]
            .filter(Boolean)
            .join(' · ')}
        </Text>
      </View>
      {!!closeReason && (
        <Notice title={status === 'cancelled' ? 'Cancelled' : 'Closed'} message={closeReason} />
      )}
    </>
  );
}

function Received({ line }: { line: PurchaseOrderLine }) {
  const { receivedQuantity, outstanding, unit } = line;
  const isOutstanding = amountOf(outstanding) > 0;
  return (
    <Text style={[styles.received, isOutstanding && amountOf(receivedQuantity) > 0 && styles.partly]}>
      {`Received ${qty(receivedQuantity, unit)}`}
      {isOutstanding && ` · ${qty(outstanding, unit)} outstanding`}
    </Text>
  );
}

function Receipts({ receipts }: { receipts: GoodsReceiptSummary[] }) {
  const router = useRouter();
  return (
    <Section title="Goods received">
      {receipts.map(({ id, grnNumber, total, businessDate, supplierInvoiceNumber }) => (
        <RecordCard
          key={id}
          title={grnNumber}
          right={money(total)}
          caption={[shortDate(businessDate), supplierInvoiceNumber && `invoice ${supplierInvoiceNumber}`]
            .filter(Boolean)
            .join(' · ')}
          onPress={() => router.navigate({ pathname: '/(ops)/stock/receipt', params: { receiptId: id } })}
        />
      ))}
    </Section>
  );
}

const { colors, spacing } = THEME;

const styles = StyleSheet.create({
  standing: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: 8,
    marginBottom: spacing.md,
  },
  dates: { flex: 1, marginTop: 2, fontSize: 13, lineHeight: 18, color: colors.textSecondary },
  received: { marginTop: 4, fontSize: 13, lineHeight: 18, color: colors.textSecondary },
  partly: { fontWeight: '700', color: TONE_COLORS.warning.text },
});

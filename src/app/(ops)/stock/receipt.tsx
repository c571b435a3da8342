import { useRouter } from 'expo-router';
import { StyleSheet, Text } from 'react-native';
import { isUuid } from '@/core/domain/uuid';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Section } from '@/core/ui/cards/section';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { OpsGate } from '@/ops/core/ops-gate';
import { PurchaseLine, PurchaseTotals } from '@/ops/stock/purchasing/purchase-lines';
import { batchText, receiptFacts } from '@/ops/stock/purchasing/receipt-rules';
import { useGoodsReceipt, useStockLocations } from '@/ops/stock/stock-queries';

const TITLE = 'Goods received';
const FAILED = 'Could not load the receipt';

export default function GoodsReceiptScreen() {
  return (
    <OpsGate screen="stock">
      <ReceiptOfRoute />
    </OpsGate>
  );
}

function ReceiptOfRoute() {
  const { receiptId } = useRouteTexts();
  if (isUuid(receiptId)) return <Receipt key={receiptId} receiptId={receiptId} />;
  return (
    <OpsScreen title={TITLE}>
      <Notice tone="danger" title="This link is not valid" />
    </OpsScreen>
  );
}

function Receipt({ receiptId }: { receiptId: string }) {
  const router = useRouter();
  const query = useGoodsReceipt(receiptId);
  const locations = useStockLocations();
  const nameOf = (locationId: string) => locations.data?.find(({ id }) => id === locationId)?.name ?? 'store';

  return (
    <OpsScreen
      title={query.data?.receipt.grnNumber ?? TITLE}
      subtitle={query.data?.supplier?.name}
      notice={refreshFailure(query, FAILED)}
      {...usePull(query.refetch, locations.refetch)}
    >
      <Loaded query={query} failed={FAILED} quiet>
        {({ receipt, purchaseOrder, lines }) => (
          <>
            <Text style={styles.facts}>{receiptFacts(receipt, nameOf(receipt.locationId))}</Text>
            {purchaseOrder ? (
              <Button
                title={`Order ${purchaseOrder.poNumber}`}
                variant="secondary"
                onPress={() =>
                  router.navigate({ pathname: '/(ops)/stock/order', params: { orderId: purchaseOrder.id } })
                }
                style={styles.order}
              />
            ) : (
              <Text style={[opsStyles.line, styles.order]}>Direct purchase (no order).</Text>
            )}
            <Section title="Lines">
              {lines.map((line) => (
                <PurchaseLine key={line.id} line={line}>
                  {(!!line.batchNumber || !!line.expiryDate) && (
                    <Text style={opsStyles.line}>{batchText(line, receipt.businessDate)}</Text>
                  )}
                </PurchaseLine>
              ))}
              <PurchaseTotals totals={receipt} />
            </Section>
            {!!receipt.notes && (
              <Section title="Notes">
                <Text style={opsStyles.line}>{receipt.notes}</Text>
              </Section>
            )}
          </>
        )}
      </Loaded>
    </OpsScreen>
  );
}

const styles = StyleSheet.create({
  facts: { ...opsStyles.line, marginTop: 0, marginBottom: 12 },
  order: { alignSelf: 'flex-start', marginTop: 0, marginBottom: 20 },
});

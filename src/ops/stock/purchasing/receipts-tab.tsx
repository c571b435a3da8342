import { useRouter } from 'expo-router';
import { StyleSheet } from 'react-native';
import { money, shortDate } from '@/core/format/display';
import { LoadedList } from '@/core/query/loaded-list';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { RecordCard } from '@/core/ui/cards/record-card';
import { useOpenProperty } from '../../core/ops-provider';
import type { GoodsReceiptSummary } from '../../core/records/purchasing';
import { stockAccess } from '../stock-access-rules';
import type { StockFrame } from '../stock-frame';
import { useGoodsReceipts } from '../stock-queries';

export function ReceiptsTab({ frame }: { frame: StockFrame }) {
  const { scope } = useOpenProperty();
  const router = useRouter();
  const receipts = useGoodsReceipts();

  return (
    <LoadedList
      query={receipts}
      failed="Could not load goods received"
      {...frame}
      items={receipts.data}
      keyOf={({ id }) => id}
      head={
        stockAccess(scope).receive && (
          <Button
            title="Receive without a PO"
            variant="accent"
            onPress={() => router.navigate('/(ops)/stock/receive')}
            style={styles.direct}
          />
        )
      }
      empty={
        <Notice
          title="Nothing received yet"
          message="Receive goods from an approved purchase order, or directly for market purchases."
        />
      }
      renderItem={(receipt) => (
        <ReceiptCard
          receipt={receipt}
          onPress={() =>
            router.navigate({ pathname: '/(ops)/stock/receipt', params: { receiptId: receipt.id } })
          }
        />
      )}
    />
  );
}

function ReceiptCard({ receipt, onPress }: { receipt: GoodsReceiptSummary; onPress: () => void }) {
  const { grnNumber, total, businessDate, supplierInvoiceNumber, purchaseOrderId } = receipt;
  const supplier = receipt.supplierName || 'Supplier';
  return (
    <RecordCard
      title={grnNumber}
      right={money(total)}
      caption={[
        supplier,
        shortDate(businessDate),
        supplierInvoiceNumber && `invoice ${supplierInvoiceNumber}`,
        !purchaseOrderId && 'direct',
      ]
        .filter(Boolean)
        .join(' · ')}
      spokenLabel={`${grnNumber}, ${supplier}`}
      onPress={onPress}
    />
  );
}

const styles = StyleSheet.create({ direct: { alignSelf: 'flex-start', marginBottom: 14 } });

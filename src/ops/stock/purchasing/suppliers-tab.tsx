import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { LoadedList } from '@/core/query/loaded-list';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Chip } from '@/core/ui/fields/chip';
import { useOpenProperty } from '../../core/ops-provider';
import { stockAccess } from '../stock-access-rules';
import type { StockFrame } from '../stock-frame';
import { useSuppliers } from '../stock-queries';
import { supplierCaption } from './supplier-rules';

export function SuppliersTab({ frame }: { frame: StockFrame }) {
  const { scope } = useOpenProperty();
  const router = useRouter();
  const [showsInactive, setShowsInactive] = useState(false);
  const suppliers = useSuppliers(showsInactive);

  return (
    <LoadedList
      query={suppliers}
      failed="Could not load suppliers"
      {...frame}
      items={suppliers.data}
      keyOf={({ id }) => id}
      head={
        <View style={styles.head}>
          {stockAccess(scope).purchase && (
            <Button
              title="New supplier"
              variant="accent"
              onPress={() => router.navigate('/(ops)/stock/supplier')}
            />
          )}
          <Chip
            label="Show inactive"
            active={showsInactive}
            onPress={() => setShowsInactive(!showsInactive)}
          />
        </View>
      }
      empty={<Notice title="No suppliers yet" />}
      renderItem={(supplier) => (
        <RecordCard
          title={supplier.name}
          caption={supplierCaption(supplier)}
          right={!supplier.isActive && <Pill text="Inactive" />}
          spokenLabel={supplier.name}
          onPress={() =>
            router.navigate({ pathname: '/(ops)/stock/supplier', params: { supplierId: supplier.id } })
          }
        />
      )}
    />
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8, marginBottom: 12 },
});

import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useJustChanged } from '@/core/write/use-just-changed';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { outletsQuery } from '@/ops/core/ops-queries';
import { opsService } from '@/ops/core/ops-service';
import type { StockLocation } from '@/ops/core/records/stock';
import {
  deactivateBlock,
  locationAccess,
  locationTypeLabel,
  sortLocations,
  stockAtLocation,
} from '@/ops/stock/locations/location-rules';
import { LocationSheet } from '@/ops/stock/locations/location-sheet';
import { stockAccess } from '@/ops/stock/stock-access-rules';
import { useStockItemsList, useStockKeys, useStockLocations } from '@/ops/stock/stock-queries';

const FAILED = 'Could not load locations';

export default function StockLocationsScreen() {
  return (
    <OpsGate screen="stock">
      <Locations />
    </OpsGate>
  );
}

function Locations() {
  const open = useOpenProperty();
  const { propertyId, property, scope } = open;
  const { manage, linkOutlets } = locationAccess(scope);
  const locations = useStockLocations();
  const outlets = useCurrentQuery({ ...outletsQuery(open), enabled: linkOutlets });
  const items = useStockItemsList({ enabled: manage && stockAccess(scope).itemDetail });
  const writeTo = useRecordWrites(locations, useStockKeys().refreshAll);
  /** The location in the sheet, or a new one. */
  const [edited, setEdited] = useState<StockLocation | 'new' | null>(null);
  const sorted = sortLocations(locations.data ?? []);
  const isResting = useJustChanged(sorted.map(({ id, isActive }) => [id, isActive]));

  function change({ id, name, isActive, outletId }: StockLocation) {
    const block = isActive && deactivateBlock({ isDefault: false, id }, items.data);
    if (block) return showAlert('Can’t switch off', block);
    writeTo(id).run(() => opsService.updateStockLocation(propertyId, id, { isActive: !isActive }), {
      question: isActive
        ? {
            title: `Switch off ${name}?`,
            message: outletId
              ? 'Its outlet then draws stock from the main store.'
              : 'It no longer appears in transfers, wastage or stock takes.',
            confirmLabel: 'Switch off',
            destructive: true,
          }
        : null,
      isDone: (latest) => latest.some((one) => one.id === id && one.isActive !== isActive),
      onDone: (changed) =>
        showAlert((changed?.isActive ?? !isActive) ? 'Location switched on' : 'Location switched off'),
      onFailed: (failure) => showAlert('Not changed', failure),
    });
  }

  function captionOf({ id, code, type, outletId }: StockLocation): string {
    const outlet = outlets.data?.find((one) => one.id === outletId)?.name ?? 'an outlet';
    return [
      code,
      locationTypeLabel(type),
      outletId && `sales of ${outlet} draw from here`,
      items.data && `${stockAtLocation(items.data, id)} item(s) in stock`,
    ]
      .filter(Boolean)
      .join(' · ');
  }

  return (
    <OpsScreen
      title="Stock locations"
      subtitle={property.name}
      notice={refreshFailure(locations, FAILED)}
      {...usePull(locations.refetch)}
    >
      {manage ? (
        <Button title="New location" onPress={() => setEdited('new')} style={styles.add} />
      ) : (
        <Notice
          tone="info"
          title="View only"
          message="Adding and changing locations needs the stock management permission."
        />
      )}
      <Loaded query={locations} failed={FAILED} quiet>
        {() => (
          <>
            {sorted.map((location) => {
              const write = writeTo(location.id);
              return (
                <View key={location.id} style={!location.isActive && styles.off}>
                  <RecordCard
                    title={location.name}
                    caption={captionOf(location)}
                    right={
                      location.isDefault ? (
                        <Pill text="Main store" tone="info" />
                      ) : (
                        !location.isActive && <Pill text="Off" />
                      )
                    }
                    actions={
                      manage && (
                        <>
                          <Button
                            title="Edit"
                            variant="secondary"
                            size="sm"
                            accessibilityLabel={`Edit ${location.name}`}
                            disabled={write.isBusy}
                            onPress={() => setEdited(location)}
                          />
                          {!location.isDefault && (
                            <Button
                              title={location.isActive ? 'Switch off' : 'Switch on'}
                              variant="outline"
                              size="sm"
                              accessibilityLabel={`Switch ${location.isActive ? 'off' : 'on'} ${location.name}`}
                              loading={write.isRunning()}
                              disabled={isResting || write.isOutdated}
                              onPress={() => change(location)}
                            />
                          )}
                        </>
                      )
                    }
                  >
                    <WriteNotice write={{ ...write, failure: null }} />
                  </RecordCard>
                </View>
              );
            })}
            <Text style={opsStyles.caption}>
              An outlet without a linked location draws from the main store. Codes can’t change once created.
            </Text>
          </>
        )}
      </Loaded>
      {edited && (
        <LocationSheet
          location={edited === 'new' ? null : edited}
          locations={locations}
          outlets={linkOutlets ? outlets : null}
          onClose={() => setEdited(null)}
        />
      )}
    </OpsScreen>
  );
}

const styles = StyleSheet.create({
  add: { alignSelf: 'flex-start', marginBottom: THEME.spacing.md },
  off: { opacity: 0.75 },
});

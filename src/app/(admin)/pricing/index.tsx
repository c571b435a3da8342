import { useMemo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { refreshPlatformPricing } from '@/admin/admin-queries';
import { HotelPricingCard } from '@/admin/pricing/hotel-pricing-card';
import { OverrideSheet } from '@/admin/pricing/override-sheet';
import { PlatformPricingCard } from '@/admin/pricing/platform-pricing-card';
import { matchingHotels, type HotelPricingEntry } from '@/admin/pricing/pricing-rules';
import { pricingService } from '@/admin/pricing/pricing-service';
import { readableError } from '@/core/api/readable-error';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { SearchField } from '@/core/ui/fields/search-field';
import { heading } from '@/core/ui/screen/heading';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useRecordWrites } from '@/core/write/use-record-writes';

export default function AdminPricingScreen() {
  const settings = useCurrentQuery({
    queryKey: ['admin', 'pricing-settings'],
    queryFn: pricingService.load,
  });
  const writeTo = useRecordWrites(settings, refreshPlatformPricing);
  const [search, setSearch] = useState('');
  /** The hotels chosen for one change together; null while each is changed by itself. */
  const [chosen, setChosen] = useState<string[] | null>(null);
  const [edited, setEdited] = useState<HotelPricingEntry[] | null>(null);

  const hotels = settings.data?.hotels;
  const shown = useMemo(() => hotels && matchingHotels(hotels, search), [hotels, search]);
  // Also those that the search hides.
  const selected = hotels?.filter(({ hotelId }) => chosen?.includes(hotelId)) ?? [];

  const toggle = (id: string) =>
    setChosen((ids) => (ids?.includes(id) ? ids.filter((other) => other !== id) : [...(ids ?? []), id]));

  const reset = ({ hotelId, hotelName }: HotelPricingEntry) =>
    writeTo(hotelId).run(() => pricingService.reset(hotelId), {
      question: {
        title: 'Use platform defaults?',
        message: `${hotelName} will follow the platform markup.`,
        confirmLabel: 'Reset',
        destructive: true,
      },
      failed: (failure) => readableError(failure, 'Failed to reset hotel.'),
      isDone: (now) => now.hotels.some((hotel) => hotel.hotelId === hotelId && !hotel.hasOverride),
    });

  return (
    <>
      <LoadedList
        query={settings}
        failed="Could not load the markup"
        refreshFailed="Could not refresh the markup"
        title="Markup & Margin"
        subtitle="Guest and agent pricing"
        head={
          settings.data && (
            <>
              <PlatformPricingCard query={settings} settings={settings.data} />
              <View style={styles.heading}>
                <View style={styles.fill}>
                  <Text {...heading(2)} style={THEME.typography.h2}>
                    Hotel overrides
                  </Text>
                  <Text style={opsStyles.caption}>
                    {settings.data.hotels.filter(({ hasOverride }) => hasOverride).length} of{' '}
                    {settings.data.hotels.length} hotels have their own values.
                  </Text>
                </View>
                <Button
                  title={chosen ? 'Cancel' : 'Bulk edit'}
                  variant="outline"
                  size="sm"
                  onPress={() => setChosen(chosen ? null : [])}
                />
              </View>
              <SearchField
                label="Search hotels"
                placeholder="Search hotel or city"
                value={search}
                onChangeText={setSearch}
              />
            </>
          )
        }
        items={shown}
        keyOf={({ hotelId }) => hotelId}
        renderItem={(hotel) => (
          <HotelPricingCard
            hotel={hotel}
            chosen={chosen && chosen.includes(hotel.hotelId)}
            write={writeTo(hotel.hotelId)}
            onPress={() => (chosen ? toggle(hotel.hotelId) : setEdited([hotel]))}
            onReset={() => reset(hotel)}
          />
        )}
        empty={<Text style={styles.none}>No hotels match.</Text>}
        footer={
          selected.length > 0 && (
            <View style={styles.bar}>
              <Text style={[opsStyles.title, styles.fill]}>{selected.length} selected</Text>
              <Button title="Set markup" variant="accent" onPress={() => setEdited(selected)} />
            </View>
          )
        }
      />
      {edited && (
        <OverrideSheet
          query={settings}
          hotels={edited}
          onClose={() => setEdited(null)}
          onSaved={() => {
            setEdited(null);
            setChosen(null);
          }}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  heading: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginTop: THEME.spacing.lg,
    marginBottom: 12,
  },
  fill: { flex: 1 },
  none: { ...THEME.typography.body, padding: THEME.spacing.md, textAlign: 'center' },
  bar: { flexDirection: 'row', alignItems: 'center', gap: 12 },
});

import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, TextInput, View } from 'react-native';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { closeIfFree } from '@/core/navigation/use-stay-while';
import { Loaded } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Notice } from '@/core/ui/cards/notice';
import { Chip } from '@/core/ui/fields/chip';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { matchingHotels } from '../matching-hotels';
import { useChosenHotel } from '../use-chosen-hotel';
import { HotelPaymentSettings } from './hotel-payment-settings';
import { paymentHotelsQuery, paymentSettingsQuery, PLATFORM_DEFAULT } from './payment-queries';

const MOST_CHIPS = 30;

interface PaymentSettingsEditorProps {
  /** An administrator edits every hotel's settings and the platform's default, and can lock a hotel's. */
  asAdmin?: boolean;
}

/** How guests pay a hotel, for one hotel at a time. */
export function PaymentSettingsEditor({ asAdmin = false }: PaymentSettingsEditorProps) {
  const cache = useQueryClient();
  const hotels = useCurrentQuery(paymentHotelsQuery(asAdmin));
  const {
    hotelId: selection,
    hotel,
    choose,
  } = useChosenHotel(hotels.data, asAdmin ? PLATFORM_DEFAULT : undefined);
  const pull = usePull(() => cache.refetchQueries(paymentSettingsQuery(selection ?? '')));

  return (
    <OpsScreen
      title="Payment settings"
      subtitle={
        selection === PLATFORM_DEFAULT
          ? 'Platform default for every hotel'
          : 'Advance, pay at hotel and bank details'
      }
      {...pull}
    >
      <Loaded query={hotels} failed="Could not load your hotels">
        {(list) =>
          selection ? (
            <>
              <HotelChooser
                hotels={list}
                asAdmin={asAdmin}
                selection={selection}
                // What is being saved ends before another hotel's form takes its place.
                onSelect={(id) => closeIfFree(() => choose(id))}
              />
              <HotelPaymentSettings
                key={selection}
                selection={selection}
                name={hotel?.name ?? 'Platform default'}
                asAdmin={asAdmin}
              />
            </>
          ) : (
            <Notice title="No hotels yet" message="Add a property first, then set how guests pay for it." />
          )
        }
      </Loaded>
    </OpsScreen>
  );
}

interface HotelChooserProps {
  hotels: readonly Hotel[];
  asAdmin: boolean;
  selection: string;
  onSelect: (id: string) => void;
}

function HotelChooser({ hotels, asAdmin, selection, onSelect }: HotelChooserProps) {
  const [search, setSearch] = useState('');
  if (!asAdmin && hotels.length < 2) return null;

  const matching = matchingHotels(hotels, search);
  const more = matching.length - MOST_CHIPS;
  const nameOf = ({ name, status }: Hotel) =>
    asAdmin && status && status !== 'active' ? `${name} (${status.replaceAll('_', ' ')})` : name;
  return (
    <View style={styles.chooser}>
      {(asAdmin || hotels.length > MOST_CHIPS) && (
        <TextInput
          aria-label="Find a hotel"
          placeholder={`Find a hotel (${hotels.length})`}
          placeholderTextColor={THEME.colors.textLight}
          autoCorrect={false}
          value={search}
          onChangeText={setSearch}
          style={opsStyles.input}
        />
      )}
      <ScrollView nestedScrollEnabled style={styles.chips} contentContainerStyle={styles.rows}>
        {asAdmin && (
          <Chip
            label="Platform default"
            active={selection === PLATFORM_DEFAULT}
            onPress={() => onSelect(PLATFORM_DEFAULT)}
          />
        )}
        {matching.slice(0, MOST_CHIPS).map((hotel) => (
          <Chip
            key={hotel.id}
            label={nameOf(hotel)}
            active={hotel.id === selection}
            onPress={() => onSelect(hotel.id)}
          />
        ))}
      </ScrollView>
      {more > 0 && <Text style={opsStyles.caption}>+{more} more: search by name</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  // Cuts a row in two where there are more. The form below must stay in sight.
  chips: { maxHeight: 170 },
  rows: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 8, columnGap: 6, paddingVertical: 6 },
  chooser: { marginBottom: THEME.spacing.lg },
});

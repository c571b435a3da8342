import { StyleSheet, Text } from 'react-native';
import type { Hotel, RatePlan, RoomCategory } from '@/core/domain/hotels/hotel';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { FormCard } from '@/core/ui/fields/form-card';
import { NameChips } from '@/core/ui/fields/name-chips';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { THEME } from '@/core/ui/theme';

interface Choice<Data> {
  query: Reading<Data[]>;
  chosenId: string;
  onChoose: (id: string) => void;
}

interface PropertyCardProps {
  hotels: Choice<Hotel>;
  rooms: Choice<RoomCategory>;
  plans: Choice<RatePlan>;
}

export function PropertyCard({ hotels, rooms, plans }: PropertyCardProps) {
  return (
    <FormCard title="Property">
      <Loaded query={hotels.query} failed="Could not load the hotels">
        {(all) =>
          all.length === 0 ? (
            <Text style={styles.none}>No hotels can be booked at the moment.</Text>
          ) : (
            <NameChips label="Hotel" of={all} chosenId={hotels.chosenId} onChoose={hotels.onChoose} />
          )
        }
      </Loaded>
      {!!hotels.chosenId && (
        <Loaded query={rooms.query} failed="Could not load the rooms" loading="">
          {(all) =>
            all.length === 0 ? (
              <Text style={styles.none}>No rooms found for this property.</Text>
            ) : (
              <RadioChips
                label="Room category"
                options={all.map(({ id, roomType }) => ({ value: id, label: roomType }))}
                value={rooms.chosenId}
                onChange={rooms.onChoose}
              />
            )
          }
        </Loaded>
      )}
      {!!rooms.chosenId && (
        <Loaded query={plans.query} failed="Could not load the rate plans" loading="">
          {(all) =>
            all.length > 0 && (
              <RadioChips
                label="Rate plan"
                options={all.map(({ id, name }) => ({ value: id, label: name }))}
                value={plans.chosenId}
                onChange={plans.onChoose}
              />
            )
          }
        </Loaded>
      )}
    </FormCard>
  );
}

const styles = StyleSheet.create({
  none: { ...THEME.typography.body, color: THEME.colors.textSecondary, marginBottom: 12 },
});

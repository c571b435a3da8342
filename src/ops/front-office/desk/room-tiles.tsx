import { StyleSheet, Text, View } from 'react-native';
import { label } from '@/core/format/display';
import { ChoiceCard } from '@/core/ui/fields/choice-card';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import type { AvailableRoom } from '../../core/records/stay';

interface RoomTilesProps {
  /** Names the group to a screen reader. */
  name: string;
  rooms: readonly AvailableRoom[];
  chosenId: string | null | undefined;
  spokenLabel: (room: AvailableRoom) => string;
  onChoose: (room: AvailableRoom) => void;
}

/** Physical rooms to choose one from. */
export function RoomTiles({ name, rooms, chosenId, spokenLabel, onChoose }: RoomTilesProps) {
  return (
    <View role="radiogroup" aria-label={name} style={styles.tiles}>
      {rooms.map((room) => (
        <View key={room.id} style={styles.tile}>
          <ChoiceCard
            chosen={room.id === chosenId}
            spokenLabel={spokenLabel(room)}
            onPress={() => onChoose(room)}
          >
            <View>
              <Text style={styles.number}>{room.number}</Text>
              <Text style={[styles.state, room.housekeepingStatus === 'dirty' && styles.dirty]}>
                {label(room.housekeepingStatus)}
              </Text>
              {room.isUpgrade && <Text style={[styles.state, styles.upgrade]}>Upgrade</Text>}
            </View>
          </ChoiceCard>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginBottom: 12 },
  tile: { minWidth: 92 },
  number: { fontSize: 20, lineHeight: 26, fontWeight: '800', color: THEME.colors.text },
  state: { fontSize: 13, lineHeight: 18, fontWeight: '600', color: THEME.colors.textSecondary },
  dirty: { color: TONE_COLORS.warning.text },
  upgrade: { color: THEME.colors.accentHover },
});

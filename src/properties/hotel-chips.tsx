import { useEffect, useEffectEvent, useRef } from 'react';
import { FlatList, StyleSheet, Text, View } from 'react-native';
import type { Hotel } from '@/core/domain/hotel';
import { Chip } from '@/core/ui/chip';
import { opsStyles } from '@/core/ui/ops-styles';
import { THEME } from '@/core/ui/theme';

const MOST_ATTEMPTS = 10;

interface HotelChipsProps {
  label?: string;
  hotels: readonly Hotel[];
  chosenId: string | null;
  onChoose: (id: string) => void;
  nameOf?: (hotel: Hotel) => string;
  disabled?: boolean;
}

/** Chooses one of any number of hotels, in a row that scrolls sideways. */
export function HotelChips({
  label,
  hotels,
  chosenId,
  onChoose,
  nameOf = ({ name }) => name,
  disabled = false,
}: HotelChipsProps) {
  const row = useRef<FlatList<Hotel>>(null);
  const chosen = hotels.findIndex(({ id }) => id === chosenId);
  const attempts = useRef(0);
  const reveal = (index: number) => row.current?.scrollToIndex({ index, viewPosition: 0.5 });
  const onChosen = useEffectEvent(() => {
    attempts.current = 0;
    if (chosen >= 0) reveal(chosen);
  });
  useEffect(() => onChosen(), [chosen]);

  return (
    <View style={styles.block}>
      {!!label && <Text style={opsStyles.label}>{label}</Text>}
      <FlatList
        ref={row}
        horizontal
        data={hotels}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <Chip
            label={nameOf(item)}
            active={item.id === chosenId}
            disabled={disabled}
            onPress={() => onChoose(item.id)}
          />
        )}
        // It has not been measured yet, or is further along than what has been drawn.
        onScrollToIndexFailed={({ index, highestMeasuredFrameIndex, averageItemLength }) => {
          attempts.current += 1;
          if (attempts.current > MOST_ATTEMPTS) return;
          if (highestMeasuredFrameIndex > 0) {
            row.current?.scrollToOffset({ offset: index * averageItemLength, animated: false });
          }
          setTimeout(() => reveal(index), 100);
        }}
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={styles.row}
        contentContainerStyle={styles.chips}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  block: { marginBottom: 12 },
  row: { flexGrow: 0, marginHorizontal: -THEME.spacing.md },
  chips: { gap: 6, paddingHorizontal: THEME.spacing.md },
});

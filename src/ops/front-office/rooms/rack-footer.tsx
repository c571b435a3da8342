import { StyleSheet, Text, View } from 'react-native';
import { shortDate } from '@/core/format/display';
import { counted } from '@/core/format/words';
import { Button } from '@/core/ui/button';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import type { Rack } from '../../core/records/rack';
import { RACK_COLORS } from './rack-colors';
import type { RackView } from './rack-rules';
import {
  selectionCheckOut,
  selectionLines,
  selectionNights,
  selectionTitle,
  type RackChoice,
} from './rack-selection-rules';

interface RackFooterProps {
  rack: Rack;
  view: RackView;
  today: string;
  choice: RackChoice;
  isBooking: boolean;
  onBook: () => void;
  onAdding: () => void;
  onClear: () => void;
}

/** The rooms chosen for a new reservation, and what comes next. */
export function RackFooter({
  rack,
  view,
  today,
  choice,
  isBooking,
  onBook,
  onAdding,
  onClear,
}: RackFooterProps) {
  const { selection, isAdding, message } = choice;
  const refusal = !!message && (
    <Text role="alert" accessibilityLiveRegion="polite" style={styles.refusal}>
      {message}
    </Text>
  );
  if (!selection) {
    const [date] = rack.dates;
    const night = date === today ? 'tonight' : `the night of ${shortDate(date)}`;
    const hint =
      view === 'today'
        ? `Tap a green room to book it for ${night}.`
        : 'Tap a green night to book that room; tap a later night in the same row for a longer stay.';
    return refusal || <Text style={styles.caption}>{hint}</Text>;
  }

  const nights = selectionNights(selection);
  const stay = `${shortDate(selection.checkIn)} – ${shortDate(selectionCheckOut(selection))} · ${counted(nights, 'night')}`;
  const hint = isAdding
    ? ' · tap free rooms to add or remove them'
    : view === 'today'
      ? ''
      : ' · tap a later night in the row to stay longer';
  return (
    <>
      <Text numberOfLines={2} style={styles.title}>
        {selectionTitle(selectionLines(rack, selection))}
      </Text>
      <Text style={styles.caption}>{stay + hint}</Text>
      {refusal}
      <View style={styles.buttons}>
        <Button
          title="Book"
          size="sm"
          variant="accent"
          loading={isBooking}
          style={styles.book}
          onPress={onBook}
        />
        <Button
          title={isAdding ? 'Done adding' : '+ Add room'}
          size="sm"
          variant={isAdding ? 'primary' : 'secondary'}
          onPress={onAdding}
        />
        <Button title="Clear" size="sm" variant="outline" onPress={onClear} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  title: { ...opsStyles.title, lineHeight: 20 },
  caption: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary },
  refusal: { fontSize: 13, lineHeight: 18, fontWeight: '600', color: RACK_COLORS.refusal },
  buttons: { flexDirection: 'row', gap: 8, marginTop: 8 },
  book: { flex: 1 },
});

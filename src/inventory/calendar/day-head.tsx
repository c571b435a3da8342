import { StyleSheet, Text, View } from 'react-native';
import type { CalendarDay } from '@/core/domain/hotels/hotel';
import { weekday } from '@/core/format/calendar';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';

/** The date, and whether something of it is still to be saved. */
export function DayHead({ day, isUnsaved }: { day: CalendarDay; isUnsaved: boolean }) {
  return (
    <View style={styles.line}>
      <Text maxFontSizeMultiplier={1.2} style={styles.date}>
        {day.date.slice(5)}
      </Text>
      <Text maxFontSizeMultiplier={1.2} style={styles.weekday}>
        {weekday(day.date)}
      </Text>
      {isUnsaved && (
        <Text maxFontSizeMultiplier={1.2} style={styles.unsaved}>
          Not saved
        </Text>
      )}
    </View>
  );
}

/** How many of the rooms are where. */
export function DayCounts({ day }: { day: CalendarDay }) {
  return (
    <Text maxFontSizeMultiplier={1.2} style={styles.counts}>
      Total: {day.totalRooms} · Avail: {day.availableRooms}
      {'\n'}Booked: {day.bookedRooms} · <Text style={styles.outOfOrder}>OOO: {day.maintenanceRooms}</Text>
    </Text>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'baseline', gap: 6 },
  date: { fontSize: 17, fontWeight: '700', fontVariant: ['tabular-nums'], color: THEME.colors.text },
  weekday: { fontSize: 13, color: THEME.colors.textSecondary },
  unsaved: {
    flex: 1,
    fontSize: 12,
    fontWeight: '700',
    textAlign: 'right',
    color: THEME.colors.accentHover,
  },
  counts: { marginVertical: 4, fontSize: 12, lineHeight: 18, color: '#334155' },
  outOfOrder: { color: TONE_COLORS.warning.text },
});

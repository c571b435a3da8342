import { StyleSheet, Text, View } from 'react-native';
import { label, shortDate } from '@/core/format/display';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Pill } from '@/core/ui/cards/pill';
import { THEME } from '@/core/ui/theme';
import type { RoomBlock, RoomUnit } from '../../core/records/room';
import { HK_TONES } from './room-tones';

interface RoomUnitCardProps {
  unit: RoomUnit;
  block?: RoomBlock;
  isReleasing: boolean;
  onEdit?: () => void;
  onBlock?: () => void;
  onRelease?: () => void;
}

/** A numbered room in the rooms setup. */
export function RoomUnitCard({ unit, block, isReleasing, onEdit, onBlock, onRelease }: RoomUnitCardProps) {
  const { number, floor, wing, isActive, housekeepingStatus, serviceStatus } = unit;
  const place = [floor && `Floor ${floor}`, wing].filter(Boolean).join(' · ');
  return (
    <Card style={[styles.card, !isActive && styles.inactive]}>
      <View style={styles.line}>
        <View style={styles.texts}>
          <View style={styles.head}>
            <Text style={styles.number}>{number}</Text>
            {!isActive && <Pill text="Inactive" />}
            <Pill text={label(housekeepingStatus)} tone={HK_TONES[housekeepingStatus]} />
            {serviceStatus !== 'in_service' && <Pill text={label(serviceStatus)} tone="danger" />}
          </View>
          <Text style={styles.place}>{place || '—'}</Text>
        </View>
        {onBlock && (
          <Button
            title="Out of order"
            size="sm"
            variant="secondary"
            accessibilityLabel={`Take room ${number} out of order`}
            onPress={onBlock}
          />
        )}
        {onRelease && (
          <Button
            title="Release"
            size="sm"
            variant="secondary"
            loading={isReleasing}
            accessibilityLabel={`Release room ${number}`}
            onPress={onRelease}
          />
        )}
        {onEdit && (
          <Button
            title="Edit"
            variant="plain"
            size="sm"
            accessibilityLabel={`Edit room ${number}`}
            style={styles.edit}
            onPress={onEdit}
          />
        )}
      </View>
      {block && (
        <Text style={styles.place}>
          Out of order {shortDate(block.startDate)}–{shortDate(block.endDate)}: {block.reason}
        </Text>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: 8, marginBottom: THEME.spacing.sm, paddingVertical: 12 },
  inactive: { opacity: 0.7, borderStyle: 'dashed', borderColor: THEME.colors.textLight },
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1, minWidth: 0 },
  number: { fontSize: 18, lineHeight: 24, fontWeight: '700', color: THEME.colors.text },
  place: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 6 },
  edit: { marginHorizontal: -12 },
});

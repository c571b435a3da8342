import { StyleSheet, View } from 'react-native';
import { label } from '@/core/format/display';
import { THEME } from '@/core/ui/theme';
import type { HousekeepingStatus } from '../../core/records/room';
import { HOUSEKEEPING_DOTS } from './rack-colors';

/** Whether the room is clean. */
export function RoomDot({ status }: { status: HousekeepingStatus }) {
  const backgroundColor = HOUSEKEEPING_DOTS[status] ?? THEME.colors.borderDark;
  return <View role="img" aria-label={label(status)} style={[styles.dot, { backgroundColor }]} />;
}

const styles = StyleSheet.create({
  dot: { width: 10, height: 10, borderWidth: 1, borderColor: THEME.colors.surface, borderRadius: 5 },
});

import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { unbroken } from '@/core/format/words';
import { THEME } from '@/core/ui/theme';
import type { Rack, RackUnit } from '../../core/records/rack';
import { RACK_COLORS, STAY_COLORS } from './rack-colors';
import type { RowsInSight } from './rack-frame';
import { freeOnDate, isSellable, occupancyByDate, rackCell } from './rack-rules';
import { isSelected, type RackSelection } from './rack-selection-rules';
import { RoomDot } from './room-dot';

const GAP = 8;
const EDGE = THEME.spacing.md;
const LEAST_WIDTH = 104;
export const TILE_ROW_HEIGHT = 96 + GAP;
const GROWTH = 1.2;

export const tilesPerRow = (width: number) =>
  Math.max(1, Math.floor((width - 2 * EDGE + GAP) / (LEAST_WIDTH + GAP)));

/** How many rooms are taken and free. */
export function DaySummary({ rack, date }: { rack: Rack; date: string }) {
  return (
    <Text style={styles.summary}>
      <Text style={styles.taken}>{occupancyByDate(rack)[date] ?? 0} occupied / reserved</Text>
      {' · '}
      <Text style={styles.freeCount}>{freeOnDate(rack, date)} available</Text>
      {' · '}
      {unbroken(`${rack.units.length} rooms`)}
    </Text>
  );
}

interface DayBoardProps extends Pick<TileProps, 'date' | 'businessDate' | 'isLoading' | 'onOpen' | 'onTap'> {
  units: readonly RackUnit[];
  columns: number;
  rows: RowsInSight;
  selection: RackSelection | null;
}

/** One tile for each room, for one night. */
export function DayBoard({ units, columns, rows, selection, ...tile }: DayBoardProps) {
  return (
    <View style={[styles.board, { paddingTop: rows.start * TILE_ROW_HEIGHT }]}>
      {units.slice(rows.start * columns, rows.end * columns).map((unit) => (
        <View key={unit.id} style={[styles.place, { width: `${100 / columns}%` }]}>
          <Tile {...tile} unit={unit} isChosen={isSelected(selection, unit.id, tile.date)} />
        </View>
      ))}
    </View>
  );
}

interface TileProps {
  unit: RackUnit;
  date: string;
  businessDate: string;
  isChosen: boolean;
  /** What lies on the room is not known yet. */
  isLoading: boolean;
  /** Opens a stay. */
  onOpen?: (stayId: string) => void;
  /** Chooses the room. */
  onTap?: (unitId: string, date: string) => void;
}

const Tile = memo(function Tile({ unit, date, businessDate, isChosen, isLoading, onOpen, onTap }: TileProps) {
  if (isLoading) return <View style={[styles.tile, styles.unknown]} />;
  const cell = rackCell(unit, date, date);
  // Whoever has left doesn't keep the room from being sold again.
  const stay = cell.kind === 'stay' && cell.tone !== 'departed' ? cell : null;
  const { status, fill } = lookOf();
  const color = fill ? THEME.colors.textInverse : RACK_COLORS.freeText;
  const spoken = `Room ${unit.number} ${status}`;

  function lookOf(): { status: string; fill?: string } {
    if (isChosen) return { status: 'Chosen', fill: RACK_COLORS.chosen };
    if (cell.kind === 'ooo') return { status: 'Out of order', fill: RACK_COLORS.outOfOrder };
    if (stay) {
      return { status: stay.tone === 'in_house' ? 'Occupied' : 'Reserved', fill: STAY_COLORS[stay.tone].bar };
    }
    return { status: unit.serviceStatus === 'out_of_service' ? 'Out of service' : 'Available' };
  }

  const look = [styles.tile, fill ? { backgroundColor: fill, borderColor: fill } : RACK_COLORS.free];
  const content = (
    <>
      <View style={styles.numberLine}>
        <Text numberOfLines={1} maxFontSizeMultiplier={GROWTH} style={[styles.number, { color }]}>
          {unit.number}
        </Text>
        <RoomDot status={unit.housekeepingStatus} />
      </View>
      <Text numberOfLines={1} maxFontSizeMultiplier={GROWTH} style={[styles.text, { color }]}>
        {unit.categoryName}
      </Text>
      <Text numberOfLines={1} maxFontSizeMultiplier={GROWTH} style={[styles.text, styles.strong, { color }]}>
        {status}
      </Text>
      {stay && (
        <Text numberOfLines={1} maxFontSizeMultiplier={GROWTH} style={[styles.text, { color }]}>
          {stay.guestName}
        </Text>
      )}
    </>
  );

  const isForSale = !stay && (isChosen || isSellable(unit, date, businessDate));
  if (onTap && isForSale) {
    return (
      <Pressable
        role="button"
        aria-label={isChosen ? spoken : `${spoken}, tap to book`}
        onPress={() => onTap(unit.id, date)}
        style={look}
      >
        {content}
      </Pressable>
    );
  }
  if (onOpen && stay) {
    return (
      <Pressable
        role="button"
        aria-label={`${spoken} ${stay.title}`}
        onPress={() => onOpen(stay.stayId)}
        style={look}
      >
        {content}
      </Pressable>
    );
  }
  return (
    <View accessible role="img" aria-label={spoken} style={look}>
      {content}
    </View>
  );
});

const styles = StyleSheet.create({
  summary: {
    marginTop: 12,
    fontSize: 13,
    lineHeight: 20,
    fontWeight: '600',
    color: THEME.colors.textSecondary,
  },
  taken: { color: RACK_COLORS.occupied },
  freeCount: { color: RACK_COLORS.freeText },
  board: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: EDGE - GAP / 2 },
  place: { height: TILE_ROW_HEIGHT, paddingHorizontal: GAP / 2, paddingBottom: GAP },
  tile: { flex: 1, padding: 8, borderWidth: 1, borderRadius: THEME.borderRadius.md },
  unknown: { borderColor: THEME.colors.border, backgroundColor: THEME.colors.surfaceSubtle },
  numberLine: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  number: { flex: 1, fontSize: 18, lineHeight: 22, fontWeight: '800' },
  text: { fontSize: 12, lineHeight: 17 },
  strong: { fontWeight: '700' },
});

import { useRouter } from 'expo-router';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { PERMS } from '@/core/domain/operations/ops-permissions';
import { label } from '@/core/format/display';
import { factLine } from '@/core/format/words';
import { Card } from '@/core/ui/cards/card';
import { Pill } from '@/core/ui/cards/pill';
import { Toggle } from '@/core/ui/fields/toggle';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import type { RecordWrite } from '@/core/write/use-record-writes';
import { useOpenProperty } from '../../core/ops-provider';
import type { RoomCheckInResult } from '../../core/records/check-in';
import type { Stay } from '../../core/records/stay';
import { partyText, roomPlace, stayTone } from '../desk/stay-rules';
import { isArriving, toggled, type GroupChange, type GroupEntries } from './group-rules';
import { RoomAssignment } from './room-assignment';
import { RoomGuestFields } from './room-guest-fields';

interface RoomRowProps {
  stay: Stay;
  entries: GroupEntries;
  /** While the group is being checked in. */
  isLocked: boolean;
  /** Of the last check-in. */
  outcome: RoomCheckInResult | undefined;
  write: RecordWrite<Stay[]>;
  onEdit: (change: GroupChange) => void;
}

/** One room of the group: whether it arrives now, in which physical room, and who stays in it. */
export function RoomRow({ stay, entries, isLocked, outcome, write, onEdit }: RoomRowProps) {
  const router = useRouter();
  const { can } = useOpenProperty();
  const { id, room, status } = stay;
  const unitId = stay.roomUnitId ?? '';
  const place = roomPlace(stay.roomIndex);
  const isReserved = status === 'reserved';
  const isTicked = isArriving(stay, entries);
  const isDirty = isReserved && room?.housekeepingStatus === 'dirty';
  const box = isTicked ? '☑ ' : isReserved ? '☐ ' : '';

  return (
    <Card style={[styles.row, isTicked && styles.ticked]}>
      <Pressable
        role="checkbox"
        aria-label={`${place}, ${room?.number ?? 'unassigned'}, ${label(status)}`}
        aria-checked={isTicked}
        aria-disabled={!isReserved || isLocked}
        disabled={!isReserved || isLocked}
        onPress={() => onEdit(({ staysOut }) => ({ staysOut: toggled(staysOut, id) }))}
        style={[styles.head, !isReserved && styles.dimmed]}
      >
        <View style={styles.texts}>
          <Text style={styles.title}>{`${box}${place} · ${room?.number ?? 'Unassigned'}`}</Text>
          <Text style={styles.guest}>{factLine(stay.guestName || 'Guest', stay.categoryName)}</Text>
          <Text style={opsStyles.caption}>{partyText(stay, ' · ')}</Text>
        </View>
        <Pill text={label(status)} tone={stayTone(status)} />
      </Pressable>

      {outcome && <OutcomeLine outcome={outcome} />}
      {isDirty && (
        <Text style={styles.danger}>
          Room is marked dirty. This room may fail check-in unless an authorised override is supplied.
        </Text>
      )}
      {isDirty && can(PERMS.FRONTDESK_OVERRIDE) && (
        <Toggle
          warns
          label="Supervisor override: check in to dirty room"
          spokenLabel={`Supervisor override for dirty room ${room.number}`}
          value={entries.overrides.has(unitId)}
          disabled={isLocked}
          onChange={() => onEdit(({ overrides }) => ({ overrides: toggled(overrides, unitId) }))}
        />
      )}
      {/* The chooser has gone with a colleague's choice. */}
      {isReserved && room && !!write.failure && <Text style={styles.danger}>{write.failure}</Text>}
      {isReserved && !room && (
        <View>
          <RoomAssignment
            stay={stay}
            assignedId={entries.assigned[id]}
            write={write}
            onAssigned={(unitId) => onEdit(({ assigned }) => ({ assigned: { ...assigned, [id]: unitId } }))}
          />
        </View>
      )}
      {isTicked && (
        <RoomGuestFields
          stay={stay}
          guest={entries.guests[id]}
          disabled={isLocked}
          onChange={(guest) => onEdit(({ guests }) => ({ guests: { ...guests, [id]: guest } }))}
        />
      )}
      <Pressable
        role="link"
        aria-label={`Open ${place.toLowerCase()} details`}
        onPress={() => router.navigate({ pathname: '/(ops)/front-desk/[stayId]', params: { stayId: id } })}
        style={({ pressed }) => [styles.link, pressed && styles.pressed]}
      >
        <Text style={styles.linkText}>
          {`Open room › folio, guest app QR${status === 'checked_in' ? ', check-out' : ''}`}
        </Text>
      </Pressable>
    </Card>
  );
}

function OutcomeLine({ outcome: { status, error, alreadyCheckedIn } }: { outcome: RoomCheckInResult }) {
  if (status === 'failed') {
    return <Text style={styles.danger}>{`Failed: ${error || 'Check-in failed'}`}</Text>;
  }
  return (
    <Text style={styles.success}>{alreadyCheckedIn ? 'Already checked in' : 'Successfully checked in'}</Text>
  );
}

const styles = StyleSheet.create({
  row: { marginBottom: THEME.spacing.sm },
  ticked: { borderColor: THEME.colors.accent },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 12, minHeight: 44 },
  dimmed: { opacity: 0.6 },
  texts: { flex: 1 },
  title: { fontSize: 18, lineHeight: 24, fontWeight: '700', color: THEME.colors.text },
  guest: { fontSize: 15, lineHeight: 21, color: THEME.colors.text },
  danger: { fontSize: 14, lineHeight: 20, fontWeight: '600', color: TONE_COLORS.danger.text },
  success: { fontSize: 14, lineHeight: 20, fontWeight: '600', color: TONE_COLORS.success.text },
  link: { minHeight: 44, marginVertical: -8, justifyContent: 'center' },
  pressed: { opacity: 0.6 },
  linkText: { fontSize: 14, fontWeight: '700', color: THEME.colors.accentHover },
});

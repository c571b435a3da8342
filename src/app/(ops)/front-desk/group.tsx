import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { PERMS } from '@/core/domain/operations/ops-permissions';
import { LEAVE_QUESTION } from '@/core/form/leave-question';
import { shortDate } from '@/core/format/display';
import { useAskBeforeLeaving } from '@/core/navigation/use-ask-before-leaving';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { asShown } from '@/core/query/agreed';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Notice } from '@/core/ui/cards/notice';
import { AtFoot } from '@/core/ui/screen/at-foot';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useBriefly } from '@/core/write/use-briefly';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { opsService } from '@/ops/core/ops-service';
import type { RoomCheckInResult } from '@/ops/core/records/check-in';
import type { Stay } from '@/ops/core/records/stay';
import { useRefreshProperty } from '@/ops/core/use-refresh-property';
import { groupQuery } from '@/ops/front-office/desk/desk-queries';
import { CheckInResult } from '@/ops/front-office/group/check-in-result';
import {
  buildGroupCheckIn,
  holdsGuests,
  isArriving,
  NOTHING_ENTERED,
  otherRooms,
  parseGroupLink,
  resultsNow,
  unansweredResults,
  type GroupChange,
  type GroupEntries,
  type GroupLink,
} from '@/ops/front-office/group/group-rules';
import { RoomRow } from '@/ops/front-office/group/room-row';
import { GroupGuestLinks } from '@/ops/front-office/guest-links/group-guest-links';

const TITLE = 'Group check-in';

export default function BookingGroupScreen() {
  const { bookingId, stayIds } = useRouteTexts();
  const link = parseGroupLink(bookingId, stayIds);
  return (
    <OpsGate screen="front-desk">
      {link ? (
        <BookingGroup key={`${bookingId} ${stayIds}`} {...link} />
      ) : (
        <OpsScreen title={TITLE}>
          <Notice tone="danger" title="Invalid booking link" />
        </OpsScreen>
      )}
    </OpsGate>
  );
}

/** Checks in several rooms of one booking at once. */
function BookingGroup({ bookingId, stayIds }: GroupLink) {
  const open = useOpenProperty();
  const group = useCurrentQuery(groupQuery(open, bookingId, stayIds));
  const refresh = useRefreshProperty();
  const writeTo = useRecordWrites(group, refresh);
  const checkIn = writeTo(bookingId);
  const [entries, setEntries] = useState<GroupEntries>(NOTHING_ENTERED);
  const [answer, setAnswer] = useState<{ results: RoomCheckInResult[]; sent: Stay[] } | null>(null);
  useStayWhile(checkIn.isSending);
  useAskBeforeLeaving(holdsGuests(group.data ?? [], entries) ? LEAVE_QUESTION : null);

  const results = answer ? resultsNow(answer.results, answer.sent, group.data ?? []) : [];
  const arriving = (group.data ?? []).filter((stay) => isArriving(stay, entries));
  const isAssigning = stayIds.some((id) => writeTo(id).isBusy);
  // After a change that the user has made on a room's own screen.
  const isResting = useBriefly(!isAssigning && group.isOvertaken);

  function edit(change: GroupChange) {
    setEntries((current) => ({ ...current, ...change(current) }));
    if (!change(entries).overrides) setAnswer(null);
  }

  function checkInAll() {
    const body = buildGroupCheckIn(arriving, entries);
    if (!body.ok) return showAlert(body.title, body.message);
    const { rooms } = body;
    /** As read right before they are sent: one that was marked dirty just then is refused for it. */
    let sent = arriving;
    checkIn.run(() => opsService.groupCheckIn(open.propertyId, bookingId, rooms), {
      check: asShown(group, (latest) => {
        sent = latest;
        return otherRooms(latest, rooms);
      }),
      question: {
        title: 'Check in selected rooms?',
        message: `${rooms.length} room(s) will be processed independently. A failure in one room will not cancel successful check-ins in other rooms.`,
        confirmLabel: 'Check in',
      },
      // One room is enough: what became of each is told room by room.
      isDone: (stays) =>
        rooms.some(({ stayId }) => stays.some(({ id, status }) => id === stayId && status === 'checked_in')),
      onDone: (reply) => setAnswer({ results: reply?.results ?? unansweredResults(arriving), sent }),
    });
  }

  const [first] = group.data ?? [];
  return (
    <LoadedList
      query={group}
      failed="Could not load booking rooms"
      loading="Loading booking rooms…"
      title={TITLE}
      subtitle={first?.booking?.reference || 'Booking rooms'}
      items={group.data}
      keyOf={({ id }) => id}
      empty={null}
      head={first && <GroupCard first={first} count={stayIds.length} />}
      renderItem={(stay) => (
        <RoomRow
          stay={stay}
          entries={entries}
          isLocked={checkIn.isSending}
          outcome={results.find(({ stayId }) => stayId === stay.id)}
          write={{ ...writeTo(stay.id), isBusy: isResting || writeTo(stay.id).isBusy }}
          onEdit={edit}
        />
      )}
      foot={
        first && (
          <>
            {results.length > 0 && <CheckInResult results={results} />}
            {open.can(PERMS.FRONTDESK_OPERATE) && (
              <AtFoot>
                {!!checkIn.failure && (
                  <Notice tone="danger" title="Group check-in request failed" message={checkIn.failure} />
                )}
                <Button
                  title={`Check in ${arriving.length} selected room(s)`}
                  variant="accent"
                  disabled={arriving.length === 0 || isAssigning || isResting || checkIn.isBusy}
                  loading={checkIn.isSending}
                  onPress={checkInAll}
                />
              </AtFoot>
            )}
            <View style={styles.links}>
              <GroupGuestLinks bookingId={bookingId} stays={group} />
            </View>
          </>
        )
      }
    />
  );
}

function GroupCard({ first, count }: { first: Stay; count: number }) {
  const { guestName, arrivalDate, departureDate } = first;
  return (
    <Card title={guestName || 'Booking'} style={styles.card}>
      <Text style={opsStyles.line}>
        {`${count} rooms · ${shortDate(arrivalDate)} → ${shortDate(departureDate)}`}
      </Text>
      <Text style={styles.hint}>
        Select only the rooms arriving now. Each room is checked in separately. Enter the guest staying in
        each room; a room left empty is checked in under the booking guest.
      </Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: 4, marginBottom: THEME.spacing.md },
  links: { marginTop: THEME.spacing.md },
  hint: { fontSize: 13, lineHeight: 19, color: THEME.colors.textSecondary },
});

import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { canIssueGuestAccess } from '@/core/domain/operations/ops-permissions';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { QrCode } from '@/core/qr/qr-view';
import type { Reading } from '@/core/query/reading';
import { Button } from '@/core/ui/button';
import { Pill } from '@/core/ui/cards/pill';
import { Section } from '@/core/ui/cards/section';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { guestLinkForQr } from '@/links/app-link-rules';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { BookingGuestAccess, RoomGuestAccess } from '../../core/records/guest-access';
import { useRefreshProperty } from '../../core/use-refresh-property';
import { invitation, issueFailure, roomLabel } from './link-rules';
import { UnknownLink } from './unknown-link';
import { useShownLink } from './use-shown-link';

interface GroupGuestLinksProps {
  bookingId: string;
  /** The booking's rooms, read again after new links. */
  stays: Reading<unknown>;
}

/** Hands the guests of each room of a booking a link of their own, one after the other. */
export function GroupGuestLinks(props: GroupGuestLinksProps) {
  return canIssueGuestAccess(useOpenProperty().scope) ? <RoomLinks {...props} /> : null;
}

function RoomLinks({ bookingId, stays }: GroupGuestLinksProps) {
  const { propertyId, property } = useOpenProperty();
  const shown = useShownLink<BookingGuestAccess>();
  const [position, setPosition] = useState(0);
  const write = useRecordWrites(stays, useRefreshProperty())(bookingId);
  useStayWhile(write.isSending);

  const rooms = shown.reply?.results ?? [];
  const fresh = rooms.filter(({ token }) => token);
  const current = fresh[position];

  const issue = (all: boolean) =>
    write.run(() => opsService.issueGuestAccessForBooking(propertyId, bookingId, all), {
      question: all
        ? {
            title: 'Replace every room’s link?',
            message: 'Links already handed to guests stop working; each room gets a new QR.',
            confirmLabel: 'Replace all',
            destructive: true,
          }
        : null,
      failed: issueFailure,
      // The addresses came with the lost reply alone.
      isDone: () => false,
      onDone(reply) {
        shown.show(reply ?? null);
        setPosition(0);
        if (reply?.issued) return;
        showAlert(
          'Nothing new to issue',
          'Every room already has a working guest link. Use “Replace all” to give everyone a new one.',
        );
      },
      onFailed: (failure) => showAlert('No links issued', failure),
    });

  return (
    <Section title="Guest app for all rooms">
      <Text style={styles.text}>
        One QR per room: each room’s guests order food, ask housekeeping and see their own bill only.
      </Text>
      {rooms.length > 0 && (
        <View style={opsStyles.wrap}>
          {rooms.map((room) => (
            <Pill
              key={room.stayId}
              text={`${roomLabel(room)}: ${room.token ? 'new link' : 'has link'}`}
              tone={room.token ? 'success' : 'neutral'}
            />
          ))}
        </View>
      )}
      {current && (
        <RoomLink
          key={current.stayId}
          room={current}
          place={`${position + 1} of ${fresh.length}`}
          onPrevious={position > 0 ? () => setPosition(position - 1) : null}
          onNext={position < fresh.length - 1 ? () => setPosition(position + 1) : null}
          onShare={(link) => shown.share(invitation(link, property.name, roomLabel(current)))}
          onDone={shown.hide}
        />
      )}
      {fresh.length === 0 && (
        <View style={opsStyles.actions}>
          <Button
            title="Issue links for rooms without one"
            variant="accent"
            disabled={write.isBusy}
            loading={write.isSending}
            onPress={() => issue(false)}
          />
          <Button title="Replace all" variant="outline" disabled={write.isBusy} onPress={() => issue(true)} />
        </View>
      )}
    </Section>
  );
}

interface RoomLinkProps {
  room: RoomGuestAccess;
  place: string;
  onPrevious: (() => void) | null;
  /** Null for the last room. */
  onNext: (() => void) | null;
  onShare: (link: string) => void;
  onDone: () => void;
}

function RoomLink({ room, place, onPrevious, onNext, onShare, onDone }: RoomLinkProps) {
  const link = guestLinkForQr(room.url);
  const name = roomLabel(room);
  return (
    <View style={styles.shown}>
      <Text style={styles.room}>{`${name} · ${room.guestName || 'Guest'}`}</Text>
      {link ? (
        <QrCode
          value={link}
          size={220}
          accessibilityLabel={`Guest app QR code for ${name}`}
          fallbackText="Couldn’t draw the QR. Use Share link instead."
        />
      ) : (
        <UnknownLink />
      )}
      <Text style={[styles.text, styles.centred]}>
        {`${place}. Shown only now; hidden after 10 minutes or when you leave the app.`}
      </Text>
      <View style={[opsStyles.actions, styles.buttons]}>
        <Button title="Previous" variant="secondary" disabled={!onPrevious} onPress={() => onPrevious?.()} />
        {link && <Button title="Share link" variant="secondary" onPress={() => onShare(link)} />}
        <Button title={onNext ? 'Next room' : 'Done'} variant="accent" onPress={onNext ?? onDone} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  text: { fontSize: 14, lineHeight: 20, color: THEME.colors.textSecondary },
  centred: { textAlign: 'center' },
  shown: { gap: 8, marginTop: 12 },
  room: { ...THEME.typography.h2, textAlign: 'center' },
  buttons: { justifyContent: 'center', marginTop: 0 },
});

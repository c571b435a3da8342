import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { Modal, Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { apiError } from '@/core/api/api-error';
import { showAlert } from '@/core/device/alert';
import { canIssueGuestAccess, canSeeGuestAccess } from '@/core/domain/operations/ops-permissions';
import { dayAndTime } from '@/core/format/display';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { QrCode } from '@/core/qr/qr-view';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Pill } from '@/core/ui/cards/pill';
import { Section } from '@/core/ui/cards/section';
import { usePanelAnimation } from '@/core/ui/reduced-motion';
import { LoadError } from '@/core/ui/screen/load-error';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { guestLinkForQr, opensInApp } from '@/links/app-link-rules';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { GuestAccess, IssuedGuestAccess } from '../../core/records/guest-access';
import type { Stay } from '../../core/records/stay';
import { guestAccessQuery } from '../desk/desk-queries';
import { invitation, issueFailure } from './link-rules';
import { UnknownLink } from './unknown-link';
import { useShownLink } from './use-shown-link';

interface GuestAccessPanelProps {
  stay: Stay;
  /** The guest waits to scan the QR code, which needs most of a screen. */
  onQrCode: () => void;
}

/** Hands the guest of one stay the hotel's services on their own phone. */
export function GuestAccessPanel(props: GuestAccessPanelProps) {
  return canSeeGuestAccess(useOpenProperty().scope) ? <GuestLink {...props} /> : null;
}

function GuestLink({ stay: { id, status }, onQrCode }: GuestAccessPanelProps) {
  const open = useOpenProperty();
  const queryClient = useQueryClient();
  const access = useCurrentQuery(guestAccessQuery(open, id));
  const shown = useShownLink<IssuedGuestAccess>();
  const link = guestLinkForQr(shown.reply?.url);
  const write = useRecordWrites(access, () =>
    queryClient.invalidateQueries({ queryKey: open.keyFor('guest-access', id) }),
  )(id);
  useStayWhile(write.isSending);

  const isActive = access.data?.active === true;
  const isOver = status !== 'reserved' && status !== 'checked_in';
  const canChange = canIssueGuestAccess(open.scope) && !isOver && !link;

  const issue = () =>
    write.run(() => opsService.issueGuestAccess(open.propertyId, id), {
      question: isActive
        ? {
            title: 'Issue a new link?',
            message: 'The link the guest has now stops working.',
            confirmLabel: 'Issue new link',
          }
        : null,
      failed: issueFailure,
      // The address came with the lost reply alone.
      isDone: () => false,
      onDone: (reply) => shown.show(reply ?? null),
      onFailed: (failure) => showAlert('No link issued', failure),
    });

  const revoke = () =>
    write.run(() => opsService.revokeGuestAccess(open.propertyId, id), {
      question: {
        title: 'Revoke the guest link?',
        message: 'The guest loses access to the app for this stay.',
        confirmLabel: 'Revoke',
        cancelLabel: 'Keep',
        destructive: true,
      },
      failed: (failure) => apiError(failure),
      isDone: ({ active }) => !active,
      onDone() {
        shown.hide();
        showAlert('Link revoked', 'The guest app stops working on the guest’s phone.');
      },
      onFailed: (failure) => showAlert('Not revoked', failure),
    });

  return (
    <Section
      title="Guest app"
      right={
        access.data && (
          <Pill text={isActive ? 'Link active' : 'No link'} tone={isActive ? 'success' : 'neutral'} />
        )
      }
    >
      {!isOver && (
        <Text style={styles.text}>
          Room-service orders, housekeeping requests, the bill and express check-out on the guest’s own phone.
        </Text>
      )}
      {access.isError && (
        <LoadError title="Could not load the link status" error={access.error} onRetry={access.refetch} />
      )}
      {isActive && !!access.data?.expiresAt && <Text style={styles.text}>{validity(access.data)}</Text>}
      {shown.reply && !link && <UnknownLink />}
      {link && (
        <ShownLink
          link={link}
          onLayout={onQrCode}
          onShare={() => shown.share(invitation(link, open.property.name))}
          onDone={shown.hide}
        />
      )}
      {canChange && (
        <View style={opsStyles.actions}>
          <Button
            title={isActive ? 'Issue new link' : 'Issue guest link'}
            variant="accent"
            // Until it is known whether the guest has a link, nobody could be asked about ending it.
            disabled={write.isBusy || (access.data === undefined && !access.isError)}
            loading={write.isSending}
            onPress={issue}
          />
          {isActive && (
            <Button
              title="Revoke"
              variant="danger"
              disabled={write.isBusy}
              loading={write.isSending}
              onPress={revoke}
            />
          )}
        </View>
      )}
    </Section>
  );
}

const validity = ({ expiresAt, lastUsedAt }: GuestAccess) =>
  `Valid until ${dayAndTime(expiresAt)} · ${lastUsedAt ? `last opened ${dayAndTime(lastUsedAt)}` : 'not opened yet'}`;

interface ShownLinkProps {
  link: string;
  onLayout: () => void;
  onShare: () => void;
  onDone: () => void;
}

function ShownLink({ link, onLayout, onShare, onDone }: ShownLinkProps) {
  const [isFull, setIsFull] = useState(false);
  const { width, height } = useWindowDimensions();
  const open = () => setIsFull(true);
  const close = () => setIsFull(false);
  const where = opensInApp(link)
    ? '; it opens the Talvor Razedo app if they have it, otherwise the browser'
    : '';
  return (
    <View style={styles.shown}>
      <Pressable role="button" aria-label="Show the QR code full screen" onLayout={onLayout} onPress={open}>
        <QrCode
          value={link}
          size={240}
          accessibilityLabel="Guest app QR code"
          fallbackText="Couldn’t draw the QR. Use Share link instead."
        />
      </Pressable>
      <Text style={[styles.text, styles.centred]}>
        {`Let the guest scan it with their phone camera${where}. Shown only now and hidden after 10 minutes or when you leave the app; issue a new one if it gets lost.`}
      </Text>
      <View style={[opsStyles.actions, styles.buttons]}>
        <Button title="Full screen" variant="secondary" onPress={open} />
        <Button title="Share link" variant="secondary" onPress={onShare} />
        <Button title="Done" variant="accent" onPress={onDone} />
      </View>
      <Modal visible={isFull} animationType={usePanelAnimation(isFull)} onRequestClose={close}>
        <Pressable
          role="button"
          aria-label="Close the full-screen QR code"
          onPress={close}
          style={styles.full}
        >
          <QrCode
            value={link}
            size={Math.min(width, height) - 32}
            accessibilityLabel="Guest app QR code, full screen"
          />
          <Text style={[styles.text, styles.centred]}>
            Turn the screen brightness up if the camera struggles. Tap anywhere to close.
          </Text>
        </Pressable>
      </Modal>
    </View>
  );
}

const styles = StyleSheet.create({
  text: { fontSize: 14, lineHeight: 20, color: THEME.colors.textSecondary, marginBottom: 6 },
  centred: { textAlign: 'center' },
  shown: { gap: 8, marginTop: 8 },
  buttons: { justifyContent: 'center', marginTop: 0 },
  full: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 16,
    padding: 16,
    backgroundColor: '#FFFFFF',
  },
});

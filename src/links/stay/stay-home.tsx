import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { apiError } from '@/core/api/api-error';
import { ask } from '@/core/device/ask';
import { openUrl } from '@/core/device/links';
import { SubmitButton } from '@/core/form/submit-button';
import { money, shortDate } from '@/core/format/display';
import { phoneLink, safeHttpsUrl } from '@/core/format/outside-links';
import { refreshFailure } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { Card, CARD_LOOK } from '@/core/ui/cards/card';
import { FactRow } from '@/core/ui/cards/fact-row';
import { Notice } from '@/core/ui/cards/notice';
import { Section } from '@/core/ui/cards/section';
import { heading } from '@/core/ui/screen/heading';
import { LinkLoadError } from '@/core/ui/screen/load-error';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { Icon, type IconName } from '../icon';
import { GUEST_KEY, useGuestQuery, useGuestStay } from './open-stay';
import type { StayFrame } from './stay-frame';
import type { GuestPortalStay } from './stay-records';
import { hasBalance, hasCheckedOut, type StayTab } from './stay-rules';
import { guestStayService } from './stay-service';

interface StayHomeProps {
  frame: StayFrame;
  query: Reading<GuestPortalStay>;
  me: GuestPortalStay;
  onTab: (tab: StayTab) => void;
}

export function StayHome({ frame, query, me, onTab }: StayHomeProps) {
  const { hotel, stay, info } = me;
  const firstName = stay.guestName.split(' ')[0];
  const reviewUrl = safeHttpsUrl(me.reviewUrl);
  const phone = phoneLink(hotel.phone);
  const facts = Object.entries(info);

  return (
    <OpsScreen
      {...frame}
      notice={refreshFailure(query, 'Could not refresh your stay', LinkLoadError)}
      {...usePull(query.refetch)}
    >
      <Text {...heading(2)} style={styles.hello}>
        {firstName ? `Hello, ${firstName}` : 'Hello'}
      </Text>
      {(!!stay.roomNumber || me.features.bill) && <AtAGlance me={me} />}

      {!!reviewUrl && (
        <Card title="Thanks for staying with us!" style={styles.block}>
          <Text style={styles.text}>A short Google review helps other travellers find us.</Text>
          <Button title="Write a review" onPress={() => void openUrl(reviewUrl)} />
        </Card>
      )}

      {me.mode === 'in_house' ? (
        <Shortcuts features={me.features} onTab={onTab} />
      ) : hasCheckedOut(me) ? (
        <Notice
          title="You have checked out"
          message="Your bill stays here for a little while. Ordering and requests are closed."
        />
      ) : (
        <Notice title="There is more here once you have checked in" />
      )}

      <Section title="Your stay">
        <Card>
          {!hasCheckedOut(me) && (
            <Text style={styles.checkOut}>
              {`Check-out by ${hotel.checkOutTime || '—'} on ${shortDate(stay.departureDate)}`}
            </Text>
          )}
          {!!hotel.address && <Text style={styles.text}>{hotel.address}</Text>}
          {!!phone && (
            <Button
              title={`Call the front desk (${hotel.phone})`}
              variant="secondary"
              size="sm"
              onPress={() => void openUrl(phone)}
            />
          )}
        </Card>
      </Section>

      {facts.length > 0 && (
        <Section title="Good to know">
          <Card>
            {facts.map(([label, value]) => (
              <FactRow key={label} label={label} value={value} whole selectable />
            ))}
          </Card>
        </Section>
      )}

      {me.features.expressCheckout && <ExpressCheckOut query={query} me={me} />}
      <RemoveStay />
    </OpsScreen>
  );
}

/** The two things that a guest looks for: the room and what there is to pay. */
function AtAGlance({ me }: { me: GuestPortalStay }) {
  const bill = useGuestQuery('bill', guestStayService.bill, {
    enabled: !!me.features.bill,
    refetchInterval: 30_000,
  });
  const { roomNumber } = me.stay;
  const folio = me.features.bill ? bill.data?.folio : null;
  const owes = !!bill.data && hasBalance(bill.data);
  return (
    <View style={styles.glance}>
      {!!roomNumber && (
        <View accessible style={styles.figure}>
          <Text style={styles.figureLabel}>Room</Text>
          <Text style={styles.figureValue}>{roomNumber}</Text>
        </View>
      )}
      {!!folio && (
        <View accessible style={[styles.figure, !!roomNumber && styles.right]}>
          <Text style={styles.figureLabel}>{hasCheckedOut(me) ? 'To pay' : 'To pay so far'}</Text>
          <Text adjustsFontSizeToFit numberOfLines={1} style={styles.figureValue}>
            {owes ? money(folio.balance, folio.currency) : 'Nothing'}
          </Text>
        </View>
      )}
    </View>
  );
}

const SHORTCUTS = [
  { feature: 'ordering', tab: 'order', title: 'Order food', icon: 'restaurant' },
  { feature: 'requests', tab: 'requests', title: 'Housekeeping', icon: 'sparkles' },
  { feature: 'bill', tab: 'bill', title: 'My bill', icon: 'receipt' },
] as const satisfies {
  feature: keyof GuestPortalStay['features'];
  tab: StayTab;
  title: string;
  icon: IconName;
}[];

function Shortcuts({ features, onTab }: Pick<GuestPortalStay, 'features'> & Pick<StayHomeProps, 'onTab'>) {
  const offered = SHORTCUTS.filter(({ feature }) => features[feature]);
  if (offered.length === 0) return null;
  return (
    <View style={styles.shortcuts}>
      {offered.map(({ tab, title, icon }) => (
        <Pressable
          key={tab}
          role="button"
          aria-label={title}
          onPress={() => onTab(tab)}
          style={({ pressed }) => [styles.shortcut, pressed && styles.pressed]}
        >
          <Icon name={icon} size={30} color={THEME.colors.accentHover} />
          <Text
            numberOfLines={1}
            adjustsFontSizeToFit
            maxFontSizeMultiplier={1.3}
            style={styles.shortcutTitle}
          >
            {title}
          </Text>
        </Pressable>
      ))}
    </View>
  );
}

function ExpressCheckOut({ query, me }: Pick<StayHomeProps, 'query' | 'me'>) {
  const { call } = useGuestStay();
  const cache = useQueryClient();
  const write = useRecordWrites(query, () => cache.invalidateQueries({ queryKey: [GUEST_KEY] }))('');
  const [isSent, setIsSent] = useState(false);
  const [reply, setReply] = useState<string>();

  const leave = () =>
    write.run(() => call(guestStayService.requestCheckout), {
      question: {
        title: 'Express check-out',
        message: 'Let the front desk know you are leaving? They will prepare your invoice.',
        cancelLabel: 'Not yet',
        confirmLabel: 'I’m checking out',
      },
      failed: (failure) => apiError(failure),
      isDone: ({ stay }) => stay.checkoutRequested,
      onDone(sent) {
        setIsSent(true);
        setReply(sent?.message);
      },
    });

  return (
    <Section title="Express check-out">
      {isSent || me.stay.checkoutRequested ? (
        <Text accessibilityLiveRegion="polite" style={styles.sent}>
          {reply || 'The front desk knows you are leaving. See you again!'}
        </Text>
      ) : (
        <Card>
          <Text style={styles.text}>
            Let the front desk know you are leaving; they will prepare your invoice. Any balance is settled at
            the desk.
          </Text>
          <SubmitButton
            form={{ submission: write }}
            title="I’m checking out"
            variant="accent"
            onPress={leave}
          />
        </Card>
      )}
    </Section>
  );
}

function RemoveStay() {
  const { leave } = useGuestStay();
  async function remove() {
    const isSure = await ask({
      title: 'Remove this stay?',
      message: 'The link is removed from this phone. You will need the QR code or link again to reopen it.',
      cancelLabel: 'Keep',
      confirmLabel: 'Remove',
      destructive: true,
    });
    if (isSure) await leave();
  }
  return (
    <Button
      title="Remove this stay from my phone"
      variant="outline"
      size="sm"
      onPress={() => void remove()}
    />
  );
}

const styles = StyleSheet.create({
  hello: { ...THEME.typography.title, fontSize: 26, marginBottom: 12 },
  text: { ...THEME.typography.body, fontSize: 15, lineHeight: 22 },
  block: { marginBottom: THEME.spacing.md },
  glance: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: THEME.spacing.md,
    padding: THEME.spacing.md,
    marginBottom: THEME.spacing.md,
    borderRadius: THEME.borderRadius.lg,
    backgroundColor: THEME.colors.primary,
  },
  figure: { flexGrow: 1 },
  right: { alignItems: 'flex-end' },
  figureLabel: { fontSize: 13, lineHeight: 18, color: THEME.colors.borderDark },
  figureValue: {
    fontSize: 28,
    lineHeight: 36,
    fontWeight: '700',
    fontVariant: ['tabular-nums'],
    color: THEME.colors.textInverse,
  },
  shortcuts: { flexDirection: 'row', gap: THEME.spacing.sm, marginBottom: THEME.spacing.lg },
  shortcut: {
    ...CARD_LOOK,
    flex: 1,
    minHeight: 96,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingVertical: 12,
    paddingHorizontal: 4,
  },
  pressed: { backgroundColor: THEME.colors.surfaceSubtle },
  shortcutTitle: { fontSize: 13, fontWeight: '700', textAlign: 'center', color: THEME.colors.text },
  checkOut: { fontSize: 17, lineHeight: 24, fontWeight: '700', color: THEME.colors.text },
  sent: { fontSize: 16, lineHeight: 23, fontWeight: '600', color: TONE_COLORS.success.text },
});

import { useRouter } from 'expo-router';
import {
  useEffect,
  useEffectEvent,
  useRef,
  useState,
  type ComponentProps,
  type PropsWithChildren,
} from 'react';
import { StyleSheet, View, type ScrollView } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { PERMS } from '@/core/domain/operations/ops-permissions';
import { isUuid } from '@/core/domain/uuid';
import { dayAndTime, guestBalance, money } from '@/core/format/display';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { closeIfFree } from '@/core/navigation/use-stay-while';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import type { Stay } from '@/ops/core/records/stay';
import { AssignPanel } from '@/ops/front-office/desk/assign-panel';
import { CheckInPanel } from '@/ops/front-office/desk/check-in-panel';
import { CheckOutPanel } from '@/ops/front-office/desk/check-out-panel';
import { stayQuery } from '@/ops/front-office/desk/desk-queries';
import { PaymentPanel, usePaymentWaits } from '@/ops/front-office/desk/payment-panel';
import { GuestBlock, GuestRequests } from '@/ops/front-office/desk/stay-guest';
import { creditText, guestOwes } from '@/ops/front-office/desk/stay-rules';
import { StaySummary } from '@/ops/front-office/desk/stay-summary';
import { GuestAccessPanel } from '@/ops/front-office/guest-links/guest-access-panel';

const PANELS = {
  assign: { Panel: AssignPanel, done: () => 'Room assigned' },
  checkIn: { Panel: CheckInPanel, done: (guest: string) => `${guest} checked in` },
  payment: { Panel: PaymentPanel, done: () => 'Payment recorded' },
  checkOut: { Panel: CheckOutPanel, done: (guest: string) => `${guest} checked out` },
};
type PanelName = keyof typeof PANELS;

const FAILED = 'Could not load this stay';

export default function StayScreen() {
  const { stayId } = useRouteTexts();
  return (
    <OpsGate screen="stay">
      {isUuid(stayId) ? (
        <StayDesk key={stayId} stayId={stayId} />
      ) : (
        <OpsScreen title="Stay">
          <Notice tone="danger" title="This link is not valid" />
        </OpsScreen>
      )}
    </OpsGate>
  );
}

/** One room of one booking, from the assigned room to the check-out. */
function StayDesk({ stayId }: { stayId: string }) {
  const router = useRouter();
  const query = useCurrentQuery(stayQuery(useOpenProperty(), stayId));
  const [openPanel, setOpenPanel] = useState<PanelName | null>(null);
  const scroller = useRef<ScrollView>(null);
  const actionsTop = useRef(0);

  function finish(name: PanelName) {
    setOpenPanel(null);
    showAlert('Done', PANELS[name].done(query.data?.guestName || 'Guest'));
    if (name !== 'checkOut') return;
    // A notification opens this screen with nothing below it.
    if (router.canGoBack()) router.back();
    else router.replace('/(ops)/front-desk');
  }

  const { Panel } = openPanel ? PANELS[openPanel] : {};
  return (
    <OpsScreen
      title={query.data?.guestName || 'Stay'}
      subtitle={query.data?.booking?.reference}
      notice={refreshFailure(query, FAILED)}
      scrollRef={scroller}
      {...usePull(query.refetch)}
    >
      <Loaded query={query} failed={FAILED} quiet>
        {(stay) => (
          <>
            <StaySummary stay={stay} />
            <ExpressCheckOut stay={stay} />
            <View onLayout={({ nativeEvent }) => (actionsTop.current = nativeEvent.layout.y)}>
              <StayActions
                stay={stay}
                openPanel={openPanel}
                onPress={(name) => {
                  closeIfFree(() => setOpenPanel(name === openPanel ? null : name));
                }}
              />
            </View>
            {Panel && openPanel && (
              <Loaded key={openPanel} query={query} failed={FAILED} afresh quiet>
                {(current) => (
                  <ScrolledTo onShown={() => scroller.current?.scrollTo({ y: actionsTop.current })}>
                    <Panel query={query} stay={current} onDone={() => finish(openPanel)} />
                  </ScrolledTo>
                )}
              </Loaded>
            )}
            <GuestRequests stay={stay} />
            <GuestBlock stay={stay} />
            <GuestAccessPanel stay={stay} onQrCode={() => scroller.current?.scrollToEnd()} />
          </>
        )}
      </Loaded>
    </OpsScreen>
  );
}

function ScrolledTo({ onShown, children }: PropsWithChildren<{ onShown: () => void }>) {
  const show = useEffectEvent(onShown);
  useEffect(() => show(), []);
  return children;
}

function ExpressCheckOut({ stay }: { stay: Stay }) {
  const { status, checkoutRequestedAt, folios, booking } = stay;
  if (status !== 'checked_in' || !checkoutRequestedAt) return null;
  const bill = guestOwes(stay)
    ? `Collect ${money(guestBalance(folios), booking?.currency)} before check-out.`
    : (creditText(stay) ?? 'The bill is settled.');
  return (
    <Notice
      tone="warning"
      title="Guest is checking out"
      message={`Tapped “I’m checking out” in the guest app at ${dayAndTime(checkoutRequestedAt)}. ${bill}`}
    />
  );
}

interface StayActionsProps {
  stay: Stay;
  openPanel: PanelName | null;
  onPress: (panel: PanelName) => void;
}

/** What the desk can do next. */
function StayActions({ stay, openPanel, onPress }: StayActionsProps) {
  const { can } = useOpenProperty();
  const paymentWaits = usePaymentWaits(stay.id);
  const { status, booking } = stay;
  const isReserved = status === 'reserved';
  const mayArrive = booking?.checkInAllowed === true;

  const action = (
    panel: PanelName,
    title: string,
    look: Pick<ComponentProps<typeof Button>, 'variant' | 'disabled'>,
  ) => {
    const isOpen = panel === openPanel;
    // The panel has a button of the same name, which does it.
    const closes = isOpen && (panel === 'checkIn' || panel === 'checkOut');
    return (
      <Button
        title={closes ? 'Close' : title}
        accessibilityLabel={closes ? `Close “${title}”` : title}
        {...look}
        {...(isOpen && { variant: 'outline' })}
        style={styles.action}
        onPress={() => onPress(panel)}
      />
    );
  };

  return (
    <>
      {can(PERMS.FRONTDESK_OPERATE) && (
        <View style={styles.actions}>
          {isReserved && (
            <>
              {action('assign', stay.room ? 'Change room' : 'Assign room', { variant: 'secondary' })}
              {action('checkIn', 'Check in', { variant: 'accent', disabled: !mayArrive })}
            </>
          )}
          {status === 'checked_in' && (
            <>
              {can(PERMS.FOLIO_POST) &&
                (guestOwes(stay) || paymentWaits) &&
                action('payment', 'Take payment', { variant: 'secondary' })}
              {action('checkOut', 'Check out', { variant: 'primary' })}
            </>
          )}
        </View>
      )}
      {isReserved && !mayArrive && (
        <Notice
          tone="danger"
          title={`This booking is ${booking?.status || 'not confirmed'}`}
          message="It must be confirmed (or pay at hotel) before check-in. The hotelier confirms it under Reservations."
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginBottom: THEME.spacing.md },
  action: { flexGrow: 1, flexBasis: 140, paddingHorizontal: 12 },
});

import { useState } from 'react';
import { shortDate } from '@/core/format/display';
import { Loaded } from '@/core/query/loaded';
import { LinkLoadError } from '@/core/ui/screen/load-error';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { BillTab } from './bill-tab';
import { OrderTab } from './dining/order-tab';
import { useGuestQuery } from './open-stay';
import { RequestsTab } from './requests-tab';
import type { StayFrame } from './stay-frame';
import { StayHome } from './stay-home';
import type { GuestPortalStay } from './stay-records';
import { hasCheckedOut, stayTabs, type StayTab } from './stay-rules';
import { guestStayService } from './stay-service';
import { StayTabBar } from './stay-tab-bar';

export function StayApp() {
  const me = useGuestQuery('me', guestStayService.me, { refetchInterval: 60_000 });
  const [chosen, setChosen] = useState<StayTab>('home');

  if (!me.data) {
    return (
      <OpsScreen title="Your stay">
        <Loaded
          query={me}
          failed="Could not open your stay"
          loading="Opening your stay…"
          Failure={LinkLoadError}
        >
          {() => null}
        </Loaded>
      </OpsScreen>
    );
  }

  const tabs = stayTabs(me.data);
  // The hotel can turn one off at any time.
  const tab = tabs.includes(chosen) ? chosen : 'home';
  const frame: StayFrame = {
    title: me.data.hotel.name || 'Your stay',
    subtitle: stayLine(me.data),
    footer: tabs.length > 1 && <StayTabBar tabs={tabs} tab={tab} onTab={setChosen} />,
  };
  if (tab === 'order') return <OrderTab frame={frame} />;
  if (tab === 'requests') return <RequestsTab frame={frame} />;
  if (tab === 'bill') return <BillTab frame={frame} isOver={hasCheckedOut(me.data)} />;
  return <StayHome frame={frame} query={me} me={me.data} onTab={setChosen} />;
}

function stayLine(me: GuestPortalStay): string {
  const { roomNumber, arrivalDate, departureDate } = me.stay;
  const parts = [
    roomNumber && `Room ${roomNumber}`,
    `${shortDate(arrivalDate)} → ${shortDate(departureDate)}`,
    hasCheckedOut(me) && 'Checked out',
  ];
  return parts.filter(Boolean).join(' · ');
}

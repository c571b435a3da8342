import { useRef, useState } from 'react';
import type { ScrollView } from 'react-native';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { usePull } from '@/core/query/use-pull';
import { Notice } from '@/core/ui/cards/notice';
import { NameChips } from '@/core/ui/fields/name-chips';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { BulkRatesTab, useBulkRates } from '@/inventory/admin/bulk-rates-tab';
import { CalendarGridTab, useCalendarGrid } from '@/inventory/admin/calendar-grid-tab';
import { LiveStatusTab, useLiveStatus } from '@/inventory/admin/live-status-tab';
import { PolicyRulesTab } from '@/inventory/admin/policy-rules-tab';
import { useAdminHotel } from '@/inventory/admin/use-admin-hotel';
import { TabBar } from '@/inventory/tab-bar';

const TABS = [
  { value: 'calendar', label: 'Calendar Grid' },
  { value: 'availability', label: 'Live Status' },
  { value: 'bulk', label: 'Bulk Rates' },
  { value: 'policy-rules', label: 'Policy Rules' },
] as const;

type Tab = (typeof TABS)[number]['value'];

export default function AdminInventoryScreen() {
  const { hotels, hotel, choose } = useAdminHotel(useRouteTexts().hotelId);
  const [tab, setTab] = useState<Tab>('calendar');
  const body = useRef<ScrollView>(null);
  const grid = useCalendarGrid(hotel, tab === 'calendar');
  const status = useLiveStatus(hotel, tab === 'availability');
  const bulk = useBulkRates(hotel);
  const openTab = (next: Tab) => {
    setTab(next);
    body.current?.scrollTo({ y: 0, animated: false });
  };

  return (
    <OpsScreen
      title="Admin Inventory & Policies"
      subtitle="Manage calendars, rates & policies across all hotels"
      wide={tab === 'calendar'}
      scrollRef={body}
      top={
        <>
          <NameChips
            // The chosen one may be out of the row's sight, and a change must not go to another hotel.
            label={['Select Property:', hotel.record?.name].filter(Boolean).join(' ')}
            of={hotels.data ?? []}
            chosenId={hotel.id}
            onChoose={choose}
          />
          <TabBar tabs={TABS} value={tab} onChange={openTab} />
        </>
      }
      notice={
        <>
          {(!hotel.id || hotels.isError) && (
            <Loaded query={hotels} failed="Could not load the hotels">
              {(list) => list.length === 0 && <Notice title="There are no hotels yet." />}
            </Loaded>
          )}
          {(tab === 'calendar' && refreshFailure(grid.calendar, 'Could not refresh the calendar')) ||
            refreshFailure(hotel.rooms, 'Could not refresh the room categories')}
        </>
      }
      {...usePull(hotel.refresh)}
    >
      {hotel.id !== '' && (
        <>
          {tab === 'calendar' && <CalendarGridTab hotel={hotel} state={grid} />}
          {tab === 'availability' && <LiveStatusTab hotel={hotel} state={status} />}
          {tab === 'bulk' && <BulkRatesTab hotel={hotel} state={bulk} />}
          {tab === 'policy-rules' && <PolicyRulesTab key={hotel.id} hotel={hotel} />}
        </>
      )}
    </OpsScreen>
  );
}

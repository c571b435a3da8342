import { useRef, useState, type ReactNode } from 'react';
import type { ScrollView } from 'react-native';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { getDefaultCheckInDate } from '@/core/format/dates';
import { refreshFailure } from '@/core/query/loaded';
import { together } from '@/core/query/reading';
import { usePull } from '@/core/query/use-pull';
import { NameChips } from '@/core/ui/fields/name-chips';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { EXTRANET_INVENTORY_API, type InventoryApi } from '../inventory-api';
import { TabBar } from '../tab-bar';
import { AvailabilityTab, useAvailability } from './availability-tab';
import { BulkEditTab, useBulkEdit } from './bulk-edit-tab';
import { CalendarTab, useCalendar } from './calendar-tab';
import { PoliciesTab } from './policies-tab';
import { usePolicyTester } from './policy-tester';
import { useWorkspaceHotel } from './use-workspace-hotel';

const TABS = [
  { value: 'availability', label: 'Availability' },
  { value: 'calendar', label: 'Calendar' },
  { value: 'bulk', label: 'Bulk Edit' },
  { value: 'policies', label: 'Policies' },
] as const;

type Tab = (typeof TABS)[number]['value'];

interface InventoryWorkspaceProps {
  /** Missing until they have been read. */
  hotels: readonly Pick<Hotel, 'id' | 'name'>[] | undefined;
  /** Empty while none is chosen. */
  selectedHotelId: string;
  onHotelChange: (hotelId: string) => void;
  api?: InventoryApi;
  /** False shows everything and changes nothing. */
  canManage?: boolean;
  /** The calendar's first day when the workspace opens; tomorrow when there is none. */
  matrixStart?: string;
  title?: string;
  subtitle?: string;
  banner?: ReactNode;
  /** What to say while there is no hotel, or that the hotels could not be read. */
  notice?: ReactNode;
}

/** Where a hotel's rooms for sale, nightly prices and date rules are read and changed. */
export function InventoryWorkspace({
  hotels,
  selectedHotelId,
  onHotelChange,
  api = EXTRANET_INVENTORY_API,
  canManage = true,
  matrixStart,
  title = 'Inventory Management',
  subtitle = 'Availability, calendar & rate overrides',
  banner,
  notice,
}: InventoryWorkspaceProps) {
  const [tab, setTab] = useState<Tab>('availability');
  const hotel = useWorkspaceHotel(selectedHotelId, api, canManage);
  const availability = useAvailability(hotel, tab === 'availability');
  const calendar = useCalendar(hotel, tab === 'calendar', matrixStart || getDefaultCheckInDate());
  const bulkEdit = useBulkEdit(hotel);
  const tester = usePolicyTester(hotel);
  const body = useRef<ScrollView>(null);
  const openTab = (next: Tab) => {
    setTab(next);
    body.current?.scrollTo({ y: 0, animated: false });
  };

  return (
    <OpsScreen
      title={title}
      subtitle={subtitle}
      wide={tab === 'calendar'}
      scrollRef={body}
      top={
        <>
          {banner}
          {hotels && hotels.length > 1 && (
            <NameChips of={hotels} chosenId={selectedHotelId} onChoose={onHotelChange} />
          )}
          <TabBar
            tabs={TABS.filter(({ value }) => canManage || value !== 'bulk')}
            value={tab}
            onChange={openTab}
          />
        </>
      }
      notice={
        <>
          {notice}
          {(tab === 'calendar' && refreshFailure(calendar.calendar, 'Could not refresh the calendar')) ||
            refreshFailure(
              together(hotel.rooms, hotel.plans, hotel.rules),
              'Could not refresh the rooms and rules',
            )}
        </>
      }
      {...usePull(hotel.refresh)}
    >
      {/* Until there is a hotel to ask about, the notice tells how it stands. */}
      {(hotel.id || hotels) && (
        <>
          {tab === 'availability' && <AvailabilityTab hotel={hotel} state={availability} />}
          {tab === 'calendar' && <CalendarTab hotel={hotel} state={calendar} />}
          {tab === 'bulk' && canManage && <BulkEditTab hotel={hotel} state={bulkEdit} />}
          {tab === 'policies' && <PoliciesTab key={hotel.id} hotel={hotel} tester={tester} />}
        </>
      )}
    </OpsScreen>
  );
}

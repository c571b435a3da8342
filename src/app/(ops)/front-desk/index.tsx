import { useQueryClient } from '@tanstack/react-query';
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { PERMS } from '@/core/domain/operations/ops-permissions';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery, useLiveQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { SearchLine } from '@/core/ui/fields/search-line';
import { Segmented } from '@/core/ui/fields/segmented';
import { THEME } from '@/core/ui/theme';
import { otherDay } from '@/ops/core/business-day-rules';
import { OpsGate } from '@/ops/core/ops-gate';
import { useFreshContext, useOpenProperty } from '@/ops/core/ops-provider';
import { deskListQuery } from '@/ops/core/ops-queries';
import { BookingGroupCard, StayCard } from '@/ops/front-office/board/board-cards';
import { byBooking } from '@/ops/front-office/board/board-rules';
import { tabCount } from '@/ops/front-office/board/tab-count';
import { staySearchQuery } from '@/ops/front-office/desk/desk-queries';

type Tab = 'arrivals' | 'inHouse' | 'departures' | 'search';

const POLL = 30;

export default function FrontDeskScreen() {
  return (
    <OpsGate screen="front-desk">
      <Board />
    </OpsGate>
  );
}

/** The day's guests: who comes, who is here, who goes. */
function Board() {
  useFreshContext();
  const open = useOpenProperty();
  const router = useRouter();
  const queryClient = useQueryClient();
  const [tab, setTab] = useState<Tab>(useRouteTexts().tab === 'departures' ? 'departures' : 'arrivals');
  const [searched, setSearched] = useState('');
  const search = staySearchQuery(open, searched);
  const lists = {
    arrivals: useLiveQuery(deskListQuery(open, 'arrivals'), POLL),
    inHouse: useLiveQuery(deskListQuery(open, 'in-house'), POLL),
    departures: useLiveQuery(deskListQuery(open, 'departures'), POLL),
    search: useCurrentQuery(search),
  };
  const { arrivals, inHouse, departures } = lists;
  const day = otherDay(open.context);
  const empty: Record<Tab, string> = {
    arrivals: `No arrivals ${day ?? 'today'}`,
    inHouse: 'Nobody in house',
    departures: day ? `No departures due ${day}` : 'No departures due',
    search: 'No matching reservation',
  };
  const shown = lists[tab];
  const stays = shown.data;
  const groups = tab === 'arrivals' ? stays && byBooking(stays) : stays?.map((stay) => [stay]);
  const pending = arrivals.data?.filter(({ status }) => status === 'reserved');

  function searchFor(text: string) {
    const term = text.trim();
    // The same words again ask again.
    if (term === searched) void queryClient.resetQueries({ queryKey: search.queryKey });
    setSearched(term);
    setTab('search');
  }

  return (
    <LoadedList
      query={shown}
      failed="Could not load"
      title="Front desk"
      subtitle={open.property.name}
      top={
        <>
          <SearchLine
            label="Search reservations"
            placeholder="Booking ref, guest name, phone or email"
            minLength={2}
            maxLength={100}
            onSearch={searchFor}
          />
          <Segmented
            options={[
              { value: 'arrivals', label: `Arrivals${tabCount(arrivals, pending?.length)}` },
              { value: 'inHouse', label: `In house${tabCount(inHouse, inHouse.data?.length)}` },
              { value: 'departures', label: `Departures${tabCount(departures, departures.data?.length)}` },
              ...(searched ? [{ value: 'search' as const, label: 'Results' }] : []),
            ]}
            value={tab}
            onChange={setTab}
          />
        </>
      }
      head={
        open.can(PERMS.FRONTDESK_OPERATE) && (
          <Button
            title="Walk-in / new reservation"
            variant="outline"
            size="sm"
            style={styles.walkIn}
            onPress={() => router.navigate('/(ops)/front-desk/new')}
          />
        )
      }
      items={groups}
      listKey={`${tab} ${searched}`}
      keyOf={(group) => group[0]?.id ?? ''}
      columnWidth={320}
      renderItem={(group) =>
        group.length > 1 || !group[0] ? (
          <BookingGroupCard stays={group} />
        ) : (
          <StayCard stay={group[0]} businessDate={open.context.businessDate} />
        )
      }
      empty={<Notice title={empty[tab]} />}
    />
  );
}

const styles = StyleSheet.create({
  walkIn: { alignSelf: 'flex-start', marginBottom: THEME.spacing.md },
});

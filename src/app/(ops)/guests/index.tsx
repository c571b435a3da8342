import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { shortDate } from '@/core/format/display';
import { counted, personName } from '@/core/format/words';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePager } from '@/core/query/use-pager';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { SearchLine } from '@/core/ui/fields/search-line';
import { Loading } from '@/core/ui/screen/loading';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { Pager } from '@/core/ui/screen/pager';
import { THEME } from '@/core/ui/theme';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { opsService } from '@/ops/core/ops-service';
import type { GuestProfile } from '@/ops/core/records/guest';
import { CaptionRow } from '@/ops/front-office/caption-row';
import { guestBadges, GUESTS_PAGE_SIZE, guestSearchTerm } from '@/ops/front-office/guests/guest-rules';

export default function GuestsScreen() {
  return (
    <OpsGate screen="guests">
      <Guests />
    </OpsGate>
  );
}

/** Everybody who has booked or stayed at the property. */
function Guests() {
  const { propertyId, property, keyFor } = useOpenProperty();
  const router = useRouter();
  const [term, setTerm] = useState('');
  const [page, setPage] = useState(1);
  const guests = useCurrentQuery({
    queryKey: keyFor('guests', term, page),
    queryFn: () => opsService.guests(propertyId, term, page),
  });
  const total = guests.data?.total;
  const pager = usePager(page, setPage, total, GUESTS_PAGE_SIZE);

  function searchFor(text: string) {
    const next = guestSearchTerm(text);
    // The same search again is a question too: a colleague may have recorded the guest since.
    if (next === term && page === 1) void guests.refetch();
    setTerm(next);
    setPage(1);
  }

  return (
    <LoadedList
      query={guests}
      failed="Could not load guests"
      title="Guests"
      subtitle={total === undefined ? property.name : counted(total, 'profile')}
      top={
        <SearchLine
          label="Search guests"
          placeholder="Name, email or phone"
          maxLength={100}
          onSearch={searchFor}
        />
      }
      items={guests.data?.data}
      keyOf={({ id }) => id}
      listKey={`${term} ${page}`}
      renderItem={(guest) => (
        <GuestCard
          guest={guest}
          onPress={() =>
            router.navigate({ pathname: '/(ops)/guests/profile', params: { guestId: guest.id } })
          }
        />
      )}
      empty={
        guests.isFetching ? (
          <Loading />
        ) : term ? (
          <Notice title="No guests match" />
        ) : (
          <Notice
            title="No guests yet"
            message="Profiles are created automatically from bookings and at check-in."
          />
        )
      }
      foot={pager && <Pager {...pager} />}
    />
  );
}

function GuestCard({ guest, onPress }: { guest: GuestProfile; onPress: () => void }) {
  const name = personName(guest);
  const contact = [guest.phone, guest.email, guest.nationality].filter(Boolean).join(' · ');
  const badges = guestBadges(guest, 'Form C');
  return (
    <RecordCard
      title={guest.isVip ? `${name} ★` : name}
      right={<Text style={styles.stays}>{counted(guest.totalStays, 'stay')}</Text>}
      spokenLabel={name}
      onPress={onPress}
    >
      <CaptionRow
        text={contact || 'No contact details'}
        right={guest.lastStayAt && `last ${shortDate(guest.lastStayAt)}`}
      />
      {badges.length > 0 && (
        <View style={opsStyles.wrap}>
          {badges.map((badge) => (
            <Pill key={badge.text} {...badge} />
          ))}
        </View>
      )}
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  stays: { fontSize: 14, lineHeight: 21, color: THEME.colors.text, textAlign: 'right' },
});

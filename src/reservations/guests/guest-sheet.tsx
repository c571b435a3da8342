import { StyleSheet, Text, View } from 'react-native';
import type { Booking } from '@/core/domain/bookings/booking';
import { label, money, shortDate } from '@/core/format/display';
import { Button } from '@/core/ui/button';
import { FactRow } from '@/core/ui/cards/fact-row';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { Sheet } from '@/core/ui/screen/sheet';
import { overviewTone } from '../bookings/booking-rules';
import { averageText, fullName, spendText, type GuestDirectoryEntry } from './guest-rules';

interface GuestSheetProps {
  guest: GuestDirectoryEntry;
  onOpenBooking: (id: string) => void;
  onClose: () => void;
}

/** All that the hotel knows of a guest, with their stays. */
export function GuestSheet({ guest, onOpenBooking, onClose }: GuestSheetProps) {
  const { visits } = guest;
  const wishes = visits[0]?.specialRequests;
  const facts: [string, string | null][] = [
    ['Email', guest.email],
    ['Phone', guest.phone],
    ['Nationality', guest.nationality],
    ['Passport / ID', guest.passportNo],
    ['First stay', shortDate(guest.firstStay)],
    ['Last stay', shortDate(guest.lastStay)],
    ['Average per booking', averageText(guest)],
  ];
  return (
    <Sheet
      visible
      title={fullName(guest) || 'Guest'}
      subtitle={`${visits.length} booking(s) · ${spendText(guest)}`}
      onClose={onClose}
      footer={<Button title="Close" variant="secondary" onPress={onClose} />}
    >
      <View style={styles.facts}>
        {facts.map(([name, value]) => value && <FactRow key={name} label={name} value={value} whole />)}
      </View>
      <Text style={opsStyles.label}>Booking history</Text>
      {visits.map((visit) => (
        <VisitCard key={visit.id} visit={visit} onPress={() => onOpenBooking(visit.id)} />
      ))}
      {!!wishes && <Notice tone="warning" title="Latest special request" message={wishes} />}
    </Sheet>
  );
}

function VisitCard({ visit, onPress }: { visit: Booking; onPress: () => void }) {
  const place = [visit.room.roomType || visit.roomType, visit.hotel.name || visit.hotelName];
  return (
    <RecordCard
      title={visit.bookingReference || 'Booking'}
      caption={place.filter(Boolean).join(' · ')}
      right={money(visit.totalAmount, visit.currency)}
      onPress={onPress}
    >
      <View style={styles.dates}>
        <Text style={[opsStyles.line, styles.days]}>
          {shortDate(visit.checkInDate)} → {shortDate(visit.checkOutDate)}
        </Text>
        <Pill text={label(visit.status)} tone={overviewTone(visit.status)} />
      </View>
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  facts: { gap: 8, marginBottom: 16 },
  dates: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 6 },
  days: { flex: 1, marginTop: 0 },
});

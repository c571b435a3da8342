import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { refreshHotelPricingEverywhere } from '@/core/api/live-prices';
import {
  collectedOf,
  emptyRoomLine,
  formIssue,
  hasAgreedPrices,
  istToday,
  MAX_ROOM_LINES,
  nightsBetween,
  type OfflineResult,
  type RackPrefill,
  type RoomLine,
} from '@/core/domain/bookings/offline-booking';
import type { Hotel, RoomCategory } from '@/core/domain/hotels/hotel';
import { SubmitButton } from '@/core/form/submit-button';
import { useKeyedForm } from '@/core/form/use-keyed-form';
import { money } from '@/core/format/display';
import { useAgreed } from '@/core/query/agreed';
import { together } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Notice } from '@/core/ui/cards/notice';
import { Toggle } from '@/core/ui/fields/toggle';
import { AtFoot } from '@/core/ui/screen/at-foot';
import { Loading } from '@/core/ui/screen/loading';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { GuestCard } from './guest-card';
import {
  firstRoomFilled,
  isRackBooking,
  movedTo,
  priceObjection,
  startingForm,
  type OfflineMode,
} from './offline-form-rules';
import { offlineRoomsQuery, record } from './offline-queries';
import { PaymentCard } from './payment-card';
import { QuoteBreakdown } from './quote-breakdown';
import { RoomLineCard } from './room-line-card';
import { SourceCard } from './source-card';
import { StayCard } from './stay-card';
import { useOfflineQuote, type ShownQuote } from './use-offline-quote';

interface OfflineBookingFormProps {
  mode: OfflineMode;
  /** The open property at the front desk. */
  propertyId?: string;
  /** The hotels that a hotelier may record for. */
  hotels?: readonly Hotel[];
  /** The one of them that is chosen at first, if not the first. */
  firstHotelId?: string;
  /** Rooms chosen on the room rack. */
  prefill?: RackPrefill | null;
  /** Reads again whatever else shows bookings: after every attempt, as a refused one was made from an old picture. */
  refresh: () => unknown;
  onCreated: (result: OfflineResult, hotelId: string) => void;
}

const NO_HOTELS: readonly Hotel[] = [];
/** The form shows none: what does is read again by `refresh`. */
const NO_RECORD = together();

/** Records a booking that reached the property outside the app, priced by the server while it is typed. */
export function OfflineBookingForm({
  mode,
  propertyId,
  hotels = NO_HOTELS,
  firstHotelId = hotels[0]?.id,
  prefill = null,
  refresh,
  onCreated,
}: OfflineBookingFormProps) {
  const cache = useQueryClient();
  const [start, setStart] = useState(() => startingForm(propertyId ?? firstHotelId, prefill));
  const form = useKeyedForm(NO_RECORD, start, {
    target: ['offline-booking', mode, propertyId ?? ''],
    prefix: 'offline',
    failed: 'Could not record the booking',
    check: () => agreed(priceObjection),
    refresh() {
      void refreshHotelPricingEverywhere(cache, form.entries.hotelId);
      return refresh();
    },
    onDone: (result?: OfflineResult) => result && onCreated(result, form.entries.hotelId),
  });
  const { entries, edit, isLocked } = form;
  // A form left open overnight is for today's guest, but no date changes once somebody has begun.
  const today = istToday();
  if (!prefill && !isLocked && Object.keys(form.edited).length === 0 && start.checkInDate < today) {
    setStart({ ...start, ...movedTo(today, start) });
  }
  const rooms = useCurrentQuery(offlineRoomsQuery(entries.hotelId));
  useFirstRoom(rooms.data, isLocked ? null : entries.rooms, (filled) =>
    // What the form chooses by itself is nothing that leaving would lose.
    form.edited.rooms ? edit({ rooms: filled }) : setStart({ ...start, rooms: filled }),
  );
  const quote = useOfflineQuote(mode, propertyId, entries, isLocked);

  const isRack = isRackBooking(entries);
  const nights = nightsBetween(entries.checkInDate, entries.checkOutDate);
  const missing = formIssue(entries, quote.total);
  const agreed = useAgreed(quote.reading, !missing && quote.total !== null);
  const categoryName = (roomId: string) =>
    rooms.data?.find(({ id }) => id === roomId)?.roomType ??
    (prefill?.lines.find((line) => line.roomId === roomId)?.categoryName || 'Room');
  const changeLine = (key: string, change: Partial<RoomLine>) =>
    edit({ rooms: entries.rooms.map((line) => (line.key === key ? { ...line, ...change } : line)) });
  const source = <SourceCard form={form} startsClosed={isRack} />;

  return (
    <View style={styles.cards}>
      {!isRack && source}
      <StayCard form={form} hotels={hotels} categoryName={categoryName} />
      {entries.rooms.map((line, index) => (
        <RoomLineCard
          key={line.key}
          index={index}
          count={entries.rooms.length}
          line={line}
          rooms={rooms}
          categoryName={categoryName(line.roomId)}
          onChange={(change) => changeLine(line.key, change)}
          onRemove={() => edit({ rooms: entries.rooms.filter(({ key }) => key !== line.key) })}
          nights={nights}
          ratesIncludeTax={entries.ratesIncludeTax}
          currency={quote.currency}
          isLocked={isLocked}
        />
      ))}
      {!isRack && entries.rooms.length < MAX_ROOM_LINES && (
        <Button
          title="+ Add another room category"
          variant="outline"
          disabled={isLocked || !entries.hotelId}
          onPress={() => edit({ rooms: [...entries.rooms, emptyRoomLine()] })}
        />
      )}
      {entries.rooms.length > 1 && (
        <Text style={styles.hint}>
          Each room category is saved as its own booking, linked under one group reference, with the same
          guest and dates.
        </Text>
      )}
      {hasAgreedPrices(entries) && (
        <Card tone="warning">
          <Toggle
            label="Agreed prices include GST"
            hint={
              entries.ratesIncludeTax
                ? 'The guest pays exactly the agreed amount; GST is worked out of it.'
                : 'GST is added on top of the agreed prices.'
            }
            {...form.choice('ratesIncludeTax')}
          />
        </Card>
      )}
      <GuestCard form={form} />
      {isRack && source}
      <PaymentCard form={form} total={quote.total} />
      <Card title="Summary">
        <Price quote={quote} isSent={isLocked} collected={collectedOf(entries)} />
      </Card>
      <AtFoot>
        {!isLocked && !quote.issue && !!missing && <Text style={styles.missing}>{missing}</Text>}
        <SubmitButton
          form={form}
          title={
            quote.total === null ? 'Record booking' : `Record booking · ${money(quote.total, quote.currency)}`
          }
          disabled={!!missing || quote.total === null}
          onPress={() => form.send((key) => record(mode, propertyId, entries, key))}
        />
      </AtFoot>
    </View>
  );
}

/** The price, or what stands in its way. */
function Price({ quote, isSent, collected }: { quote: ShownQuote; isSent: boolean; collected: number }) {
  if (quote.issue) return <Text style={styles.hint}>{quote.issue}</Text>;
  if (quote.failure) {
    return (
      <Notice
        tone="danger"
        title={quote.failure}
        actionLabel={quote.retry ? 'Try again' : undefined}
        onAction={quote.retry ?? undefined}
      />
    );
  }
  if (quote.quote) {
    return <QuoteBreakdown quote={quote.quote} currency={quote.currency} collected={collected} />;
  }
  // Nothing is asked for while the booking is on its way.
  return isSent ? null : <Loading label="" />;
}

/** Chooses the first category of a hotel whenever another list of them has been read. */
function useFirstRoom(
  categories: RoomCategory[] | undefined,
  lines: RoomLine[] | null,
  onFilled: (lines: RoomLine[]) => void,
) {
  const [filledFor, setFilledFor] = useState('');
  const ids = categories?.map(({ id }) => id) ?? [];
  const name = ids.join();
  if (!lines || name === filledFor) return;
  setFilledFor(name);
  const rooms = firstRoomFilled(lines, ids);
  if (rooms) onFilled(rooms);
}

const styles = StyleSheet.create({
  cards: { gap: 12 },
  hint: { ...THEME.typography.body, color: THEME.colors.textSecondary },
  missing: {
    fontSize: 15,
    lineHeight: 21,
    fontWeight: '600',
    color: TONE_COLORS.warning.text,
    marginBottom: 8,
  },
});

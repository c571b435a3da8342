import { Pressable, StyleSheet, Switch, Text, View } from 'react-native';
import { readableError } from '@/core/api/readable-error';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { formatDate, toLocalDateString } from '@/core/format/dates';
import { Badge } from '@/core/ui/cards/badge';
import { FactRow } from '@/core/ui/cards/fact-row';
import { RecordCard } from '@/core/ui/cards/record-card';
import { EditDeleteButtons } from '@/core/ui/edit-delete-buttons';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import type { RecordWrite } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { day, offerLabel, targetHotelIds, type Promotion } from './offer-rules';
import { offersService } from './offers-service';

interface OfferCardProps {
  offer: Promotion;
  hotels: readonly Hotel[];
  write: RecordWrite<Promotion[]>;
  isResting: boolean;
  /** Its form is about to open. */
  isOpening: boolean;
  onEdit: () => void;
}

export function OfferCard({ offer, hotels, write, isResting, isOpening, onEdit }: OfferCardProps) {
  const { id, title, isActive, blackoutDates } = offer;
  const isCoupon = offer.kind === 'COUPON';
  const isHeld = isResting || write.isBusy || isOpening;

  const setActive = (wanted: boolean) =>
    write.run(() => offersService.setActive(id, wanted), {
      failed: (failure) => readableError(failure, 'Failed to update status.'),
      isDone: (now) => now.some((one) => one.id === id && one.isActive === wanted),
    });
  const confirmDelete = () =>
    write.run(() => offersService.delete(id), {
      failed: (failure) => readableError(failure, 'Failed to delete promotion.'),
      isDone: (now) => !now.some((one) => one.id === id),
      question: {
        title: 'Delete offer',
        message: `Delete "${title}"? Guests will no longer be able to use it.`,
        confirmLabel: 'Delete',
        destructive: true,
      },
    });

  return (
    <View style={!isActive && styles.paused}>
      <RecordCard
        title={title}
        right={
          <View style={styles.switch}>
            <Pressable
              accessible={false}
              tabIndex={-1}
              disabled={isHeld}
              onPress={() => setActive(!isActive)}
              style={StyleSheet.absoluteFill}
            />
            <Switch
              accessibilityLabel={`${isActive ? 'Pause' : 'Activate'} ${title}`}
              value={isActive}
              onValueChange={setActive}
              disabled={isHeld}
              trackColor={{ true: THEME.colors.success, false: THEME.colors.borderDark }}
              thumbColor={THEME.colors.surface}
            />
          </View>
        }
        actions={
          <EditDeleteButtons
            name={title}
            isOpening={isOpening}
            disabled={isHeld}
            onEdit={onEdit}
            onDelete={confirmDelete}
          />
        }
      >
        <View style={styles.badges}>
          <Badge label={isCoupon ? 'COUPON' : 'AUTO DEAL'} variant={isCoupon ? 'info' : 'gold'} />
          <Badge label={isActive ? 'ACTIVE' : 'PAUSED'} variant={isActive ? 'success' : 'neutral'} />
        </View>
        <View style={styles.offer}>
          <View style={styles.code}>
            <Text style={opsStyles.label}>{isCoupon ? 'Code' : 'Applied automatically'}</Text>
            <Text style={opsStyles.title}>{isCoupon ? offer.code : 'No code needed'}</Text>
          </View>
          <Text style={styles.discount}>{offerLabel(offer)}</Text>
        </View>
        <Facts offer={offer} hotels={hotels} />
        {blackoutDates.length > 0 && (
          <Text style={styles.blackout}>{blackoutDates.length} blackout night(s)</Text>
        )}
        <WriteNotice write={write} />
      </RecordCard>
    </View>
  );
}

function Facts({ offer, hotels }: Pick<OfferCardProps, 'offer' | 'hotels'>) {
  const { usageCount, usageLimit, perUserLimit } = offer;
  const lastDay = day(offer.bookingEndAt);
  const isEnded = lastDay !== '' && lastDay < toLocalDateString(new Date());
  const span = (from: string | null, until: string | null, open: string) =>
    `${from ? formatDate(day(from)) : open} → ${until ? formatDate(day(until)) : 'Ongoing'}`;
  const used = [
    usageLimit ? `${usageCount} / ${usageLimit}` : usageCount,
    !!perUserLimit && `${perUserLimit} per guest`,
    offer.firstBookingOnly && 'first booking',
  ];
  return (
    <>
      <FactRow label="Razedo" value={whereOf(offer, hotels)} whole />
      <FactRow
        label="For"
        value={`Public bookings only · ${offer.fundedBy === 'HOTEL' ? 'Hotel' : 'Platform'}-funded`}
      />
      <FactRow
        label="Book"
        value={span(offer.bookingStartAt, offer.bookingEndAt, 'Now')}
        tone={isEnded ? 'danger' : undefined}
      />
      <FactRow label="Stay" value={span(offer.validFrom, offer.validUntil, 'Any date')} />
      <FactRow
        label="Used"
        value={used.filter((part) => part !== false).join(' · ')}
        tone={usageLimit && usageCount >= usageLimit ? 'danger' : undefined}
      />
    </>
  );
}

function whereOf(offer: Promotion, hotels: readonly Hotel[]): string {
  if (offer.scope === 'PLATFORM') return offer.city ? `All hotels in ${offer.city}` : 'All hotels';
  const targets = targetHotelIds(offer);
  return targets.length > 1
    ? `${targets.length} hotels`
    : (hotels.find(({ id }) => id === targets[0])?.name ?? 'Hotel');
}

const styles = StyleSheet.create({
  paused: { opacity: 0.7 },
  // Reacts on far more than the switch takes, up to the card's corner.
  switch: {
    minWidth: 72,
    minHeight: 48,
    alignItems: 'flex-end',
    justifyContent: 'center',
    marginVertical: -14,
    marginRight: -8,
    paddingRight: 8,
  },
  badges: { flexDirection: 'row', gap: 6, marginTop: 6 },
  offer: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginVertical: 12,
    padding: 12,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: THEME.colors.borderDark,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.background,
  },
  code: { flex: 1 },
  discount: {
    maxWidth: '42%',
    fontSize: 15,
    lineHeight: 20,
    fontWeight: '700',
    textAlign: 'right',
    color: TONE_COLORS.success.text,
  },
  blackout: { fontSize: 13, lineHeight: 20, fontWeight: '600', color: TONE_COLORS.warning.text },
});

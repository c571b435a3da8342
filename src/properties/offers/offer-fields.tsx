import { useState, type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Hotel } from '@/core/domain/hotels/hotel';
import type { Form } from '@/core/form/use-write-form';
import { formatDate } from '@/core/format/dates';
import { Loaded } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { Button } from '@/core/ui/button';
import { Chip } from '@/core/ui/fields/chip';
import { DateField } from '@/core/ui/fields/date-field';
import { FieldLabel } from '@/core/ui/fields/field-frame';
import { FieldRow } from '@/core/ui/fields/field-row';
import { Hint } from '@/core/ui/fields/hint';
import { TextField } from '@/core/ui/fields/text-field';
import { Toggle } from '@/core/ui/fields/toggle';
import { heading } from '@/core/ui/screen/heading';
import { THEME } from '@/core/ui/theme';
import { HotelChooser } from './hotel-chooser';
import { codeText, needsRupees, type PromotionForm } from './offer-rules';
import { SplitChoice } from './split-choice';

const KINDS = [
  { value: 'AUTO', label: 'Auto deal\n(no code)' },
  { value: 'COUPON', label: 'Coupon\ncode' },
] as const;
const DISCOUNTS = [
  { value: 'PERCENTAGE', label: 'Percent (%)' },
  { value: 'FIXED_AMOUNT', label: 'Flat (₹)' },
] as const;
const FUNDERS = [
  { value: 'PLATFORM', label: 'Platform' },
  { value: 'HOTEL', label: 'Hotel' },
] as const;
const SCOPES = [
  { value: 'PLATFORM', label: 'All hotels' },
  { value: 'HOTEL', label: 'Selected hotels' },
] as const;

const WHOLE = { keyboardType: 'number-pad', flex: true } as const;

interface FieldsProps {
  form: Form<PromotionForm, never>;
}

interface OfferFieldsProps extends FieldsProps {
  hotels: Reading<Hotel[]>;
  isHotelier: boolean;
}

/** The whole form of an offer, in the order in which one thinks of it. */
export function OfferFields({ form, hotels, isHotelier }: OfferFieldsProps) {
  return (
    <>
      <Discount form={form} />
      <Audience form={form} hotels={hotels} isHotelier={isHotelier} />
      <Dates form={form} />
      <Limits form={form} />
    </>
  );
}

function Discount({ form: { entries, edit, text, choice } }: FieldsProps) {
  const isCoupon = entries.kind === 'COUPON';
  const isPercent = entries.discountType === 'PERCENTAGE';
  return (
    <Part title="Offer">
      <TextField label="Title *" placeholder="e.g. Diwali Sale" maxLength={120} {...text('title')} />
      <SplitChoice label="Type" options={KINDS} {...choice('kind')} />
      <TextField
        label={isCoupon ? 'Coupon code *' : 'Internal code (optional)'}
        placeholder={isCoupon ? 'e.g. DIWALI25' : 'Generated if blank'}
        autoCapitalize="characters"
        autoCorrect={false}
        {...text('code')}
        onChangeText={(typed) => edit({ code: codeText(typed) })}
        style={!!entries.code && styles.code}
      />
      <SplitChoice label="Discount" options={DISCOUNTS} {...choice('discountType')} />
      <FieldRow>
        <TextField
          label={isPercent ? 'Percent *' : 'Amount (₹) *'}
          placeholder={isPercent ? '15' : '500'}
          keyboardType="decimal-pad"
          flex
          {...text('discountValue')}
        />
        <TextField label="Max discount (₹)" placeholder="No cap" {...WHOLE} {...text('maxDiscount')} />
      </FieldRow>
      <FieldRow>
        <TextField label="Min booking (₹)" placeholder="None" {...WHOLE} {...text('minBookingAmount')} />
        <TextField label="Min nights" placeholder="1" {...WHOLE} {...text('minStayNights')} />
      </FieldRow>
    </Part>
  );
}

function Audience({ form, hotels, isHotelier }: OfferFieldsProps) {
  const { entries, edit, text, choice, isLocked } = form;
  return (
    <Part title="Who and where">
      <FieldLabel>Available to</FieldLabel>
      <Text style={styles.line}>
        <Text style={styles.strong}>Public bookings only</Text> (website & app guests)
      </Text>
      <Text style={styles.hint}>
        Travel agent bookings and quotations never get offers; they already buy at the B2B rate.
      </Text>
      {isHotelier ? (
        <Text style={styles.hint}>Offers you create are funded from your hotel rate.</Text>
      ) : (
        <>
          <SplitChoice
            label="Discount funded by"
            options={FUNDERS}
            {...choice('fundedBy')}
            hint={
              entries.fundedBy === 'PLATFORM'
                ? 'Comes from platform margin; capped at the minimum margin set in Markup.'
                : 'Applied in full; the hotel payout reduces by the same share.'
            }
          />
          <SplitChoice label="Razedo" options={SCOPES} {...choice('scope')} />
        </>
      )}
      {entries.scope === 'PLATFORM' ? (
        <TextField label="Only in city (optional)" placeholder="e.g. Goa" {...text('city')} />
      ) : (
        <Loaded query={hotels} failed="Could not load the hotels">
          {(list) => (
            <>
              <HotelChooser
                hotels={list}
                chosen={entries.hotelIds}
                onChange={(hotelIds) => edit({ hotelIds })}
                disabled={isLocked}
              />
              {needsRupees(entries, list) && <Hint>Amounts count only for rooms priced in rupees.</Hint>}
            </>
          )}
        </Loaded>
      )}
    </Part>
  );
}

function Dates({ form }: FieldsProps) {
  const { entries, choice } = form;
  const date = (name: 'bookingStartAt' | 'bookingEndAt' | 'validFrom' | 'validUntil') => ({
    ...choice(name),
    clearable: true,
    flex: true,
  });
  return (
    <Part title="Dates (India time)">
      <Text style={styles.hint}>
        Booking window = when guests can book. Stay window = nights the offer covers.
      </Text>
      <FieldRow>
        <DateField label="Bookable from" placeholder="Now" {...date('bookingStartAt')} />
        <DateField
          label="Bookable until"
          placeholder="Ongoing"
          minimumDate={entries.bookingStartAt}
          {...date('bookingEndAt')}
        />
      </FieldRow>
      <FieldRow>
        <DateField label="Stay from" placeholder="Any date" {...date('validFrom')} />
        <DateField
          label="Stay until"
          placeholder="Ongoing"
          minimumDate={entries.validFrom}
          {...date('validUntil')}
        />
      </FieldRow>
      <BlackoutNights form={form} />
    </Part>
  );
}

function BlackoutNights({ form: { entries, edit, isLocked } }: FieldsProps) {
  const [blackoutPick, setBlackoutPick] = useState('');
  const nights = entries.blackoutDates;

  function add() {
    if (!nights.includes(blackoutPick)) edit({ blackoutDates: [...nights, blackoutPick].sort() });
    setBlackoutPick('');
  }

  return (
    <>
      <View style={styles.blackout}>
        <DateField
          label="Blackout night"
          placeholder="Pick a date"
          value={blackoutPick}
          onChange={setBlackoutPick}
          disabled={isLocked}
          flex
        />
        <Button
          title="Add"
          variant="secondary"
          size="sm"
          accessibilityLabel="Add blackout night"
          disabled={isLocked || !blackoutPick}
          onPress={add}
          style={styles.add}
        />
      </View>
      {nights.length > 0 && (
        <View style={styles.nights}>
          {nights.map((night) => (
            <Chip
              key={night}
              label={`${formatDate(night)}  ✕`}
              spokenLabel={`Remove blackout ${night}`}
              disabled={isLocked}
              onPress={() => edit({ blackoutDates: nights.filter((one) => one !== night) })}
            />
          ))}
        </View>
      )}
    </>
  );
}

function Limits({ form: { text, choice } }: FieldsProps) {
  return (
    <Part title="Limits">
      <FieldRow>
        <TextField label="Total uses" placeholder="Unlimited" {...WHOLE} {...text('usageLimit')} />
        <TextField label="Uses per guest" placeholder="Unlimited" {...WHOLE} {...text('perUserLimit')} />
      </FieldRow>
      <Toggle
        label="First booking only"
        hint="Matched on guest email or mobile number."
        {...choice('firstBookingOnly')}
      />
      <TextField
        label="Description shown to guests"
        placeholder="e.g. Flat 25% off on stays this festive season"
        multiline
        numberOfLines={3}
        style={styles.description}
        {...text('description')}
      />
      <Toggle label="Active" {...choice('isActive')} />
    </Part>
  );
}

function Part({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View style={styles.part}>
      <Text {...heading(3)} style={styles.title}>
        {title}
      </Text>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  part: { marginBottom: THEME.spacing.md },
  title: {
    fontSize: 14,
    fontWeight: '800',
    letterSpacing: 0.6,
    textTransform: 'uppercase',
    color: THEME.colors.primary,
    marginBottom: 12,
  },
  code: { fontWeight: '700', letterSpacing: 1 },
  line: THEME.typography.body,
  strong: { fontWeight: '700' },
  hint: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary, marginTop: 2, marginBottom: 12 },
  blackout: { flexDirection: 'row', alignItems: 'flex-start', gap: 8 },
  // In line with the date beside it, below its label.
  add: { marginTop: 18 },
  nights: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 8, columnGap: 6 },
  description: { minHeight: 84, textAlignVertical: 'top' },
});

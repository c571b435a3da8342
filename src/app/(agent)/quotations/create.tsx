import { useQuery } from '@tanstack/react-query';
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import {
  quotableHotelsQuery,
  quotablePlansQuery,
  quotableRoomsQuery,
  quotationListQuery,
  refreshQuotations,
} from '@/agent/agent-queries';
import {
  addedQuotation,
  amountText,
  MARKUPS,
  openingForm,
  partyLine,
  partyOf,
  quotationBody,
} from '@/agent/quotations/quotation-form-rules';
import { StayChoice } from '@/agent/quotations/stay-choice';
import { readableError } from '@/core/api/readable-error';
import type { Quotation } from '@/core/domain/bookings/quotation';
import { quotationsService } from '@/core/domain/bookings/quotations-service';
import { SubmitButton } from '@/core/form/submit-button';
import { useNewRecordForm } from '@/core/form/use-record-form';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { DateTextField } from '@/core/ui/fields/date-text-field';
import { FieldRow } from '@/core/ui/fields/field-row';
import { FormCard } from '@/core/ui/fields/form-card';
import { Hint } from '@/core/ui/fields/hint';
import { INPUT } from '@/core/ui/fields/input-kinds';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';

export default function CreateQuotationScreen() {
  const router = useRouter();
  const params = useRouteTexts();
  const party = partyOf(params);
  const [opening] = useState(() => openingForm(params));
  const quotations = useCurrentQuery(quotationListQuery);
  const form = useNewRecordForm(quotations, opening, {
    failed: (failure) =>
      readableError(
        failure,
        'Failed to generate quotation proposal. Please verify fields and try again.',
        ', ',
      ),
    target: ['new quotation'],
    refresh: refreshQuotations,
    isDone: (list, before, entries) => !!addedQuotation(list, before, entries),
    onDone: openQuotation,
  });
  const { hotelId, markup } = form.entries;
  const hotels = useQuery(quotableHotelsQuery);
  const currency = hotels.data?.find(({ id }) => id === hotelId)?.currency;
  const rooms = useCurrentQuery(quotableRoomsQuery(hotelId));
  const plans = useCurrentQuery(quotablePlansQuery(hotelId));

  /** Without a reply it is in the list that has been read since. */
  function openQuotation(reply?: Quotation, list: Quotation[] = []): void {
    const quotation = reply ?? addedQuotation(list, quotations.data ?? [], form.entries);
    if (quotation) router.replace(`/(agent)/quotations/${quotation.id}`);
  }
  function handleCreateQuotation() {
    const body = quotationBody(form.entries, party);
    if (!body.ok) return form.refuse(body.error, body.field);
    form.send(() => quotationsService.create(body.value));
  }

  return (
    <OpsScreen title="Quotation Proposal Builder" subtitle="Create custom client rate proposal">
      <View style={styles.cards}>
        <FormCard title="Client Information">
          <TextField
            label="Client Full Name *"
            placeholder="e.g. Asha Menon"
            autoCapitalize="words"
            autoComplete="off"
            {...form.text('clientName')}
          />
          <TextField
            label="Client Email Address *"
            placeholder="asha@example.com"
            {...INPUT.email}
            autoComplete="off"
            {...form.text('clientEmail')}
          />
          <TextField
            label="Client Phone Number (Optional)"
            placeholder="+1234567890"
            {...INPUT.phone}
            autoComplete="off"
            {...form.text('clientPhone')}
          />
        </FormCard>
        <StayChoice
          hotels={hotels}
          rooms={rooms}
          plans={plans}
          form={form.entries}
          edit={form.edit}
          disabled={form.isLocked}
        />
        <FormCard title="Stay Dates & Commercial Margin">
          <Text style={styles.party}>{partyLine(party)}</Text>
          <Hint>For another party, start in B2B Search.</Hint>
          <FieldRow>
            <DateTextField flex label="Check-In Date" {...form.text('checkIn')} />
            <DateTextField flex label="Check-Out Date" {...form.text('checkOut')} />
          </FieldRow>
          <RadioChips
            label={`Agent Commercial Markup (${markup === 'fixed' ? 'fixed amount for the stay' : `${markup}%`})`}
            options={MARKUPS}
            {...form.choice('markup')}
          />
          {markup === 'fixed' && (
            <TextField
              label="Fixed markup amount"
              placeholder="Markup amount for the whole stay"
              hint={currency && `In ${currency}`}
              keyboardType="decimal-pad"
              {...form.text('fixedMarkup')}
              onChangeText={(typed) => form.edit({ fixedMarkup: amountText(typed) })}
            />
          )}
          <TextField
            label="Agent Notes / Remarks"
            placeholder="Custom inclusions, transfers, special corporate discount..."
            hint="Your client reads this with the quotation."
            multiline
            numberOfLines={2}
            style={styles.notes}
            {...form.text('notes')}
          />
        </FormCard>
      </View>
      <SubmitButton
        atFoot
        form={form}
        title="Generate Official Quotation"
        variant="accent"
        size="lg"
        onPress={handleCreateQuotation}
      />
    </OpsScreen>
  );
}

const styles = StyleSheet.create({
  cards: { gap: 12, marginBottom: 12 },
  party: { ...THEME.typography.bodyMedium, marginBottom: 12 },
  notes: { minHeight: 72, textAlignVertical: 'top' },
});

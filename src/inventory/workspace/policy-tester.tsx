import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { readableError } from '@/core/api/readable-error';
import { showAlert } from '@/core/device/alert';
import type { EffectivePolicy } from '@/core/domain/bookings/booking';
import { getDefaultCheckInDate, getDefaultCheckOutDate } from '@/core/format/dates';
import { orDash } from '@/core/format/words';
import { useWhenInFront } from '@/core/navigation/use-when-in-front';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Pill } from '@/core/ui/cards/pill';
import { DateField } from '@/core/ui/fields/date-field';
import { FieldRow } from '@/core/ui/fields/field-row';
import { NameChips } from '@/core/ui/fields/name-chips';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { useSingleTask } from '@/core/write/use-single-task';
import { RoomChips } from '../room-chips';
import type { WorkspaceHotel } from './use-workspace-hotel';

interface Question {
  hotelId: string;
  roomId: string;
  ratePlanId: string;
  checkIn: string;
  checkOut: string;
}

/** Any other question drops the answer: it would claim what nobody has asked. */
export function usePolicyTester(hotel: WorkspaceHotel) {
  const [{ question, answer }, setTest] = useState<{ question: Question; answer: EffectivePolicy | null }>(
    () => ({
      question: {
        hotelId: hotel.id,
        roomId: '',
        ratePlanId: '',
        checkIn: getDefaultCheckInDate(),
        checkOut: getDefaultCheckOutDate(),
      },
      answer: null,
    }),
  );
  const change = (part: Partial<Question>) => setTest({ question: { ...question, ...part }, answer: null });
  if (question.hotelId !== hotel.id) change({ hotelId: hotel.id, roomId: '', ratePlanId: '' });

  const asking = useSingleTask();
  const whenInFront = useWhenInFront();

  function ask() {
    const { hotelId, roomId, ratePlanId, checkIn, checkOut } = question;
    if (!hotelId || !roomId || !checkIn || !checkOut) {
      return showAlert(
        'Incomplete Fields',
        'Please select a room and check-in / check-out dates to test policy resolution.',
      );
    }
    const query = { hotelId, roomId, checkInDate: checkIn, checkOutDate: checkOut };
    asking.run(async () => {
      try {
        const policy = await hotel.api.getEffectivePolicy(ratePlanId ? { ...query, ratePlanId } : query);
        setTest((now) => (now.question === question ? { question, answer: policy } : now));
      } catch (failure) {
        whenInFront(() =>
          showAlert('Resolution Failed', readableError(failure, 'Could not resolve effective policy')),
        );
      }
    });
  }

  return { question, change, answer, ask, isAsking: asking.isRunning };
}

interface PolicyTesterProps {
  hotel: WorkspaceHotel;
  state: ReturnType<typeof usePolicyTester>;
}

export function PolicyTester({ hotel, state }: PolicyTesterProps) {
  const { question, change, answer, ask, isAsking } = state;
  const plans = hotel.plans.data ?? [];
  return (
    <Card title="Live Policy Resolver Tester">
      <Text style={THEME.typography.body}>
        Test backend effective policy precedence (Rate Plan Rule → Room Rule → Hotel Rule → Defaults).
      </Text>
      <View>
        <RoomChips
          label="Select Room Category *"
          rooms={hotel.rooms.data ?? []}
          chosenId={question.roomId}
          onChoose={(roomId) => change({ roomId })}
        />
        {plans.length > 0 && (
          <NameChips
            label="Select Rate Plan (Optional)"
            of={[{ id: '', name: 'None (Default)' }, ...plans]}
            chosenId={question.ratePlanId}
            onChoose={(ratePlanId) => change({ ratePlanId })}
          />
        )}
        <FieldRow>
          <DateField
            flex
            required
            label="Check-in"
            value={question.checkIn}
            onChange={(checkIn) => change({ checkIn })}
          />
          <DateField
            flex
            required
            label="Check-out"
            value={question.checkOut}
            minimumDate={question.checkIn}
            onChange={(checkOut) => change({ checkOut })}
          />
        </FieldRow>
        <Button title="🔍 Resolve Effective Policy" loading={isAsking} onPress={ask} />
      </View>
      {answer && <Answer policy={answer} question={question} />}
    </Card>
  );
}

function Answer({ policy, question }: { policy: EffectivePolicy; question: Question }) {
  const { minStayNights } = policy;
  return (
    <View role="alert" style={styles.answer}>
      <View style={styles.head}>
        <Text style={opsStyles.title}>Effective Policy Result</Text>
        <Pill
          text={`Source: ${(policy.source || 'default').replaceAll('_', ' ')}`.toUpperCase()}
          tone="info"
        />
      </View>
      <Text style={styles.policy}>Policy: {policy.cancellationPolicy?.toUpperCase()}</Text>
      {!!policy.cancellationDescription && (
        <Text style={opsStyles.line}>{policy.cancellationDescription}</Text>
      )}
      <Text style={opsStyles.line}>
        {policy.cancellationHours != null && `Deadline: ${policy.cancellationHours}h before arrival • `}
        Refund: {orDash(policy.refundPercent)}%
      </Text>
      {(minStayNights ?? 0) > 1 && <Text style={opsStyles.line}>Min Stay: {minStayNights} nights</Text>}
      {policy.closedToArrival && (
        <Text style={styles.warning}>⚠️ Closed to Arrival on {question.checkIn}</Text>
      )}
      {policy.closedToDeparture && (
        <Text style={styles.warning}>⚠️ Closed to Departure on {question.checkOut}</Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  answer: {
    padding: 12,
    borderWidth: 1,
    borderColor: TONE_COLORS.info.border,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.background,
  },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  policy: { ...opsStyles.line, fontWeight: '700' },
  warning: { ...opsStyles.line, fontWeight: '600', color: TONE_COLORS.danger.text },
});

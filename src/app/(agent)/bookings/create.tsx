import { useQuery } from '@tanstack/react-query';
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { bookableHotelsQuery, bookablePlansQuery, bookableRoomsQuery } from '@/agent/agent-queries';
import { ClientCard } from '@/agent/bookings/client-card';
import {
  countsOf,
  missingFields,
  openingForm,
  orderIssue,
  type ClientForm,
} from '@/agent/bookings/client-form-rules';
import { bookingBody, stayRequest } from '@/agent/bookings/client-order-rules';
import { ConfirmCard } from '@/agent/bookings/confirm-card';
import { PaymentWayCard } from '@/agent/bookings/payment-way-card';
import { paymentWays } from '@/agent/bookings/payment-way-rules';
import { PriceCard } from '@/agent/bookings/price-card';
import { PropertyCard } from '@/agent/bookings/property-card';
import { StayCard } from '@/agent/bookings/stay-card';
import { useChosen } from '@/agent/bookings/use-chosen';
import { useClientBooking } from '@/agent/bookings/use-client-booking';
import { useClientPrice } from '@/agent/bookings/use-client-price';
import { showAlert } from '@/core/device/alert';
import { useInputs } from '@/core/form/use-inputs';
import { formatCurrency } from '@/core/format/currency';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { resizeChildLists } from '@/core/ui/fields/child-ages-rules';
import { AtFoot } from '@/core/ui/screen/at-foot';
import { OpsScreen } from '@/core/ui/screen/ops-screen';

const idsOf = (list: { id: string }[] | undefined) => list?.map(({ id }) => id);

export default function AgentBookingCreateScreen() {
  const router = useRouter();
  const params = useRouteTexts();
  const [opening] = useState(() => openingForm(params));
  const [form, setForm] = useState(opening);
  const inputs = useInputs();
  const edit = (change: Partial<ClientForm>) => setForm((current) => ({ ...current, ...change }));
  const [isChecked, setIsChecked] = useState(false);
  const { isBusy, mayBeBooked, submit } = useClientBooking();

  const hotels = useQuery(bookableHotelsQuery);
  const [hotelId, chooseHotel] = useState(params.hotelId ?? '');
  const firstHotel = hotels.data?.[0];
  if (!hotelId && firstHotel) chooseHotel(firstHotel.id);
  const rooms = useCurrentQuery(bookableRoomsQuery(hotelId));
  const [roomId, chooseRoom] = useChosen(idsOf(rooms.data), params.roomId);
  const plans = useCurrentQuery(bookablePlansQuery(roomId));
  const [ratePlanId, choosePlan] = useChosen(idsOf(plans.data), params.ratePlanId);

  const counts = countsOf(form);
  const stay = stayRequest(
    {
      hotelId,
      // Without its plans a room could be priced, and booked, under another plan than the one in sight.
      roomId: plans.data ? roomId : '',
      ratePlanId,
      checkInDate: form.checkIn,
      checkOutDate: form.checkOut,
      numRooms: counts.rooms,
      numAdults: counts.adults,
      numChildren: counts.children,
    },
    resizeChildLists(counts.children, form.ages, form.beds),
  );
  const pricing = useClientPrice(stay, isBusy);
  const { price, currentPrice } = pricing;
  const ways = paymentWays(price);
  const [option, chooseOption] = useChosen(
    ways.map((way) => way.option),
    '',
    price?.paymentPolicy.defaultOption,
  );
  const hotel = hotels.data?.find(({ id }) => id === hotelId);
  const plan = plans.data?.find(({ id }) => id === ratePlanId);

  function confirm() {
    Keyboard.dismiss();
    setIsChecked(true);
    const issue = orderIssue(form, currentPrice, option);
    if (issue || !stay || !currentPrice || !option) {
      if (issue) {
        showAlert('Booking failed', issue.error, [{ text: 'OK', onPress: () => inputs.focus(issue.field) }]);
      }
      return;
    }
    submit({ body: bookingBody(stay, form, currentPrice, plan?.mealPlan, option), price: currentPrice });
  }

  return (
    <OpsScreen title="Book for Client" subtitle="B2B rate + GST, no markup">
      <View
        importantForAccessibility={isBusy ? 'no-hide-descendants' : 'auto'}
        style={[styles.cards, isBusy && styles.sending]}
      >
        <PropertyCard
          hotels={{ query: hotels, chosenId: hotelId, onChoose: chooseHotel }}
          rooms={{ query: rooms, chosenId: roomId, onChoose: chooseRoom }}
          plans={{ query: plans, chosenId: ratePlanId, onChoose: choosePlan }}
        />
        <StayCard form={form} edit={edit} />
        <ClientCard
          form={form}
          edit={edit}
          refOf={inputs.ref}
          missing={isChecked ? missingFields(form) : []}
        />
        <PriceCard
          pricing={pricing}
          rooms={counts.rooms}
          checkIn={{ date: form.checkIn, time: hotel?.checkInTime }}
        />
        {ways.length > 0 && (
          <PaymentWayCard
            ways={ways}
            chosen={option}
            onChoose={chooseOption}
            currency={price?.currency}
            form={form}
            edit={edit}
            refOf={inputs.ref}
          />
        )}
        {price && (
          <ConfirmCard
            form={form}
            isOutdated={!currentPrice}
            what={[rooms.data?.find(({ id }) => id === roomId)?.roomType, plan?.name, hotel?.name]}
            currency={price.currency}
            way={ways.find((way) => way.option === option)}
          />
        )}
      </View>
      <AtFoot>
        {mayBeBooked && (
          <Notice
            tone="warning"
            title="Your last attempt got no answer"
            message={
              currentPrice
                ? 'It may have booked all the same. Look in your bookings, or confirm it again unchanged: that can’t book it twice.'
                : 'It may have booked all the same. Look in your bookings.'
            }
            actionLabel="Agency Bookings"
            onAction={() => router.navigate('/(agent)/bookings')}
          />
        )}
        <Button
          title={
            price
              ? `Confirm booking · ${formatCurrency(price.grandTotal, price.currency || 'INR')}`
              : 'Confirm booking'
          }
          variant="accent"
          size="lg"
          loading={isBusy}
          disabled={!currentPrice || !option}
          onPress={confirm}
        />
      </AtFoot>
    </OpsScreen>
  );
}

const styles = StyleSheet.create({
  cards: { gap: 12, marginBottom: 12 },
  sending: { opacity: 0.6, pointerEvents: 'none' },
});

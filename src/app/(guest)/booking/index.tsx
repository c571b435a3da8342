import { useQuery } from '@tanstack/react-query';
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { Keyboard, ScrollView, StyleSheet, Text, View } from 'react-native';
import { UserRole } from '@/core/domain/enums';
import type { User } from '@/core/domain/user';
import { backOrHome } from '@/core/navigation/back';
import { useReplaceWhenFocused } from '@/core/navigation/use-replace-when-focused';
import { useRouteTexts, type RouteTexts } from '@/core/navigation/use-route-texts';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { useAuth } from '@/core/session/session-provider';
import { Button } from '@/core/ui/button';
import { ChildAgesInput } from '@/core/ui/fields/child-ages-input';
import { AboveKeyboard } from '@/core/ui/screen/above-keyboard';
import { Header } from '@/core/ui/screen/header';
import { heading } from '@/core/ui/screen/heading';
import { pageStyles } from '@/core/ui/screen/page-styles';
import { ScreenSpinner } from '@/core/ui/screen/screen-spinner';
import { THEME } from '@/core/ui/theme';
import {
  checkedOrder,
  detailsOfUser,
  detailsToMend,
  type GuestDetails,
  type RequiredDetail,
} from '@/guest/checkout/booking-submission-rules';
import { CheckoutPrice } from '@/guest/checkout/checkout-price';
import {
  firstPriceTerms,
  stayOfCheckout,
  validGstin,
  type PriceTerms,
} from '@/guest/checkout/checkout-rules';
import { CheckoutStayCard } from '@/guest/checkout/checkout-stay-card';
import { GuestDetailsCards } from '@/guest/checkout/guest-details-cards';
import { HoldSlot } from '@/guest/checkout/hold-slot';
import { OfferSection } from '@/guest/checkout/offer-section';
import { useBookingSubmission } from '@/guest/checkout/use-booking-submission';
import { useStayPrice } from '@/guest/checkout/use-stay-price';
import { ErrorBox } from '@/guest/error-box';
import { hotelQuery, roomQuery } from '@/guest/hotel/hotel-queries';
import { PaymentChoice } from '@/guest/payment/payment-choice';
import { bookButtonLabel, isFree, paymentEntries } from '@/guest/payment/payment-choice-rules';
import { usePaymentChoice } from '@/guest/payment/use-payment-choice';
import { bookingCheckoutPath, loginToBookHref } from '@/signin/return-to';

export default function BookingCheckoutScreen() {
  const { user, isLoading } = useAuth();
  const params = useRouteTexts();
  const checkout = bookingCheckoutPath(params);
  // A session that ends meanwhile must not take the form away: the guest would never learn of the finished booking.
  const [booker, setBooker] = useState<User | null>(null);
  const guest = booker ?? user;

  if (isLoading && !booker) return <ScreenSpinner />;
  if (!guest) return <SignInFirst checkout={checkout} />;
  if (!params.ratePlanId) return <RatePlanRequired />;
  // Another stay is another checkout, with a hold and a key of its own.
  return <BookingCheckoutForm key={checkout} params={params} user={guest} onSubmitting={setBooker} />;
}

function SignInFirst({ checkout }: { checkout: string }) {
  const [signIn] = useState(() => loginToBookHref(checkout));
  useReplaceWhenFocused(signIn);
  return <ScreenSpinner />;
}

function RatePlanRequired() {
  const router = useRouter();
  return (
    <View style={styles.screen}>
      <Header showBack title="Checkout" />
      <View style={styles.noPlan}>
        <Text aria-hidden style={styles.noPlanMark}>
          ⚠️
        </Text>
        <Text {...heading(2)} style={THEME.typography.h1}>
          Rate Plan Required
        </Text>
        <Text style={styles.noPlanText}>No active rate plan is currently available for this room.</Text>
        <Button title="Return to Hotel" onPress={() => backOrHome(router)} />
      </View>
    </View>
  );
}

interface BookingCheckoutFormProps {
  params: RouteTexts;
  user: User;
  /** Told who books, and nobody once an attempt has failed. */
  onSubmitting: (booker: User | null) => void;
}

function BookingCheckoutForm({ params, user, onSubmitting }: BookingCheckoutFormProps) {
  const [stay] = useState(() => stayOfCheckout(params));
  const [known] = useState(() => detailsOfUser(user));
  const [details, setDetails] = useState(known);
  const [toMend, setToMend] = useState<RequiredDetail[]>([]);
  const [bookingError, setBookingError] = useState<{ text: string | null; terms: PriceTerms } | null>(null);

  const hotel = useQuery(hotelQuery(stay.hotelId));
  const room = useQuery(roomQuery(stay.roomId));
  const pricing = useStayPrice(stay, () => firstPriceTerms(stay, params));
  const { price, terms, isPricing, isApplyingCoupon } = pricing;
  const { paymentOption, choosePayment } = usePaymentChoice(price);
  const nothingDue = !!price && isFree(price);
  const { inventory, isSubmitting, mayBeBooked, submit } = useBookingSubmission(user.id, stay);
  const hold = inventory.isExpired ? null : inventory.hold;
  useStayWhile(isSubmitting);

  // A new price makes what was said about the last attempt out of date.
  const formMessage = bookingError?.terms === terms ? bookingError.text : pricing.error;
  const message = formMessage || (inventory.status !== 'error' && inventory.errorMessage) || null;

  function changeDetails(change: Partial<GuestDetails>) {
    setDetails((current) => ({ ...current, ...change }));
    if (change.gstText === undefined) return;
    const gstin = validGstin(change.gstText);
    if (gstin !== terms.gstin) pricing.changeTerms({ gstin });
  }

  async function handleBookingSubmit() {
    setToMend(detailsToMend(details));
    const order = checkedOrder({ stay, terms, details, price, paymentOption, hold });
    setBookingError({ terms, text: order.ok ? null : order.error });
    if (!order.ok) return;
    Keyboard.dismiss();
    onSubmitting(user);
    const failure = await submit(order.value, hotel.data?.name);
    if (!failure) return;
    setBookingError({ terms, text: failure });
    onSubmitting(null);
  }

  const cannotBook =
    inventory.isLocking || !hold || !price || isPricing || isApplyingCoupon || !paymentOption;

  return (
    <AboveKeyboard>
      <Header showBack title="Complete Booking" />
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[pageStyles.body, styles.sections]}
      >
        {/* What is being booked must not change under the guest's eyes. */}
        <View
          importantForAccessibility={isSubmitting ? 'no-hide-descendants' : 'auto'}
          style={[styles.sections, isSubmitting && styles.sending]}
        >
          <CheckoutStayCard
            stay={stay}
            hotel={hotel.data}
            room={room.data}
            isLoading={hotel.isLoading || room.isLoading}
          >
            <ChildAgesInput
              count={stay.numChildren}
              ages={terms.ages}
              beds={terms.beds}
              onChange={(ages, beds) => pricing.changeTerms({ ages, beds })}
            />
          </CheckoutStayCard>
          <HoldSlot inventory={inventory} disabled={isSubmitting} mayBeBooked={mayBeBooked} />
          <OfferSection
            hotelId={stay.hotelId}
            checkInDate={stay.checkInDate}
            checkOutDate={stay.checkOutDate}
            currency={price?.currency || hotel.data?.currency || 'INR'}
            appliedCode={terms.couponCode}
            couponDiscount={price?.couponDiscountAmount ?? 0}
            autoDealTitle={price?.autoPromotion?.title}
            autoDiscount={price?.autoDiscountAmount ?? 0}
            isApplying={isApplyingCoupon}
            error={pricing.couponError}
            onApply={pricing.applyCoupon}
            onRemove={pricing.removeCoupon}
          />
          <CheckoutPrice
            price={price}
            checkIn={{ date: stay.checkInDate, time: hotel.data?.checkInTime }}
            isPricing={isPricing}
            error={pricing.error}
            currency={hotel.data?.currency}
            isAgent={user.role === UserRole.TRAVEL_AGENT}
            onRetry={pricing.retry}
          />
          <GuestDetailsCards
            details={details}
            onChange={changeDetails}
            toMend={toMend}
            isEmailFixed={user.role === UserRole.GUEST && !!user.email}
            editable={!isSubmitting}
          />
          <PaymentChoice
            entries={paymentEntries(price)}
            choice={paymentOption}
            onChoose={choosePayment}
            nothingDue={nothingDue}
          />
        </View>
        <ErrorBox message={message && `⚠️ ${message}`} />
        <Button
          title={bookButtonLabel(paymentOption, inventory.isExpired, nothingDue)}
          variant="accent"
          size="lg"
          loading={isSubmitting}
          disabled={cannotBook}
          onPress={handleBookingSubmit}
        />
        <Text accessibilityLiveRegion="polite" style={styles.smallPrint}>
          {isSubmitting
            ? 'Booking your stay. Please keep this page open.'
            : "By tapping confirm, you agree to Talvor Razedo' booking terms, guest privacy policies, and the property cancellation rules."}
        </Text>
      </ScrollView>
    </AboveKeyboard>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: THEME.colors.background },
  sections: { gap: THEME.spacing.md },
  sending: { opacity: 0.6, pointerEvents: 'none' },
  smallPrint: { ...THEME.typography.caption, textAlign: 'center' },
  noPlan: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12, padding: THEME.spacing.lg },
  noPlanMark: { fontSize: 44, lineHeight: 56 },
  noPlanText: { ...THEME.typography.body, textAlign: 'center', marginBottom: THEME.spacing.sm },
});

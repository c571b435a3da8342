import { useQuery } from '@tanstack/react-query';
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { isUnanswered } from '@/core/api/api-error';
import { showAlert } from '@/core/device/alert';
import type { Booking } from '@/core/domain/bookings/booking';
import { unbrokenCode } from '@/core/format/words';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { accessProof } from '@/core/payment/payment-rules';
import { refreshFailure } from '@/core/query/loaded';
import type { Reading } from '@/core/query/reading';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { useAuth } from '@/core/session/session-provider';
import { Button } from '@/core/ui/button';
import { Badge } from '@/core/ui/cards/badge';
import { Card } from '@/core/ui/cards/card';
import { Notice } from '@/core/ui/cards/notice';
import { EmptyState } from '@/core/ui/screen/empty-state';
import { Header } from '@/core/ui/screen/header';
import { LinkLoadError, LoadErrorCard } from '@/core/ui/screen/load-error';
import { pageStyles } from '@/core/ui/screen/page-styles';
import { THEME } from '@/core/ui/theme';
import {
  GuestCard,
  PaymentCard,
  PriceCard,
  PropertyCard,
  StayCard,
} from '@/guest/bookings/booking-detail-cards';
import { bookingQuery, bookingTokenQuery, paymentStatusQuery } from '@/guest/bookings/booking-queries';
import { canCancel, statusTone } from '@/guest/bookings/booking-rules';
import { CancelBookingSheet } from '@/guest/bookings/cancel-booking-sheet';
import { LoadingBooking } from '@/guest/bookings/loading-booking';
import { useDuePayment } from '@/guest/payment/use-due-payment';

export default function BookingDetailScreen() {
  const { ref = '', guestEmail = '' } = useRouteTexts();
  const token = useQuery(bookingTokenQuery(ref));
  const booking = useCurrentQuery(bookingQuery(ref, guestEmail, token.data));

  if (booking.data) {
    return (
      <BookingDetail
        booking={booking.data}
        query={booking}
        reference={ref}
        guestEmail={guestEmail}
        accessToken={token.data ?? ''}
      />
    );
  }
  if (ref && !booking.isError) {
    return (
      <View style={pageStyles.screen}>
        <Header title={`Booking #${unbrokenCode(ref)}`} showBack />
        <View style={pageStyles.body}>
          <LoadingBooking label="Retrieving reservation details..." />
        </View>
      </View>
    );
  }
  if (ref && isUnanswered(booking.error)) {
    return (
      <View style={pageStyles.screen}>
        <Header title={`Booking #${unbrokenCode(ref)}`} showBack />
        <View style={pageStyles.body}>
          <LoadErrorCard
            title="Your booking could not be loaded"
            error={booking.error}
            onRetry={booking.refetch}
          />
        </View>
      </View>
    );
  }
  return <BookingNotFound reference={ref} />;
}

function BookingNotFound({ reference }: { reference: string }) {
  const router = useRouter();
  const { user } = useAuth();
  return (
    <View style={pageStyles.screen}>
      <Header title="Booking Not Found" showBack />
      <View style={pageStyles.body}>
        <EmptyState
          title="Reservation Not Found"
          description={`We could not find booking #${unbrokenCode(reference)}. Please check the reference code and try again. Or look it up under Bookings with the guest’s email address.`}
          actionLabel="Return to Bookings"
          onAction={() => router.dismissTo({ pathname: '/(guest)/bookings', params: { reference } })}
        />
        {/* A session can end while its booking is open, which must not look like a lost or cancelled booking. */}
        {!user && (
          <Notice
            tone="info"
            title="You are not signed in"
            message="Once you sign in, your account’s bookings are under Bookings."
            actionLabel="Sign In"
            onAction={() => router.navigate('/(auth)/login')}
          />
        )}
      </View>
    </View>
  );
}

interface BookingDetailProps {
  booking: Booking;
  query: Reading<Booking>;
  reference: string;
  guestEmail: string;
  accessToken: string;
}

function BookingDetail({ booking, query, reference, guestEmail, accessToken }: BookingDetailProps) {
  const [isCancelling, setIsCancelling] = useState(false);
  const status = useCurrentQuery(paymentStatusQuery(booking.id, guestEmail, accessToken));
  const payment = status.data;
  const { isPaying, pay } = useDuePayment({
    bookingId: booking.id,
    booking: query,
    proof: accessProof(accessToken, guestEmail),
    onOutcome: (outcome) =>
      outcome === 'pending'
        ? showAlert(
            'Payment not confirmed',
            'We could not confirm your payment. If money was deducted it will show here shortly — please do not pay twice.',
          )
        : showAlert('Payment received', 'Your payment has been verified.'),
  });
  const tone = statusTone(booking.status);

  return (
    <View style={pageStyles.screen}>
      <Header
        title={`Booking #${unbrokenCode(booking.bookingReference)}`}
        subtitle={booking.hotel.name || 'Hotel Stay'}
        showBack
      />
      <ScrollView contentContainerStyle={pageStyles.body}>
        {refreshFailure(query, 'Could not refresh this booking', LinkLoadError)}
        <Card tone={tone} style={styles.status}>
          <View style={styles.reference}>
            <Text style={pageStyles.factLabel}>Reservation Status</Text>
            <Text selectable numberOfLines={1} adjustsFontSizeToFit style={THEME.typography.h1}>
              #{booking.bookingReference}
            </Text>
          </View>
          <Badge label={booking.status ?? ''} variant={tone} size="medium" />
        </Card>
        <PropertyCard booking={booking} />
        <StayCard booking={booking} />
        <GuestCard booking={booking} />
        <PriceCard booking={booking} />
        {payment && (
          <PaymentCard
            booking={booking}
            payment={payment}
            busy={isPaying || status.isRefetching}
            onPay={pay}
          />
        )}
        {!payment && isUnanswered(status.error) && (
          <LinkLoadError
            title="The payment could not be loaded"
            error={status.error}
            onRetry={status.refetch}
          />
        )}
        {canCancel(booking) && (
          <Button
            title="Cancel Reservation"
            variant="dangerOutline"
            disabled={isPaying || query.isOvertaken}
            onPress={() => setIsCancelling(true)}
            style={styles.cancel}
          />
        )}
      </ScrollView>
      <CancelBookingSheet
        visible={isCancelling && canCancel(booking)}
        booking={booking}
        query={query}
        reference={reference}
        provenEmail={guestEmail}
        onClose={() => setIsCancelling(false)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  status: { flexDirection: 'row', alignItems: 'center' },
  reference: { flex: 1, gap: 2 },
  cancel: { marginTop: THEME.spacing.sm },
});

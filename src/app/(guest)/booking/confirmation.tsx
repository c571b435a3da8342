import { useQuery } from '@tanstack/react-query';
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { amountOf } from '@/core/domain/amount';
import { formatCurrency } from '@/core/format/currency';
import { useOpenAlone } from '@/core/navigation/start';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { accessProof, currentOutcome } from '@/core/payment/payment-rules';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Divider, FactRow } from '@/core/ui/cards/fact-row';
import { Header } from '@/core/ui/screen/header';
import { pageStyles } from '@/core/ui/screen/page-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { bookingQuery, paymentStatusQuery } from '@/guest/bookings/booking-queries';
import {
  balanceRow,
  deniesPayment,
  NOT_CONFIRMED,
  readOutcome,
  RESULT_TEXTS,
} from '@/guest/bookings/booking-rules';
import { useDuePayment } from '@/guest/payment/use-due-payment';

export default function BookingConfirmationScreen() {
  const router = useRouter();
  const openAlone = useOpenAlone();
  const route = useRouteTexts();
  const { bookingId = '', bookingReference = '', accessToken, guestEmail = '' } = route;
  const [lastOutcome, setLastOutcome] = useState(() => readOutcome(route.paymentStatus ?? ''));
  const { data: payment } = useQuery(paymentStatusQuery(bookingId, guestEmail, accessToken));
  const outcome = currentOutcome(lastOutcome, payment);
  const booking = useQuery({
    ...bookingQuery(bookingReference, guestEmail, accessToken ?? ''),
    // Else it is read before a payment only, or on the booking's own page. With nothing due, it may be cancelled.
    enabled: bookingReference !== '' && payment?.nextPayment === null,
    staleTime: 0,
  });
  const { isPaying, pay } = useDuePayment({
    bookingId,
    booking,
    proof: accessProof(accessToken, guestEmail),
    completes: route.paymentType === 'advance' ? 'advance' : 'full',
    onOutcome: (outcome) => {
      setLastOutcome(outcome);
      if (outcome === 'pending') showAlert(NOT_CONFIRMED.title, NOT_CONFIRMED.message);
    },
  });

  const isCancelled = booking.data?.status === 'cancelled';
  const texts = RESULT_TEXTS[isCancelled ? 'cancelled' : outcome];
  const currency = payment?.currency || route.currency || 'INR';
  const figures = payment && !deniesPayment(payment, outcome) ? payment : null;
  const balance = balanceRow(outcome, figures?.remainingBalance);
  const next = payment?.nextPayment;

  return (
    <View style={pageStyles.screen}>
      <Header title={texts.header} />
      <ScrollView contentContainerStyle={pageStyles.body}>
        <View style={styles.result}>
          <View aria-hidden style={[styles.mark, texts.mark === '!' && styles.warning]}>
            <Text style={styles.markText}>{texts.mark}</Text>
          </View>
          <View accessible aria-live="polite" style={styles.resultTexts}>
            <Text style={styles.title}>{texts.title}</Text>
            <Text style={styles.subtitle}>{texts.subtitle}</Text>
          </View>
          {!isCancelled && outcome === 'pending' && bookingId !== '' && next !== null && (
            <Button
              title={
                next ? `Complete payment · ${formatCurrency(next.amount, currency)}` : 'Complete payment'
              }
              variant="accent"
              loading={isPaying}
              onPress={() => pay(next)}
              style={styles.pay}
            />
          )}
        </View>

        <Card tone="accent" style={styles.reference}>
          <Text style={styles.referenceLabel}>Booking Confirmation Reference</Text>
          <Text
            selectable
            numberOfLines={1}
            adjustsFontSizeToFit
            minimumFontScale={0.6}
            style={styles.referenceText}
          >
            {bookingReference || '—'}
          </Text>
          {!isCancelled && (
            <Text style={styles.hint}>
              Please save this reference for hotel check-in and managing your stay.
            </Text>
          )}
        </Card>

        <Card title="Stay Summary">
          <FactRow label="Property" value={route.hotelName ?? ''} />
          <FactRow label="Guest Name" value={route.guestName ?? ''} />
          <FactRow label="Check-In Date" value={route.checkIn ?? ''} />
          <FactRow label="Check-Out Date" value={route.checkOut ?? ''} />
          <Divider />
          <FactRow
            label="Total Price"
            value={formatCurrency(payment?.totalAmount ?? amountOf(route.totalAmount), currency)}
            strong
          />
          {figures && (
            <>
              <FactRow label="Paid" value={formatCurrency(figures.amountPaid, currency)} />
              {!isCancelled && (
                <FactRow
                  label={balance.label}
                  value={formatCurrency(figures.remainingBalance, currency)}
                  tone={balance.isOpen ? 'warning' : undefined}
                />
              )}
            </>
          )}
        </Card>

        <Button
          title="Manage & Track Booking"
          onPress={() =>
            router.navigate({
              pathname: '/(guest)/bookings/[ref]',
              params: { ref: bookingReference, guestEmail },
            })
          }
        />
        {/* Else the phone's back button would lead from there to the hotel, as if nothing were booked yet. */}
        <Button title="Return to Home" variant="secondary" onPress={() => openAlone('(guest)')} />
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  result: { alignItems: 'center', gap: 12, paddingVertical: THEME.spacing.md },
  mark: {
    width: 64,
    height: 64,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: THEME.borderRadius.full,
    backgroundColor: THEME.colors.success,
  },
  warning: { backgroundColor: THEME.colors.warning },
  markText: { fontSize: 32, lineHeight: 38, fontWeight: '700', color: THEME.colors.textInverse },
  resultTexts: { gap: 4 },
  title: { ...THEME.typography.h1, textAlign: 'center' },
  subtitle: { ...THEME.typography.body, color: THEME.colors.textSecondary, textAlign: 'center' },
  pay: { alignSelf: 'stretch', marginTop: 4 },
  reference: { alignItems: 'center', gap: 4 },
  referenceLabel: {
    fontSize: 11,
    fontWeight: '600',
    letterSpacing: 0.6,
    textTransform: 'uppercase',
    color: TONE_COLORS.accent.text,
  },
  referenceText: { ...THEME.typography.title, letterSpacing: 1 },
  hint: { ...THEME.typography.caption, textAlign: 'center' },
});

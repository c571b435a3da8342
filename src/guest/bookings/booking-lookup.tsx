import { useRouter } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, TextInput } from 'react-native';
import { bookingsService } from '@/core/domain/bookings/bookings-service';
import { useInFront } from '@/core/navigation/use-in-front';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { INPUT } from '@/core/ui/fields/input-kinds';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useSubmission } from '@/core/write/use-submission';
import { ErrorBox } from '@/guest/error-box';
import { bookingFailure } from './booking-rules';

/** Finds a booking for anyone who knows its reference and, without an account, the guest's e-mail address. */
export function BookingLookup({ reference: initial = '' }: { reference?: string }) {
  const router = useRouter();
  const isInFront = useInFront();
  const [reference, setReference] = useState(initial);
  const [email, setEmail] = useState('');
  const { busy, error, setError, submit } = useSubmission();

  function handleLookup() {
    const typed = reference.trim().toUpperCase();
    const guestEmail = email.trim();
    if (!typed) return setError('Please enter a booking reference code.');
    submit(
      async () => {
        const booking = await bookingsService.findByReference(typed, guestEmail || undefined);
        if (!isInFront()) return;
        router.navigate({
          pathname: '/(guest)/bookings/[ref]',
          params: { ref: booking.bookingReference, ...(guestEmail && { guestEmail }) },
        });
      },
      (failure) =>
        bookingFailure(failure, 'Booking not found. Please verify the reference and email address.'),
    );
  }

  return (
    <Card title="Find Any Booking">
      <Text style={styles.text}>Enter your confirmation reference to view status or cancel.</Text>
      <ErrorBox message={error} />
      <TextInput
        aria-label="Reference code"
        placeholder="Reference Code (e.g. BK-40819A)"
        placeholderTextColor={THEME.colors.textMuted}
        value={reference}
        onChangeText={setReference}
        autoCapitalize="characters"
        autoCorrect={false}
        returnKeyType="search"
        onSubmitEditing={handleLookup}
        style={opsStyles.input}
      />
      <TextInput
        aria-label="Guest email"
        placeholder="Guest Email (for guest verification)"
        placeholderTextColor={THEME.colors.textMuted}
        value={email}
        onChangeText={setEmail}
        {...INPUT.email}
        returnKeyType="search"
        onSubmitEditing={handleLookup}
        style={opsStyles.input}
      />
      <Button title="Look Up Reservation" onPress={handleLookup} loading={busy} />
    </Card>
  );
}

const styles = StyleSheet.create({
  text: { ...THEME.typography.body, color: THEME.colors.textSecondary },
});

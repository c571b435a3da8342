/*
 * Renders the guest's contact and invoicing fields as a controlled form: the text lives with the
 * parent, and each edit goes up as a small change to be merged there. When a booking attempt
 * reports fields to mend, the first of them receives the focus, and its error shows for as long as
 * the field stays blank. The keyboard's next key walks through the fields by means of refs,
 * passing over the email when it is fixed.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, View, type TextInput } from 'react-native';
import { BOOKING_MOBILE_MESSAGE, isValidBookingMobile } from '@/core/domain/patterns';
import { Card } from '@/core/ui/cards/card';
import { INPUT, NEXT } from '@/core/ui/fields/input-kinds';
import { TextField } from '@/core/ui/fields/text-field';
import type { GuestDetails, RequiredDetail } from './booking-submission-rules';

interface GuestDetailsCardsProps {
  details: GuestDetails;
  /**
   * Receives only the edited field, such as `{ email: 'a' }`, so the parent must merge it into the
   * details rather than replace them.
   */
  onChange: (change: Partial<GuestDetails>) => void;
  /** What was missing or wrong at the last attempt to book; the first of it gets the focus. */
  toMend: RequiredDetail[];
  /** The booking appears in the guest's own list by this address, so it can't be another one. */
  isEmailFixed: boolean;
  editable: boolean;
}

export function GuestDetailsCards({
  details,
  onChange,
  toMend,
  isEmailFixed,
  editable,
}: GuestDetailsCardsProps) {
  // Only fields that something moves the focus to have a ref; company name and special requests
  // are reached by touch.
  const firstName = useRef<TextInput>(null);
  const lastName = useRef<TextInput>(null);
  const email = useRef<TextInput>(null);
  const mobile = useRef<TextInput>(null);
  const gstText = useRef<TextInput>(null);

  // Runs when the array itself changes, not its contents. A new array for each attempt brings the
  // focus back even if the same fields are wrong, but one rebuilt on every render would pull the
  // focus away while the guest types.
  useEffect(() => {
    const [first] = toMend;
    // With `['email', 'mobile']` the email gets the focus; an empty array leaves it where it is.
    // The keys here must cover each `RequiredDetail`.
    if (first) ({ firstName, lastName, email, mobile })[first].current?.focus();
  }, [toMend]);

  const field = (name: keyof GuestDetails) => ({
    value: details[name],
    onChangeText: (text: string) => onChange({ [name]: text }),
    editable,
  });
  // Looks at the current text too, so the error goes away on the first visible character, without
  // a new attempt. Spaces alone still count as blank.
  const isMissing = (name: RequiredDetail) => toMend.includes(name) && !details[name].trim();
  const required = (name: RequiredDetail) => (isMissing(name) ? 'Required' : null);

  const mobileHint = 'Required to submit the booking. The hotel uses it to reach you about your stay.';
  // Checked on each render, whether or not a booking was attempted. A blank number isn't wrong
  // here, which leaves that case to `isMissing`.
  const isMobileWrong = !!details.mobile.trim() && !isValidBookingMobile(details.mobile);

  // In the email field `editable` must come after the `field('email')` spread, or the spread would
  // unlock a fixed address.
  return (
    <>
      <Card title="Guest Information">
        <View style={styles.fields}>
          <View style={styles.names}>
            <View style={styles.name}>
              <TextField
                ref={firstName}
                label="First Name *"
                placeholder="Ananya"
                {...INPUT.firstName}
                error={required('firstName')}
                {...NEXT}
                onSubmitEditing={() => lastName.current?.focus()}
                {...field('firstName')}
              />
            </View>
            <View style={styles.name}>
              <TextField
                ref={lastName}
                label="Last Name *"
                placeholder="Iyer"
                {...INPUT.lastName}
                error={required('lastName')}
                {...NEXT}
                onSubmitEditing={() => (isEmailFixed ? mobile : email).current?.focus()}
                {...field('lastName')}
              />
            </View>
          </View>
          <TextField
            ref={email}
            label="Email Address *"
            placeholder="ananya@example.com"
            {...INPUT.email}
            error={required('email')}
            hint={isEmailFixed ? 'Your account email. The booking will appear in My Bookings.' : null}
            {...NEXT}
            onSubmitEditing={() => mobile.current?.focus()}
            {...field('email')}
            editable={editable && !isEmailFixed}
          />
          <TextField
            ref={mobile}
            label="Mobile Number *"
            placeholder="9876543210"
            {...INPUT.phone}
            returnKeyType="done"
            error={isMobileWrong ? BOOKING_MOBILE_MESSAGE : isMissing('mobile') ? mobileHint : null}
            hint={mobileHint}
            {...field('mobile')}
          />
          <TextField
            label="Special Requests (Optional)"
            placeholder="High floor, quiet room, late check-in..."
            multiline
            numberOfLines={3}
            style={styles.requests}
            {...field('specialRequests')}
          />
        </View>
      </Card>
      <Card title="Corporate / Tax Invoicing (Optional)">
        <View style={styles.fields}>
          <TextField
            label="Company Name"
            placeholder="Talvor Travel Solutions Ltd."
            {...INPUT.company}
            {...NEXT}
            onSubmitEditing={() => gstText.current?.focus()}
            {...field('companyName')}
          />
          <TextField
            ref={gstText}
            label="GSTIN / Tax ID"
            placeholder="27ABCDE1234F1Z5"
            autoCapitalize="characters"
            autoCorrect={false}
            autoComplete="off"
            returnKeyType="done"
            {...field('gstText')}
          />
        </View>
      </Card>
    </>
  );
}

/**
 * The negative margin takes back the room below the last field, and `flex: 1` splits the row
 * evenly between the two names.
 */
const styles = StyleSheet.create({
  // Every field leaves room below itself.
  fields: { marginBottom: -12 },
  names: { flexDirection: 'row', gap: 12 },
  name: { flex: 1 },
  requests: { minHeight: 84, textAlignVertical: 'top' },
});

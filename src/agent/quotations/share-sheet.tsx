/*
 * Has a share link made for a quotation and then shows it with the outcome of its delivery. While
 * `shared` is null the sheet is a form for email and phone; once a reply has been parsed it
 * becomes the result, and the footer changes with it. `useSubmission` runs the request and
 * supplies `busy`, which locks the form, and `error`, worded by `failureText`. Passing the link on
 * by WhatsApp or SMS is left to the share function of the device.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { isUnanswered } from '@/core/api/api-error';
import { readableError } from '@/core/api/readable-error';
import { shareText } from '@/core/device/links';
import type { Quotation } from '@/core/domain/bookings/quotation';
import {
  emailDeliveryText,
  parseShareResult,
  phoneDeliveryText,
  quoteRef,
  shareMessage,
  type QuotationShare,
} from '@/core/domain/bookings/quotation-rules';
import { quotationsService } from '@/core/domain/bookings/quotations-service';
import { formatDate } from '@/core/format/dates';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { Button } from '@/core/ui/button';
import { FormError } from '@/core/ui/fields/form-error';
import { INPUT } from '@/core/ui/fields/input-kinds';
import { TextField } from '@/core/ui/fields/text-field';
import { Sheet } from '@/core/ui/screen/sheet';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { useSubmission } from '@/core/write/use-submission';
import { refreshQuotations } from '../agent-queries';

interface ShareSheetProps {
  quotation: Quotation;
  onClose: () => void;
}

/** Makes a new link for the client, which ends the one before; so only its own buttons close it. */
export function ShareSheet({ quotation, onClose }: ShareSheetProps) {
  // Only the starting value: what the agent types stays in this sheet, and a later change of the
  // quotation doesn't overwrite it.
  const [email, setEmail] = useState(quotation.clientEmail);
  const [phone, setPhone] = useState(quotation.clientPhone);
  // Nothing sets it back to null, so another link takes a newly opened sheet.
  const [shared, setShared] = useState<QuotationShare | null>(null);
  const { busy, error, submit } = useSubmission();
  // Follows `busy`, as the fields and Cancel do: if the sheet were gone before the reply, the
  // agent wouldn't get to see the new link.
  useStayWhile(busy);

  const generate = () =>
    submit(async () => {
      // A blank field is passed as undefined and not as ''. The refresh sits in `finally` because
      // a request that fails here may still have changed the quotation on the server; `void` keeps
      // the agent from waiting for it.
      const reply = await quotationsService
        .share(quotation.id, email.trim() || undefined, phone.trim() || undefined)
        .finally(() => void refreshQuotations());
      const share = parseShareResult(reply);
      // Thrown inside `submit`, so a reply without a usable link ends like a failed request and
      // the form stays open for another try.
      if (!share) throw new Error('The server did not return a share link. Please try again.');
      setShared(share);
    }, failureText);

  // With a link at hand only Done is left, so a second press can't make another link and end the
  // one just shown.
  const buttons = shared ? (
    <Button title="Done" variant="secondary" onPress={onClose} style={styles.button} />
  ) : (
    <>
      <Button title="Cancel" variant="secondary" disabled={busy} onPress={onClose} style={styles.button} />
      <Button title="Generate Link" variant="accent" loading={busy} onPress={generate} style={styles.main} />
    </>
  );
  return (
    <Sheet
      visible
      title="Share Quotation Proposal"
      subtitle="An email is sent if you enter one. Share the link by WhatsApp or SMS from here."
      footer={<View style={styles.buttons}>{buttons}</View>}
    >
      {shared ? (
        <SharedLink quotation={quotation} share={shared} email={email.trim()} />
      ) : (
        <>
          <TextField
            label="Recipient Email"
            placeholder="client@example.com"
            {...INPUT.email}
            autoComplete="off"
            value={email}
            onChangeText={setEmail}
            editable={!busy}
          />
          <TextField
            label="Recipient Phone (Optional)"
            placeholder="+1234567890"
            {...INPUT.phone}
            autoComplete="off"
            value={phone}
            onChangeText={setPhone}
            editable={!busy}
          />
          <FormError>{error}</FormError>
        </>
      )}
    </Sheet>
  );
}

/**
 * Without an answer nobody knows whether the server made the new link, and if it did, the earlier
 * one has ended. Only then is the warning added; a refusal that did arrive is shown with its
 * reason alone.
 */
function failureText(failure: unknown): string {
  const reason = readableError(failure, 'Failed to share quotation', ', ');
  if (!isUnanswered(failure)) return reason;
  return `${reason} A link that you shared earlier may no longer work: generate a new one.`;
}

/**
 * The link is shown whatever became of the email, since the agent can still pass it on by hand.
 */
function SharedLink({
  quotation,
  share: { url, expiresAt, ...share },
  email,
}: {
  quotation: Quotation;
  share: QuotationShare;
  /** That was sent with it. */
  email: string;
}) {
  // `share` is what remains after `url` and `expiresAt`: the outcome for phone and email. The
  // phone line appears only when there is a text for it, and then in the danger colour.
  const phoneText = phoneDeliveryText(share.phone);
  // Any status other than 'sent' gets the danger colour.
  const emailTone = share.email.status === 'sent' ? 'success' : 'danger';
  // A failed share is dropped without a message: the link stays on screen, can be selected there,
  // and the button can be pressed again.
  const openShareSheet = (link: string) =>
    void shareText({
      title: `Quotation ${quoteRef(quotation)}`,
      message: shareMessage(quotation, link),
    }).catch(() => {});
  // The result takes the place of the form within the same sheet, so its heading is a polite live
  // region, which lets a screen reader on Android speak the change.
  return (
    <View style={styles.result}>
      <Text accessibilityLiveRegion="polite" style={THEME.typography.h3}>
        ✓ Share link ready
      </Text>
      <Text style={[THEME.typography.body, { color: TONE_COLORS[emailTone].text }]}>
        {emailDeliveryText(share.email, email)}
      </Text>
      {phoneText && (
        <Text style={[THEME.typography.body, { color: TONE_COLORS.danger.text }]}>{phoneText}</Text>
      )}
      <View style={styles.link}>
        <Text style={THEME.typography.caption}>Link for the client:</Text>
        <Text selectable numberOfLines={3} style={THEME.typography.body}>
          {url}
        </Text>
      </View>
      {expiresAt && (
        <Text style={THEME.typography.caption}>
          {`Valid until ${formatDate(expiresAt)}. Sharing again creates a new link and the old one stops working.`}
        </Text>
      )}
      <Button
        title="Share link (WhatsApp, SMS, copy…)"
        variant="accent"
        onPress={() => openShareSheet(url)}
      />
    </View>
  );
}

/**
 * With 308 points to share, the gap takes 8, Cancel gets 100 and Generate Link 200. Done has the
 * row to itself.
 */
const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: 8 },
  button: { flex: 1 },
  main: { flex: 2 },
  result: { gap: 10 },
  link: { gap: 2, padding: 12, borderRadius: 10, backgroundColor: THEME.colors.surfaceSubtle },
});

import type { ReactNode } from 'react';
import { Platform, Pressable, StyleSheet, Text, View } from 'react-native';
import { openUrl } from '@/core/device/links';
import { dateWithYear, label, shortDate } from '@/core/format/display';
import { useAuth } from '@/core/session/session-provider';
import { Button } from '@/core/ui/button';
import { CARD_LOOK } from '@/core/ui/cards/card';
import { Divider, FactRow } from '@/core/ui/cards/fact-row';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { heading } from '@/core/ui/screen/heading';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS, type Tone } from '@/core/ui/tones';
import {
  cancellationSummary,
  canClaim,
  canRespond,
  quoteGuests,
  quoteLines,
  quoteMoney,
  quoteView,
  type QuoteView,
  type SharedQuote,
} from './shared-quote-rules';
import { sharedQuoteService } from './shared-quote-service';
import type { QuoteAnswer } from './use-quote-answer';

const STATE: Record<QuoteView, { text: string; tone: Tone }> = {
  open: { text: 'Awaiting your answer', tone: 'info' },
  accepted: { text: 'Accepted', tone: 'success' },
  declined: { text: 'Declined', tone: 'danger' },
  expired: { text: 'Expired', tone: 'warning' },
};

interface QuoteLetterProps {
  token: string;
  quote: SharedQuote;
  answer: QuoteAnswer;
}

/** The agent's proposal, from the stay to the signature, and below it what the client can do. */
export function QuoteLetter({ token, quote, answer }: QuoteLetterProps) {
  const { user } = useAuth();
  const today = new Date().toISOString().slice(0, 10);
  const view = quoteView(quote, today);
  const isOpen = canRespond(quote, today);
  const isOwn = !!user && quote.claimedCustomerId === user.id;
  const { outcome, sending, isBusy } = answer;

  return (
    <>
      <View style={styles.pills}>
        <Pill {...STATE[view]} />
        {isOwn && <Pill text="In your account" tone="success" />}
      </View>
      {outcome && outcome.tone !== 'danger' && <Notice {...outcome} />}
      <Paper quote={quote} isAnswered={view === 'accepted' || view === 'declined'} />

      <View style={styles.buttons}>
        {isOpen && <AnswerButtons quote={quote} answer={answer} />}
        {view !== 'declined' && (
          <>
            {!isOwn && canClaim(user?.role) && (
              <Button
                title="Save to my account"
                variant="outline"
                loading={sending === 'claim'}
                disabled={isBusy}
                onPress={() => answer.send('claim')}
              />
            )}
            {!user && (
              <Text style={styles.hint}>
                {isOpen && 'You don’t need an account to answer. '}
                To keep this quotation in your account, sign in as a guest and open the link again.
              </Text>
            )}
            <Button
              title="Printable version"
              variant="secondary"
              size="sm"
              style={styles.print}
              onPress={() => void openUrl(sharedQuoteService.previewUrl(token))}
            />
          </>
        )}
      </View>
    </>
  );
}

function AnswerButtons({ quote, answer: { send, sending, isBusy } }: Omit<QuoteLetterProps, 'token'>) {
  const stay = `${shortDate(quote.checkInDate)} – ${shortDate(quote.checkOutDate)}`;
  const total = quoteMoney(quote.grandTotal, quote.currency);
  const accept = () =>
    send('accept', {
      title: 'Accept this quotation?',
      message: `${quote.hotelName}, ${stay}, ${total}. The price is checked again before it is accepted.`,
      confirmLabel: 'Accept',
    });
  const decline = () =>
    send('decline', {
      title: 'Decline this quotation?',
      message: 'The link stops working and your travel agent is told. This cannot be undone.',
      cancelLabel: 'Keep it',
      confirmLabel: 'Decline',
      destructive: true,
    });
  return (
    <>
      <Button
        title="Accept quotation"
        variant="accent"
        size="lg"
        textStyle={styles.accept}
        loading={sending === 'accept'}
        disabled={isBusy}
        onPress={accept}
      />
      <Button
        title="Decline"
        variant="secondary"
        loading={sending === 'decline'}
        disabled={isBusy}
        onPress={decline}
      />
    </>
  );
}

function Paper({ quote, isAnswered }: { quote: SharedQuote; isAnswered: boolean }) {
  const cancellation = cancellationSummary(quote.policy);
  const { agentName, agentEmail } = quote;
  return (
    <View style={styles.paper}>
      {!!quote.hotelAddress && <Text style={styles.address}>{quote.hotelAddress}</Text>}

      <Passage title="Your stay">
        <FactRow label="Check-in" value={dateWithYear(quote.checkInDate)} />
        <FactRow label="Check-out" value={dateWithYear(quote.checkOutDate)} />
        <FactRow label="Nights" value={String(quote.nightsCount)} />
        <FactRow label="Room" value={quote.roomType} whole />
        {!!quote.mealPlan && <FactRow label="Meal plan" value={label(quote.mealPlan)} whole />}
        <FactRow label="Guests" value={quoteGuests(quote)} whole />
        {!!quote.clientName && <FactRow label="Prepared for" value={quote.clientName} whole />}
      </Passage>

      <Passage title="Price">
        {quoteLines(quote).map(({ label: name, amount }) => (
          <FactRow
            key={name}
            label={name}
            value={`${amount < 0 ? '−' : ''}${quoteMoney(Math.abs(amount), quote.currency)}`}
          />
        ))}
        <Divider />
        <View accessible style={styles.total}>
          <Text style={styles.totalLabel}>Total</Text>
          <Text style={styles.totalValue}>{quoteMoney(quote.grandTotal, quote.currency)}</Text>
        </View>
        {quote.status === 'ACCEPTED' && (
          <Text style={styles.caption}>Your travel agent confirms the booking with you.</Text>
        )}
        {!isAnswered && !!quote.validUntil && (
          <Text style={styles.caption}>
            {`Valid until ${dateWithYear(quote.validUntil)}. Your travel agent confirms rates and rooms once you accept.`}
          </Text>
        )}
      </Passage>

      {cancellation && (
        <Passage title="Cancellation">
          <Pill text={cancellation.title} tone={cancellation.tone} />
          <Text style={styles.text}>{cancellation.text}</Text>
        </Passage>
      )}

      {(!!quote.notes || !!quote.termsAndConditions) && (
        <Passage title="Notes and terms">
          {!!quote.notes && <Text style={styles.text}>{quote.notes}</Text>}
          {!!quote.termsAndConditions && <Text style={styles.text}>{quote.termsAndConditions}</Text>}
        </Passage>
      )}

      <Passage title="Your travel agent">
        <View>
          <Text style={styles.signature}>{quote.agentCompany ?? 'Talvor travel partner'}</Text>
          {!!agentName && <Text style={styles.text}>{agentName}</Text>}
          {!!agentEmail && (
            <Pressable
              role="link"
              onPress={() => void openUrl(`mailto:${agentEmail}`)}
              style={({ pressed }) => [styles.mail, pressed && styles.pressed]}
            >
              <Text style={styles.mailText}>{agentEmail}</Text>
            </Pressable>
          )}
        </View>
      </Passage>
    </View>
  );
}

function Passage({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View style={styles.passage}>
      <Text {...heading(2)} style={styles.title}>
        {title}
      </Text>
      {children}
    </View>
  );
}

const SERIF = Platform.select({ android: 'serif', default: 'Georgia, "Noto Serif", serif' });

const styles = StyleSheet.create({
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: THEME.spacing.sm, marginBottom: 12 },
  paper: { ...CARD_LOOK, gap: 28, paddingVertical: 24, paddingHorizontal: 20 },
  address: { ...THEME.typography.body, color: THEME.colors.textSecondary, marginBottom: -8 },
  passage: { gap: 10 },
  title: { fontFamily: SERIF, fontSize: 20, lineHeight: 26, color: THEME.colors.text },
  total: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', justifyContent: 'space-between' },
  totalLabel: { fontSize: 17, fontWeight: '700', color: THEME.colors.text },
  totalValue: {
    fontFamily: SERIF,
    fontSize: 28,
    lineHeight: 36,
    color: THEME.colors.text,
    fontVariant: ['lining-nums'],
  },
  caption: { fontSize: 13, lineHeight: 19, color: THEME.colors.textSecondary },
  text: { fontSize: 15, lineHeight: 23, color: THEME.colors.text },
  signature: { fontFamily: SERIF, fontSize: 17, lineHeight: 25, color: THEME.colors.text },
  mail: { minHeight: 48, alignSelf: 'flex-start', justifyContent: 'center' },
  mailText: { fontSize: 15, fontWeight: '600', color: TONE_COLORS.accent.text },
  pressed: { opacity: 0.6 },
  buttons: { gap: 12, marginTop: THEME.spacing.lg },
  accept: { fontSize: 17, lineHeight: 22 },
  hint: { ...THEME.typography.body, color: THEME.colors.textSecondary, textAlign: 'center' },
  print: { alignSelf: 'center' },
});

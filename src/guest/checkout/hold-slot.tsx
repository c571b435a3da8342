/*
 * Shows one card, or nothing, for the current state of the room hold. The checks run in a fixed
 * order: locking in progress, then a hold, then an expired hold, then an error. Both the timer and
 * the trouble cards lead back to the same `refreshHold`, and `disabled` reaches them all so that
 * the hold stays put while a booking is sent.
 */
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { InventoryTimer } from './inventory-timer';
import type { useInventoryHold } from './use-inventory-hold';

interface HoldSlotProps {
  /**
   * Derived from the hook's return type, so a change to these members there shows up here as a
   * type error.
   */
  inventory: Pick<
    ReturnType<typeof useInventoryHold>,
    'hold' | 'status' | 'isLocking' | 'errorMessage' | 'refreshHold'
  >;
  /** A booking is being sent with the hold, which must not change meanwhile. */
  disabled: boolean;
  /** The room may be gone because the guest has it. */
  mayBeBooked: boolean;
}

/** Tells the guest whether the room is theirs for the moment. */
export function HoldSlot({ inventory, disabled, mayBeBooked }: HoldSlotProps) {
  const { hold, status, isLocking, errorMessage, refreshHold } = inventory;
  // Comes first because a hold or an old error may still be present while a new lock is under way,
  // and the progress card must win over both.
  if (isLocking) {
    return (
      <Card tone="info" aria-live="polite" style={styles.locking}>
        <ActivityIndicator size="small" color={THEME.colors.accent} />
        <Text style={styles.lockingText}>Securing temporary room hold & calculating rates...</Text>
      </Card>
    );
  }
  // A present hold outranks `status`, so the two cards below appear only when there is none.
  if (hold) {
    return (
      <InventoryTimer
        expiresAt={hold.expiresAt}
        holdId={hold.holdId}
        onRefresh={refreshHold}
        isRefreshing={isLocking}
        disabled={disabled}
      />
    );
  }
  if (status === 'expired') {
    return (
      <Trouble
        title="Inventory Hold Expired"
        text="Your exclusive room hold expired. Please re-lock to secure availability."
        action="🔄 Re-lock Room Inventory"
        spokenAction="Re-lock Room Inventory"
        onAction={refreshHold}
        disabled={disabled}
      />
    );
  }
  if (status === 'error') {
    // `||` also replaces an empty message. The reason is followed by a further sentence, so it
    // should end with its own full stop. With no message the guest reads "The room may have just
    // sold out for these dates. Try again, or go back..."; when `mayBeBooked` is set, the reason
    // isn't shown at all.
    const reason = errorMessage || 'The room may have just sold out for these dates.';
    return (
      <Trouble
        title="Could not reserve this room"
        text={
          mayBeBooked
            ? 'Your last attempt got no answer and may have booked this stay. Please look in My Bookings before you book again.'
            : `${reason} Try again, or go back and pick another room or dates.`
        }
        action="Try again"
        onAction={refreshHold}
        disabled={disabled}
      />
    );
  }
  // Any other status without a hold takes up no space.
  return null;
}

interface TroubleProps {
  title: string;
  text: string;
  action: string;
  /**
   * Wording for screen readers, needed when `action` carries an emoji.
   */
  spokenAction?: string;
  onAction: () => void;
  disabled: boolean;
}

/**
 * The title and text are grouped as one accessible element, so they are read out together as an
 * alert. The button stays outside that group to remain reachable by itself.
 */
function Trouble({ title, text, action, spokenAction, onAction, disabled }: TroubleProps) {
  return (
    <Card tone="danger">
      <View accessible role="alert" aria-live="polite" style={styles.texts}>
        <Text style={styles.title}>⚠️ {title}</Text>
        <Text style={THEME.typography.body}>{text}</Text>
      </View>
      <Button
        title={action}
        accessibilityLabel={spokenAction}
        variant="danger"
        disabled={disabled}
        onPress={onAction}
      />
    </Card>
  );
}

/**
 * `flex: 1` on the locking text keeps it to the width left beside the spinner, so that it wraps.
 */
const styles = StyleSheet.create({
  locking: {
    // As high as the card that is about to take its place.
    minHeight: 96,
    flexDirection: 'row',
    alignItems: 'center',
  },
  lockingText: { ...THEME.typography.body, flex: 1 },
  texts: { gap: 4 },
  title: { fontSize: 15, lineHeight: 20, fontWeight: '700', color: TONE_COLORS.danger.text },
});

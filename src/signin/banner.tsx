/*
 * Draws a message box in the colours of its tone, and builds on it the panel that reports finished
 * work. The message is marked as an alert and a polite live region for screen readers, and
 * whatever is passed as children follows it inside the box.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/core/ui/button';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS, type Tone } from '@/core/ui/tones';

interface BannerProps {
  tone: Tone;
  text: string;
  /** What follows from the text, such as the next step. */
  children?: ReactNode;
}

export function Banner({ tone, text, children }: BannerProps) {
  // The tone's text colour is renamed because text already holds the message.
  const { background, border, text: color } = TONE_COLORS[tone];
  return (
    <View style={[styles.banner, { backgroundColor: background, borderColor: border }]}>
      <Text role="alert" accessibilityLiveRegion="polite" style={[styles.text, { color }]}>
        {text}
      </Text>
      {children}
    </View>
  );
}

/**
 * A missing step is skipped, so an optional text can be passed without filtering. Steps are keyed
 * by their words and must therefore differ from one another.
 */
interface DonePanelProps {
  message: string;
  /** What the user does next, in words. */
  steps?: (string | undefined)[];
  actionLabel: string;
  onAction: () => void;
}

/** Takes the form's place once its work is done. */
export function DonePanel({ message, steps = [], actionLabel, onAction }: DonePanelProps) {
  return (
    <Banner tone="success" text={message}>
      {steps.map(
        (step) =>
          step && (
            <Text key={step} style={THEME.typography.body}>
              {step}
            </Text>
          ),
      )}
      <Button title={actionLabel} onPress={onAction} />
    </Banner>
  );
}

const styles = StyleSheet.create({
  banner: {
    gap: 12,
    padding: THEME.spacing.md,
    marginBottom: THEME.spacing.lg,
    borderWidth: 1,
    borderRadius: THEME.borderRadius.md,
  },
  text: { fontSize: 14, lineHeight: 20, fontWeight: '500' },
});

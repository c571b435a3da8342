import type { ComponentProps, ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { MAY_BE_DONE } from '@/core/api/api-error';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { FormError } from '@/core/ui/fields/form-error';
import { AtFoot } from '@/core/ui/screen/at-foot';
import { TONE_COLORS } from '@/core/ui/tones';
import { useBriefly } from '@/core/write/use-briefly';
import { WriteNotice } from '@/core/write/write-notice';
import type { Submission } from './use-write-form';

interface SubmitButtonProps extends ComponentProps<typeof Button> {
  form: {
    submission: Submission;
    /** What the press does besides, by a switch that is out of sight from here. */
    warning?: string | null;
  };
  /** A lesser button on its left. */
  beside?: ReactNode;
  /** The screen's main action: it stands at the foot of the screen or sheet, with what is wrong above it. */
  atFoot?: boolean;
}

/**
 * Sends a form, and says above what is wrong. After an attempt without an answer it repeats that one, whatever `onPress`
 * would check or send by now.
 */
export function SubmitButton({
  form,
  onPress,
  disabled,
  loading,
  beside,
  atFoot = false,
  style,
  ...button
}: SubmitButtonProps) {
  const { isBusy, isOutdated, failure, unanswered } = form.submission;
  const isResting = useBriefly(!!form.submission.isResting);
  const submit = (
    <Button
      {...button}
      loading={loading || (isBusy && !isOutdated)}
      disabled={isOutdated || ((disabled || isResting) && !unanswered)}
      onPress={unanswered?.repeat ?? onPress}
      style={[!!beside && styles.wide, style]}
    />
  );
  // A server too busy for the repeat says nothing about the attempt before.
  const reason = failure ?? 'The last attempt got no answer.';
  const text = reason.includes(MAY_BE_DONE) ? reason : `${reason} ${MAY_BE_DONE}`;
  const content = (
    <>
      {unanswered ? (
        <Notice
          tone="warning"
          title={text}
          message="Send it again as it stands: it can’t be done twice."
          actionLabel={isBusy ? undefined : 'Start again'}
          onAction={unanswered.startAgain}
        />
      ) : (
        <FormError>{failure}</FormError>
      )}
      {!!form.warning && <Text style={styles.warning}>{form.warning}</Text>}
      {isOutdated && <WriteNotice write={{ ...form.submission, failure: null }} />}
      {beside ? (
        <View style={styles.row}>
          <View style={styles.narrow}>{beside}</View>
          {submit}
        </View>
      ) : (
        submit
      )}
    </>
  );
  return atFoot ? <AtFoot stays={!!failure}>{content}</AtFoot> : content;
}

const styles = StyleSheet.create({
  warning: {
    fontSize: 14,
    lineHeight: 20,
    fontWeight: '600',
    color: TONE_COLORS.warning.text,
    marginBottom: 8,
  },
  row: { flexDirection: 'row', gap: 8 },
  narrow: { flex: 1 },
  wide: { flex: 2 },
});

import { StyleSheet, Text, View } from 'react-native';
import { Button } from '../button';
import { opsStyles } from './ops-styles';

interface PagerProps {
  /** What is shown: "Page 2 of 5", or a date. */
  label: string;
  /** Nothing where there is no earlier one. */
  onPrevious?: (() => void) | null;
  onNext?: (() => void) | null;
  previousTitle?: string;
  nextTitle?: string;
  /** For a title that is only a sign. */
  previousSpoken?: string;
  nextSpoken?: string;
}

/** Goes through pages, days or weeks. */
export function Pager({
  label,
  onPrevious,
  onNext,
  previousTitle = 'Previous',
  nextTitle = 'Next',
  previousSpoken = previousTitle,
  nextSpoken = nextTitle,
}: PagerProps) {
  return (
    <View style={styles.row}>
      <Button
        title={previousTitle}
        accessibilityLabel={previousSpoken}
        variant="secondary"
        size="sm"
        disabled={!onPrevious}
        onPress={() => onPrevious?.()}
      />
      <Text accessibilityLiveRegion="polite" style={[opsStyles.line, styles.label]}>
        {label}
      </Text>
      <Button
        title={nextTitle}
        accessibilityLabel={nextSpoken}
        variant="secondary"
        size="sm"
        disabled={!onNext}
        onPress={() => onNext?.()}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: 12 },
  label: { flex: 1, marginTop: 0, textAlign: 'center', fontVariant: ['tabular-nums'] },
});

import { createContext, use, type ReactNode } from 'react';
import { StyleSheet, Text, View, type TextProps } from 'react-native';
import { opsStyles } from '../screen/ops-styles';
import { THEME } from '../theme';
import { TONE_COLORS } from '../tones';

/** True in the frames of the operations screens, which set their labels in capitals; sheets and guests' pages don't. */
export const OpsFields = createContext(false);

/** The tallest label of a row of fields: all of them get its height, so that the inputs stand in line. */
export const RowLabels = createContext<{ height: number; report: (height: number) => void } | null>(null);

interface FieldFrameProps {
  label: string;
  /**
   * For the input's `aria-labelledby`. Android's screen reader reads no `aria-label` where the input holds a text, and says
   * the name twice where it doesn't.
   */
  labelId?: string;
  labelRight?: ReactNode;
  oneLine?: boolean;
  error?: string | null;
  /** Shown while there is no error. */
  hint?: string | null;
  flex?: boolean;
  children: ReactNode;
}

/** What all fields have in common: the label above the input, and what is wrong or worth knowing below. */
export function FieldFrame({
  label,
  labelId,
  labelRight,
  oneLine = false,
  error,
  hint,
  flex = false,
  children,
}: FieldFrameProps) {
  const row = use(RowLabels);
  return (
    <View style={[styles.field, flex && styles.flex]}>
      <View style={[styles.head, !!row && { minHeight: row.height }]}>
        <View
          onLayout={row ? ({ nativeEvent }) => row.report(nativeEvent.layout.height) : undefined}
          style={styles.labels}
        >
          <FieldLabel nativeID={labelId} numberOfLines={oneLine ? 1 : undefined}>
            {label}
          </FieldLabel>
          {labelRight}
        </View>
      </View>
      {children}
      {error ? (
        <Text role="alert" accessibilityLiveRegion="polite" style={styles.error}>
          {error}
        </Text>
      ) : (
        !!hint && <Text style={[opsStyles.caption, styles.hint]}>{hint}</Text>
      )}
    </View>
  );
}

/** For what is no input of its own, such as a group of buttons. */
export function FieldLabel(text: TextProps) {
  const inOperations = use(OpsFields);
  return <Text {...text} style={[inOperations ? opsStyles.label : styles.plainLabel, styles.label]} />;
}

const styles = StyleSheet.create({
  field: { marginBottom: 12 },
  flex: { flex: 1 },
  head: { justifyContent: 'flex-end' },
  // A long label at a large text size sends its neighbour to the next line.
  labels: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    columnGap: 8,
  },
  label: { flexShrink: 1 },
  plainLabel: { fontSize: 13, fontWeight: '600', color: THEME.colors.text, marginBottom: 6 },
  error: { fontSize: 13, lineHeight: 18, color: TONE_COLORS.danger.text, marginTop: 6 },
  hint: { marginTop: 6 },
});

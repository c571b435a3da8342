import { useImperativeHandle, useRef, type ReactNode, type Ref } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { THEME } from '../theme';
import { OpsFrame, useSteadyBody, type OpsFrameProps } from './ops-frame';
import { COLUMN } from './page-styles';
import { PullToRefresh } from './pull-to-refresh';

interface OpsScreenProps extends OpsFrameProps {
  /** False for a screen that fills the rest by itself, up to the lower edge. */
  scroll?: boolean;
  onRefresh?: () => void;
  refreshing?: boolean;
  /** To scroll the body, for instance up to a list's next page. */
  scrollRef?: Ref<ScrollView | null>;
  /** For tables and boards, which use all of a wide window. */
  wide?: boolean;
  children?: ReactNode;
}

/** The frame of a screen outside the guests' pages. Long lists stand in an `OpsList`. */
export function OpsScreen({
  scroll = true,
  onRefresh,
  refreshing = false,
  scrollRef,
  wide = false,
  children,
  ...frame
}: OpsScreenProps) {
  const scroller = useRef<ScrollView>(null);
  useImperativeHandle<ScrollView | null, ScrollView | null>(scrollRef, () => scroller.current, []);
  const steady = useSteadyBody((y) => scroller.current?.scrollTo({ y, animated: false }));
  const column = !wide && styles.column;

  return (
    <OpsFrame {...frame} wide={wide} onNoticeHeight={steady.onNoticeHeight}>
      {scroll ? (
        <ScrollView
          ref={scroller}
          {...steady.body}
          style={styles.fill}
          contentContainerStyle={[styles.body, styles.scrolled, column, steady.room]}
          keyboardShouldPersistTaps="handled"
          refreshControl={onRefresh && <PullToRefresh refreshing={refreshing} onRefresh={onRefresh} />}
        >
          {children}
        </ScrollView>
      ) : (
        <View style={[styles.fill, styles.body, column]}>{children}</View>
      )}
    </OpsFrame>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  column: COLUMN,
  body: { padding: THEME.spacing.md, paddingBottom: 0 },
  scrolled: { paddingBottom: THEME.spacing.xxl },
});

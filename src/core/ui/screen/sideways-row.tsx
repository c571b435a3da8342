import { Children, useEffect, useEffectEvent, useRef, useState, type ReactNode } from 'react';
import { FlatList, Platform, Pressable, StyleSheet, Text, View } from 'react-native';
import { THEME } from '../theme';

// White enough for every surface that a row lies on.
const FADE = 'linear-gradient(to right, rgba(251, 252, 254, 0) 0%, rgb(251, 252, 254) 50%)';
const fade = Platform.select({
  web: { backgroundImage: FADE },
  default: { experimental_backgroundImage: FADE },
});

const EDGE = THEME.spacing.md;
const ARROW_WIDTH = 48;
const MOST_ATTEMPTS = 10;

interface SidewaysRowProps {
  /** The place of the child that is brought into sight, such as the chosen one. */
  shown?: number;
  /** For tabs, of which one is chosen. */
  role?: 'tablist';
  children: ReactNode;
}

/**
 * Any number of chips or buttons in one line that scrolls sideways, with an arrow for as long as more follow. Reaches to
 * the edges of the screen, card or sheet that it stands in, so give it a line of its own.
 */
export function SidewaysRow({ shown = -1, role, children }: SidewaysRowProps) {
  const row = useRef<FlatList<ReactNode>>(null);
  const [width, setWidth] = useState(0);
  const [contentWidth, setContentWidth] = useState(0);
  const [offset, setOffset] = useState(0);
  const hasMore = width > 0 && contentWidth - width - offset > EDGE;

  const attempts = useRef(0);
  function reveal(index: number) {
    const list = row.current;
    // There may be fewer by now.
    if (list && index < (list.props.data?.length ?? 0)) list.scrollToIndex({ index, viewPosition: 0.5 });
  }
  const onShown = useEffectEvent(() => {
    attempts.current = 0;
    if (shown >= 0) reveal(shown);
  });
  useEffect(() => onShown(), [shown]);

  return (
    <View style={styles.row}>
      <FlatList
        ref={row}
        role={role}
        horizontal
        data={Children.toArray(children)}
        renderItem={({ item }) => <>{item}</>}
        // It has not been measured yet, or is further along than what has been drawn.
        onScrollToIndexFailed={({ index, highestMeasuredFrameIndex, averageItemLength }) => {
          attempts.current += 1;
          if (attempts.current > MOST_ATTEMPTS) return;
          if (highestMeasuredFrameIndex > 0) {
            row.current?.scrollToOffset({ offset: index * averageItemLength, animated: false });
          }
          setTimeout(() => reveal(index), 100);
        }}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        onContentSizeChange={setContentWidth}
        scrollEventThrottle={100}
        onScroll={({ nativeEvent }) => setOffset(nativeEvent.contentOffset.x)}
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={styles.scroller}
        contentContainerStyle={styles.content}
      />
      {hasMore && (
        <>
          {/* No letters show around the arrow; what can still be read can be pressed. */}
          <View style={[styles.fade, fade]} />
          {/* Without a name for screen readers, which reach every chip as it is. */}
          <Pressable
            aria-hidden
            tabIndex={-1}
            onPress={() => row.current?.scrollToOffset({ offset: offset + width - 2 * ARROW_WIDTH })}
            style={styles.more}
          >
            <View style={styles.circle}>
              <Text maxFontSizeMultiplier={1} style={styles.arrow}>
                ›
              </Text>
            </View>
          </Pressable>
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  // The room above and below belongs to what can be touched, and would else be cut off.
  row: { marginHorizontal: -EDGE, marginVertical: -4 },
  scroller: { flexGrow: 0 },
  content: { alignItems: 'center', gap: 8, paddingVertical: 4, paddingHorizontal: EDGE },
  fade: { position: 'absolute', top: 4, bottom: 4, right: 0, width: 68, pointerEvents: 'none' },
  more: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    right: 0,
    width: ARROW_WIDTH,
    paddingRight: 8,
    alignItems: 'flex-end',
    justifyContent: 'center',
  },
  circle: {
    width: 32,
    height: 32,
    alignItems: 'center',
    borderRadius: 16,
    borderWidth: 1,
    borderColor: THEME.colors.border,
    backgroundColor: THEME.colors.surface,
  },
  arrow: { fontSize: 22, lineHeight: 27, fontWeight: '700', color: THEME.colors.accentHover },
});

import {
  Children,
  createContext,
  Fragment,
  isValidElement,
  use,
  useCallback,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
  type PropsWithChildren,
  type ReactNode,
} from 'react';
import {
  StyleSheet,
  View,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
} from 'react-native';
import { OpsFields } from '../fields/field-frame';
import { THEME } from '../theme';
import { AboveKeyboard } from './above-keyboard';
import { FootOf, useFoot } from './at-foot';
import { Header } from './header';
import { COLUMN } from './page-styles';

export interface OpsFrameProps {
  title: string;
  subtitle?: string | null;
  showBack?: boolean;
  /** Instead of going back one screen, or to the home of the area. */
  onBack?: () => void;
  rightAction?: ReactNode;
  /** Stays in sight under the header while the body scrolls: tabs, a search field. */
  top?: ReactNode;
  /** What failed while the body stays: below `top`, always in sight, and nothing below it moves when it comes. */
  notice?: ReactNode;
  footer?: ReactNode;
  /** On a page for guests, whose fields have labels that aren't set in capitals. */
  forGuests?: boolean;
}

/** What the area around a screen could not read: it stands where the screen's own `notice` would. */
export const AreaNotice = createContext<ReactNode>(null);

/** A notice made of several says something only when one of them does. */
function isBlank(notice: ReactNode): boolean {
  return Children.toArray(notice).every(
    (part) =>
      isValidElement<PropsWithChildren>(part) && part.type === Fragment && isBlank(part.props.children),
  );
}

interface Props extends OpsFrameProps {
  /** Forms and texts keep a readable width; a board takes the whole window. */
  wide: boolean;
  onNoticeHeight: (height: number) => void;
  children: ReactNode;
}

/** What `OpsScreen` and `OpsList` have in common: all but the body. */
export function OpsFrame({
  title,
  subtitle,
  showBack = true,
  onBack,
  rightAction,
  top,
  notice: ownNotice,
  footer,
  forGuests = false,
  wide,
  onNoticeHeight,
  children,
}: Props) {
  const column = !wide && styles.column;
  const foot = useFoot();
  const areaNotice = use(AreaNotice);
  const notice = isBlank(ownNotice) ? areaNotice : ownNotice;
  const noticeArea = useRef<View>(null);
  // Before anything is painted; `onLayout` comes a frame later, and with other text sizes or widths.
  useLayoutEffect(() => {
    const height = noticeArea.current?.getBoundingClientRect?.().height;
    if (height !== undefined) onNoticeHeight(height);
  }, [notice, onNoticeHeight]);

  return (
    <OpsFields value={!forGuests}>
      <AboveKeyboard>
        <Header
          title={title}
          subtitle={subtitle}
          showBack={showBack}
          onBack={onBack}
          rightAction={rightAction}
        />
        <View style={(!!top || !!notice) && styles.fixed}>
          {!!top && <View style={[styles.top, column]}>{top}</View>}
          <View
            ref={noticeArea}
            onLayout={({ nativeEvent }) => onNoticeHeight(nativeEvent.layout.height)}
            style={column}
          >
            {!!notice && <View style={styles.notice}>{notice}</View>}
          </View>
        </View>
        <FootOf value={foot.setContent}>{children}</FootOf>
        {!!(footer || foot.content) && (
          <View style={styles.footer}>
            <View style={[styles.footerBody, column]}>
              {footer}
              {foot.content}
            </View>
          </View>
        )}
      </AboveKeyboard>
    </OpsFields>
  );
}

/**
 * Scrolls the body by as much as a notice above it takes away, so that no button moves under a finger on its way.
 */
export function useSteadyBody(scrollTo: (offset: number) => void) {
  const offset = useRef(0);
  const known = useRef<number | null>(null);
  const [bodyHeight, setBodyHeight] = useState(0);
  const [notice, setNotice] = useState({ height: 0, change: 0 });

  // Only a notice that comes or goes moves the body.
  const moveBody = useEffectEvent((change: number) => scrollTo(Math.max(0, offset.current + change)));
  useLayoutEffect(() => {
    if (notice.change) moveBody(notice.change);
  }, [notice]);

  const onNoticeHeight = useCallback((height: number) => {
    const change = known.current === null ? 0 : height - known.current;
    known.current = height;
    // Parts of a point are rounding, not a notice.
    if (Math.abs(change) >= 1) setNotice({ height, change });
  }, []);

  return {
    onNoticeHeight,
    body: {
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => setBodyHeight(nativeEvent.layout.height),
      onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
        offset.current = nativeEvent.contentOffset.y;
      },
      scrollEventThrottle: 16,
    },
    /** Lets a short body scroll that far too. */
    room: notice.height > 0 && { minHeight: bodyHeight + notice.height },
  };
}

const styles = StyleSheet.create({
  column: COLUMN,
  // Continues the header's bar, whose lower line it covers.
  fixed: {
    marginTop: -1,
    backgroundColor: THEME.colors.surface,
    borderBottomWidth: 1,
    borderBottomColor: THEME.colors.border,
  },
  top: { paddingTop: 4, paddingHorizontal: THEME.spacing.md },
  // Takes no room for a notice that has nothing to say.
  notice: { paddingHorizontal: THEME.spacing.md },
  footer: {
    paddingVertical: 8,
    backgroundColor: THEME.colors.surface,
    borderTopWidth: 1,
    borderTopColor: THEME.colors.border,
  },
  footerBody: { paddingHorizontal: THEME.spacing.md },
});

import { useRef, useState, type RefObject } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent, ScrollView } from 'react-native';
import type { MenuSection } from '../../guest-cart-rules';

/** The row of tabs, which stays in sight above the dishes. */
export const TABS_HEIGHT = 64;
/** The search field and the room around it. */
const SEARCH_HEIGHT = 64;
/** A section counts as reached a little before its name touches the tabs. */
const PROBE = 88;
/** How long the page takes to scroll to a section that was tapped. */
const JUMP = 700;

/** Keeps the tabs and the page together: the section in sight is the current one, and a tapped one comes into sight. */
export function useMenuScroll(sections: readonly MenuSection[], scroller: RefObject<ScrollView | null>) {
  const [reached, setReached] = useState<string | null>(null);
  // Of the page's parts from its top down. Not their places: a browser doesn't tell when something above them grows.
  const [heights] = useState(() => new Map<string, number>());
  const jumpEnds = useRef(0);

  /** Where the section begins on the page; not a number until all above it has been drawn. */
  function topOf(id: string): number {
    const index = sections.findIndex((section) => section.id === id);
    const above = ['head', 'featured', ...sections.slice(0, index).map((section) => section.id)];
    return above.reduce((top, part) => top + (heights.get(part) ?? NaN), TABS_HEIGHT);
  }

  return {
    active: sections.find(({ id }) => id === reached)?.id ?? sections[0]?.id,
    setHeight: (part: string, height: number) => void heights.set(part, height),

    follow({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
      // On the way to a tapped section the tabs between would light up one after the other.
      if (Date.now() < jumpEnds.current) return;
      const probe = nativeEvent.contentOffset.y + PROBE;
      setReached(sections.findLast(({ id }) => topOf(id) <= probe)?.id ?? null);
    },

    jump(id: string) {
      setReached(id);
      const top = topOf(id);
      if (Number.isNaN(top)) return;
      jumpEnds.current = Date.now() + JUMP;
      scroller.current?.scrollTo({ y: top - TABS_HEIGHT });
    },

    /** What a search finds would otherwise appear below the keyboard. */
    showResults() {
      scroller.current?.scrollTo({ y: (heights.get('head') ?? 0) - SEARCH_HEIGHT });
    },
  };
}

import { createContext, use, useLayoutEffect, useState, type ReactNode } from 'react';
import { useWindowDimensions } from 'react-native';
import { useKeyboardOpen } from '@/core/device/keyboard';
import { useDebounced } from '@/core/query/use-debounced';

/** A fixed foot would leave too little of a form in a lower window. */
const LEAST_HEIGHT = 480;

const Foot = createContext<((content: ReactNode) => void) | null>(null);

/** For the frame of a screen or sheet: `content` goes to its foot. */
export function useFoot() {
  const [content, setContent] = useState<ReactNode>(null);
  return { content, setContent };
}

export const FootOf = Foot.Provider;

interface AtFootProps {
  /** Also while somebody types: it says what is wrong with the field that they were led to. */
  stays?: boolean;
  children: ReactNode;
}

/**
 * Puts a form's main action at the foot of its screen or sheet, under the thumb, wherever in the form it is written. While
 * somebody types, and in a low window, it stands in its place and scrolls with the form.
 */
export function AtFoot({ stays = false, children }: AtFootProps) {
  const put = use(Foot);
  const { height } = useWindowDimensions();
  const isTyping = useKeyboardOpen();
  // The press that closes the keyboard must still hit the button.
  const wasTyping = useDebounced(isTyping, 300);
  const isFixed = put !== null && height >= LEAST_HEIGHT && (stays || (!isTyping && !wasTyping));

  useLayoutEffect(() => {
    if (isFixed) put(children);
  }, [isFixed, put, children]);
  useLayoutEffect(() => {
    if (isFixed) return () => put(null);
  }, [isFixed, put]);
  return isFixed ? null : children;
}

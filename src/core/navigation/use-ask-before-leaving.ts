import { useNavigation } from 'expo-router';
import { usePreventRemove } from 'expo-router/react-navigation';
import { useEffect, useRef } from 'react';
import { ask, type Question } from '@/core/device/ask';

/**
 * Asks before the calling screen is left for good, as long as there is a question. What it gives leaves without one,
 * for a form that has been saved: `leave(() => router.back())`. Forms of `core/form` ask by themselves. `onLeave` clears
 * what the question has warned of.
 */
export function useAskBeforeLeaving(
  question: Question | null,
  onLeave?: () => void,
): (go: () => void) => void {
  const navigation = useNavigation();
  const isFree = useRef(false);
  const isHeld = question !== null;
  usePreventRemove(isHeld, ({ data }) => {
    const leave = async () => {
      if (!isFree.current && question && !(await ask(question))) return;
      onLeave?.();
      navigation.dispatch(data.action);
    };
    void leave();
  });
  useEffect(() => {
    // What has been saved may be left; what is typed after it may not.
    if (isHeld) isFree.current = false;
  }, [isHeld]);
  return (go) => {
    isFree.current = true;
    go();
  };
}

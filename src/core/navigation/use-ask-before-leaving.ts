import { useNavigation } from 'expo-router';
import { usePreventRemove } from 'expo-router/react-navigation';
import { useRef } from 'react';
import { ask, type Question } from '@/core/device/ask';

/**
 * Asks before the calling screen is left for good, as long as there is a question. What it gives leaves without one,
 * for a form that has been saved: `leave(() => router.back())`.
 */
export function useAskBeforeLeaving(question: Question | null): (go: () => void) => void {
  const navigation = useNavigation();
  const isFree = useRef(false);
  usePreventRemove(question !== null, ({ data }) => {
    const leave = async () => {
      if (isFree.current || !question || (await ask(question))) navigation.dispatch(data.action);
    };
    void leave();
  });
  return (go) => {
    isFree.current = true;
    go();
  };
}

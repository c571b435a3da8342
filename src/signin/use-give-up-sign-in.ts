import { useEffect, useEffectEvent, useRef } from 'react';
import { useAuth } from '@/core/session/session-provider';

/**
 * Whoever leaves a sign-in screen has given up: somebody else may hold the phone when the reply comes. Tells whether it
 * has been left, for a screen that signs in only after another request.
 */
export function useGiveUpSignIn(): () => boolean {
  const { giveUpSignIn } = useAuth();
  const isLeft = useRef(false);
  const leave = useEffectEvent(giveUpSignIn);
  useEffect(() => {
    isLeft.current = false;
    return () => {
      isLeft.current = true;
      leave();
    };
  }, []);
  return () => isLeft.current;
}

import { useEffect, useEffectEvent } from 'react';
import { useAuth } from '@/core/session/session-provider';

/** Whoever leaves a sign-in screen has given up: somebody else may hold the phone when the reply comes. */
export function useGiveUpSignIn(): void {
  const { giveUpSignIn } = useAuth();
  const leave = useEffectEvent(giveUpSignIn);
  useEffect(() => () => leave(), []);
}

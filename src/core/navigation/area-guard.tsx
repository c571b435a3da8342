import { useIsFocused, useRouter, type Href } from 'expo-router';
import { useEffect, useEffectEvent, type PropsWithChildren } from 'react';
import type { User } from '@/core/domain/user';
import { useAuth } from '@/core/session/session-provider';
import { ScreenSpinner } from '@/core/ui/screen/screen-spinner';
import { useOpenAlone, useOpenStart } from './start';

interface AreaGuardProps extends PropsWithChildren {
  admits: (user: User) => boolean;
  /** The screen that this user must see before any other of the area; null when there is none, or it is open. */
  firstOpens?: (user: User) => Href | null;
}

/**
 * The door of an area, drawn by its layout around everything else. Nothing inside is mounted, and so nothing is asked
 * of the server, until the user is known and admitted. Others are led to the sign-in, or to their own area.
 */
export function AreaGuard({ admits, firstOpens, children }: AreaGuardProps) {
  const { user, isLoading } = useAuth();
  const isInFront = useIsFocused();
  const router = useRouter();
  const openAlone = useOpenAlone();
  const openStart = useOpenStart();

  const isAdmitted = user !== null && admits(user);
  const first = isAdmitted ? (firstOpens?.(user) ?? null) : null;
  const isOpen = !isLoading && isAdmitted && first === null;

  const leadAway = useEffectEvent(() => {
    if (isLoading || isOpen) return;
    if (!user) openAlone('(auth)', 'login');
    else if (first) router.replace(first);
    else openStart();
  });

  // What was opened over the area has its own way out.
  useEffect(() => {
    if (isInFront) leadAway();
  }, [isInFront, isLoading, isOpen, user]);

  return isOpen ? children : <ScreenSpinner />;
}

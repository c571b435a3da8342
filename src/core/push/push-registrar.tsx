import { useRouter, useSegments } from 'expo-router';
import { useEffect, useEffectEvent, useRef } from 'react';
import { allGoodbyesSaid } from '@/core/session/ended-session';
import { useAuth } from '@/core/session/session-provider';
import { configurePush, onNotificationTapped, registerForPush } from './push';
import { pushRoute, type PushTarget } from './push-route';

export function PushRegistrar() {
  const { user, isLoading } = useAuth();
  const userId = user?.id;
  const router = useRouter();
  // The start screen replaces the whole stack when it sends the user on, and so does an address that waits for the
  // session. A screen opened before that would be lost.
  const onStartScreen = useSegments().join() === '';
  const tapped = useRef<PushTarget[]>([]);

  const openTapped = useEffectEvent(() => {
    if (onStartScreen || isLoading) return;
    for (const target of tapped.current.splice(0)) router.push(target);
  });

  useEffect(configurePush, []);

  useEffect(() => {
    if (!userId) return;
    let isOver = false;
    // The end of the last user's registration must not overtake this one's beginning.
    void allGoodbyesSaid().then(() => {
      if (!isOver) void registerForPush();
    });
    return () => {
      isOver = true;
    };
  }, [userId]);

  useEffect(() => {
    const subscription = onNotificationTapped((data) => {
      const target = pushRoute(data);
      if (target) tapped.current.push(target);
      openTapped();
    });
    return () => subscription.remove();
  }, []);

  useEffect(() => openTapped(), [onStartScreen, isLoading]);

  return null;
}

import { useFocusEffect, useRouter, type ImperativeRouter } from 'expo-router';
import { useCallback } from 'react';
import { BackHandler } from 'react-native';

export const PUBLIC_HOME = '/(guest)';

type BackRouter = Pick<ImperativeRouter, 'canGoBack' | 'back' | 'replace'>;

export function backOrHome(router: BackRouter): void {
  if (router.canGoBack()) router.back();
  else router.replace(PUBLIC_HOME);
}

/** For screens of every area: on one that was opened by its address, "/" leads to the home of its area. */
export function backOrAreaHome(router: BackRouter): void {
  if (router.canGoBack()) router.back();
  else router.replace('/');
}

/** Answers a press of the hardware back button; true when it went no further than here. */
export function hardwareBackOrHome(router: BackRouter): boolean {
  if (router.canGoBack()) return false;
  router.replace(PUBLIC_HOME);
  return true;
}

/** While the calling screen is focused, the hardware back button never leaves the app from it. */
export function useHardwareBackOrHome(): void {
  const router = useRouter();
  useFocusEffect(
    useCallback(() => {
      const subscription = BackHandler.addEventListener('hardwareBackPress', () =>
        hardwareBackOrHome(router),
      );
      return () => subscription.remove();
    }, [router]),
  );
}

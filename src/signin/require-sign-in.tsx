import { useFocusEffect, useRouter } from 'expo-router';
import { useCallback, type PropsWithChildren } from 'react';
import { useAuth } from '@/core/session/session-provider';
import { ScreenSpinner } from '@/core/ui/screen/screen-spinner';

/**
 * Leads to the sign-in screen whenever nobody is signed in. A screen inside that signs the user out has nothing more
 * to do: by then it is gone, and this goes on.
 */
export function RequireSignIn({ children }: PropsWithChildren) {
  const { isAuthenticated, isLoading } = useAuth();
  const router = useRouter();

  // Only the screen in front may replace the route: others that wait below it lose their user at the same moment.
  useFocusEffect(
    useCallback(() => {
      if (isLoading || isAuthenticated) return;
      // What lies below needed the session too; going back to it would only lead here again.
      if (router.canDismiss()) router.dismissAll();
      router.replace('/(auth)/login');
    }, [isAuthenticated, isLoading, router]),
  );

  return isAuthenticated && !isLoading ? children : <ScreenSpinner />;
}

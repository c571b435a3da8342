import { useRouter } from 'expo-router';
import { useOpenStart } from '@/core/navigation/start';

const OPS_HOME = '/(ops)';
export const OPS_PROPERTIES = '/(ops)/properties';

export function useGoToProperties(): () => void {
  const router = useRouter();
  return () => router.navigate(OPS_PROPERTIES);
}

/** Returns to the home that lies under this screen, so that homes don't pile up; without one it takes this place. */
export function useReturnToOpsHome(): () => void {
  const router = useRouter();
  return () => router.dismissTo(OPS_HOME);
}

/** Out of this area: where it was opened by its address, no screen lies under its home, and the start screen knows the way. */
export function useLeaveOps(): () => void {
  const router = useRouter();
  const openStart = useOpenStart();
  return () => (router.canGoBack() ? router.back() : openStart());
}

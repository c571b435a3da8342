import { useRouter } from 'expo-router';

const OPS_HOME = '/(ops)';
export const OPS_PROPERTIES = '/(ops)/properties';

export function useGoToProperties(): () => void {
  const router = useRouter();
  return () => router.push(OPS_PROPERTIES);
}

/** Returns to the home that lies under this screen, so that homes don't pile up; without one it takes this place. */
export function useReturnToOpsHome(): () => void {
  const router = useRouter();
  return () => router.dismissTo(OPS_HOME);
}

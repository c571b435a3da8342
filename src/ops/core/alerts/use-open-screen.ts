import { usePathname, useRouter } from 'expo-router';
import { useRefreshProperty } from '../use-refresh-property';

interface Target {
  pathname: string;
  params?: Record<string, string>;
}

/**
 * Opens a screen of the area over the present one. One that the user looks at already is read again and turns to what is
 * opened, which may be newer than its last reading.
 */
export function useOpenScreen(): (target: Target) => void {
  const router = useRouter();
  const shown = usePathname();
  const refresh = useRefreshProperty();
  return (target) => {
    if (target.pathname !== `/(ops)${shown}`) return router.push(target);
    if (!target.params) return;
    void refresh();
    router.setParams(target.params);
  };
}

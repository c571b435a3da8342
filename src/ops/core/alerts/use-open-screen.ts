import { usePathname, useRouter } from 'expo-router';

interface Target {
  pathname: string;
  params?: Record<string, string>;
}

/** Opens a screen of the area over the present one, unless the user looks at it already. */
export function useOpenScreen(): (target: Target) => void {
  const router = useRouter();
  const shown = usePathname();
  return (target) => {
    if (target.pathname !== `/(ops)${shown}`) router.push(target);
  };
}

import { useFocusEffect, useRouter, type Href } from 'expo-router';
import { useCallback } from 'react';

/** Gives way to another screen, once, and only while this one is on top: another may have been opened over it. */
export function useReplaceWhenFocused(href: Href | null): void {
  const router = useRouter();
  useFocusEffect(
    useCallback(() => {
      if (href) router.replace(href);
    }, [href, router]),
  );
}

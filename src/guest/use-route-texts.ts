import { useRoute } from 'expo-router';

/**
 * The texts that a screen was opened with. `useLocalSearchParams` would decode them a second time and so change
 * a name or an e-mail address that holds a "%".
 */
export function useRouteTexts(): Partial<Record<string, string>> {
  const params: object = useRoute().params ?? {};
  return Object.fromEntries(Object.entries(params).filter(([, value]) => typeof value === 'string'));
}

import { useRoute } from 'expo-router';

export type RouteTexts = Partial<Record<string, string>>;

/**
 * The texts that a screen was opened with, the first of each that its address repeats. `useLocalSearchParams` would
 * decode them a second time and so change an address or a name that holds a "%".
 */
export function useRouteTexts(): RouteTexts {
  const params: object = useRoute().params ?? {};
  return Object.fromEntries(
    Object.entries(params)
      .map(([name, value]) => [name, Array.isArray(value) ? value[0] : value])
      .filter(([, value]) => typeof value === 'string'),
  );
}

import { focusManager, QueryClient } from '@tanstack/react-query';
import { isAxiosError } from 'axios';
import { AppState } from 'react-native';

const FINAL_STATUSES = [401, 403, 404];

export const queryClient = new QueryClient({
  defaultOptions: {
    queries: {
      staleTime: 5 * 60 * 1000,
      gcTime: 30 * 60 * 1000,
      refetchOnWindowFocus: false,
      retry: (failuresBefore, failure) => {
        const status = isAxiosError(failure) ? failure.response?.status : undefined;
        return !(status && FINAL_STATUSES.includes(status)) && failuresBefore < 2;
      },
    },
    mutations: { retry: false },
  },
});

focusManager.setEventListener((setFocused) => {
  const subscription = AppState.addEventListener('change', (state) => setFocused(state === 'active'));
  return () => subscription.remove();
});

/**
 * Forgets everything that was read for the user so far; what is on screen is fetched again. `queryClient.clear()`
 * would leave a screen whose request was under way waiting for ever.
 */
export function clearServerData(): void {
  queryClient.getMutationCache().clear();
  queryClient.removeQueries({ predicate: (query) => query.getObserversCount() === 0 });
  void queryClient.resetQueries();
}

import { focusManager, QueryClient } from '@tanstack/react-query';
import { isAxiosError } from 'axios';
import { AppState, type AppStateStatus } from 'react-native';

const FINAL_STATUSES = [401, 403, 404];

// A request without a connection fails, and the user is told. The library would hold it back until a browser is online
// again, and then send a booking that the user has long given up.
const NETWORK_MODE = 'always';

export const queryClient = new QueryClient({
  defaultOptions: {
    queries: {
      networkMode: NETWORK_MODE,
      staleTime: 5 * 60 * 1000,
      gcTime: 30 * 60 * 1000,
      refetchOnWindowFocus: false,
      retry: (failuresBefore, failure) => {
        const status = isAxiosError(failure) ? failure.response?.status : undefined;
        return !(status && FINAL_STATUSES.includes(status)) && failuresBefore < 2;
      },
    },
    mutations: { networkMode: NETWORK_MODE, retry: false },
  },
});

// For good, and not only while screens are drawn: the phone may close the window and keep the script, and says that the app
// is back before the next screen listens.
const tellState = (state: AppStateStatus) => focusManager.setFocused(state !== 'background');
tellState(AppState.currentState);
AppState.addEventListener('change', tellState);
focusManager.setEventListener(() => () => {});

/**
 * Forgets everything that was read for the user so far; what is on screen is fetched again. `queryClient.clear()`
 * would leave a screen whose request was under way waiting for ever.
 */
export function clearServerData(): void {
  queryClient.getMutationCache().clear();
  queryClient.removeQueries({ predicate: (query) => query.getObserversCount() === 0 });
  const shown = queryClient.getQueryCache().getAll();
  shown.forEach((query) => query.reset());
  // Only once the screens have been drawn for the new state of the session: those that needed the user ask no more.
  setTimeout(
    () => void queryClient.refetchQueries({ type: 'active', predicate: (query) => shown.includes(query) }),
  );
}

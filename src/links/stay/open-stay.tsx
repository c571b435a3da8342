import { useQueryClient, type QueryClient } from '@tanstack/react-query';
import { createContext, use, useMemo, useSyncExternalStore, type PropsWithChildren } from 'react';
import { apiStatus } from '@/core/api/api-error';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { guestStayStorage } from '@/core/session/storage';
import { InvalidStayLinkError, isStayToken } from '../link-token-rules';
import { unfinishedOrder } from './dining/unfinished-order';

/** Begins every cache key of the stay portal. */
export const GUEST_KEY = 'guest-stay';

interface OpenStay {
  /** Undefined until the stored one has been read, null while no stay is open. */
  token: string | null | undefined;
  /** Stands in every cache key: what was read for one stay never shows under the next. */
  number: number;
  /** Why the last stay was closed. */
  notice: string | null;
}

const UNREAD: OpenStay = { token: undefined, number: 0, notice: null };

// One for the whole phone, though the portal can lie on the navigation stack twice.
let openStay = UNREAD;
let lastOpened = { token: '', number: 0 };
const listeners = new Set<() => void>();

function change(token: string | null, notice: string | null = null): void {
  const before = openStay.token;
  if (token && token !== lastOpened.token) lastOpened = { token, number: lastOpened.number + 1 };
  openStay = { token, number: lastOpened.number, notice };
  listeners.forEach((listener) => listener());
  // The next guest of this phone must not find it.
  if (before && before !== token) unfinishedOrder.forget(before);
}

async function readStored(): Promise<void> {
  const stored = await guestStayStorage.get();
  const token = isStayToken(stored) ? stored : null;
  await unfinishedOrder.restore(token);
  if (openStay === UNREAD) change(token);
}

/** The last portal to go forgets the stay; the next one reads what is stored. */
function listen(listener: () => void) {
  listeners.add(listener);
  if (openStay === UNREAD) void readStored();
  return () => {
    listeners.delete(listener);
    if (listeners.size === 0) openStay = UNREAD;
  };
}

const forget = (cache: QueryClient) => cache.removeQueries({ queryKey: [GUEST_KEY] });

export interface GuestStaySession extends OpenStay {
  /** False for what is no stay token. */
  open: (token: string) => Promise<boolean>;
  leave: (notice?: string) => Promise<void>;
  /** Closes the stay when an error says that its link is no longer valid. */
  handleError: (error: unknown) => void;
  /** Asks for something, or does it, with the token of the stay that is open now. */
  call: <Reply>(work: (token: string) => Promise<Reply>) => Promise<Reply>;
}

function sessionOf(stay: OpenStay, cache: QueryClient): GuestStaySession {
  async function leave(notice?: string) {
    change(null, notice);
    forget(cache);
    await guestStayStorage.clear();
  }

  function handleError(error: unknown) {
    // A late answer to a link that has been replaced says nothing about the new one.
    if (stay.token !== openStay.token) return;
    if (error instanceof InvalidStayLinkError || apiStatus(error) === 401) {
      void leave('This stay link is not valid any more. Ask the front desk for a new QR code.');
    }
  }

  return {
    ...stay,
    leave,
    async open(token) {
      if (!isStayToken(token)) return false;
      change(token);
      forget(cache);
      await guestStayStorage.save(token);
      return true;
    },
    handleError,
    async call(work) {
      try {
        return await work(stay.token ?? '');
      } catch (error) {
        handleError(error);
        throw error;
      }
    },
  };
}

const StayContext = createContext<GuestStaySession | null>(null);

/** Keeps the one stay that is open on this phone. */
export function GuestStayProvider({ children }: PropsWithChildren) {
  const cache = useQueryClient();
  const stay = useSyncExternalStore(listen, () => openStay);
  const session = useMemo(() => sessionOf(stay, cache), [stay, cache]);
  return <StayContext value={session}>{children}</StayContext>;
}

export function useGuestStay(): GuestStaySession {
  const session = use(StayContext);
  if (!session) throw new Error('useGuestStay must be used inside GuestStayProvider');
  return session;
}

interface GuestQueryOptions {
  enabled?: boolean;
  /** In milliseconds. */
  refetchInterval?: number;
}

/** Reads something of the open stay: again whenever it is shown, and every so often. */
export function useGuestQuery<Data>(
  key: string | readonly unknown[],
  fetch: (token: string) => Promise<Data>,
  { enabled = true, refetchInterval }: GuestQueryOptions = {},
) {
  const { token, number, call } = useGuestStay();
  return useCurrentQuery({
    queryKey: [GUEST_KEY, number, ...(typeof key === 'string' ? [key] : key)],
    queryFn: () => call(fetch),
    enabled: !!token && enabled,
    refetchInterval,
    retry: (failuresBefore, failure) => failuresBefore < 1 && apiStatus(failure) !== 401,
  });
}

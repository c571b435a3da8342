import { partialMatchKey, skipToken, useQuery, useQueryClient, type Query } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import {
  createContext,
  useCallback,
  useContext,
  useEffect,
  useEffectEvent,
  useMemo,
  useRef,
  useState,
  type PropsWithChildren,
} from 'react';
import { apiStatus } from '@/core/api/api-error';
import { can, canAny } from '@/core/domain/operations/ops-permissions';
import { useAuth } from '@/core/session/session-provider';
import { opsPropertyStorage } from '@/core/session/storage';
import { opsService } from './ops-service';
import { currentProperty, isRefused, opsStatus, type PropertyChoice } from './property-rules';
import type { OpenProperty, OpsContext, OpsState } from './records/property';

const OpsStateContext = createContext<OpsState | null>(null);

/** The operations area's state: the property that the signed-in user works at, and what they may do there. */
export function useOps(): OpsState {
  const state = useContext(OpsStateContext);
  if (!state) throw new Error('useOps must be used within an OpsProvider');
  return state;
}

/** The same where a property is open: inside an `OpsGate`. */
export function useOpenProperty(): OpenProperty {
  const state = useOps();
  const { property, propertyId, context, scope } = state;
  if (!property || !propertyId || !context || !scope) throw new Error('No property is open');
  return { ...state, property, propertyId, context, scope };
}

// Rights and the business date change elsewhere while a phone lies idle: both are read again when the app returns.
const FRESH = { staleTime: 60_000, refetchOnWindowFocus: true } as const;

export function OpsProvider({ children }: PropsWithChildren) {
  const queryClient = useQueryClient();
  const userId = useAuth().user?.id ?? null;
  const [choice, setChoice] = usePropertyChoice(userId);

  const list = useQuery({
    ...FRESH,
    queryKey: ['ops', userId, 'properties'],
    queryFn: () => opsService.myProperties(),
    enabled: userId !== null,
  });
  const property = currentProperty(list.data ?? [], choice);
  const propertyId = property?.propertyId ?? null;

  const context = useQuery({
    ...FRESH,
    queryKey: ['ops', userId, propertyId, 'context'],
    queryFn: propertyId ? () => opsService.context(propertyId) : skipToken,
    enabled: userId !== null,
  });

  useContextBesidePolls(userId, propertyId);
  useRefreshOnNewDay(userId, context.data);

  const status = opsStatus(list, choice, context);

  const state = useMemo<OpsState>(() => {
    const properties = list.data ?? [];
    const scope = context.data ?? null;
    const keyFor: OpsState['keyFor'] = (...parts) => ['ops', userId, propertyId, ...parts];

    return {
      status,
      userId,
      properties,
      property,
      propertyId,
      context: context.data ?? null,
      scope,
      error: list.error ?? context.error,
      can: (code) => can(scope, code),
      canAny: (...codes) => canAny(scope, ...codes),
      keyFor,

      async selectProperty(nextId) {
        if (!userId || !properties.some((listed) => listed.propertyId === nextId)) return;
        if (propertyId && propertyId !== nextId) queryClient.removeQueries({ queryKey: keyFor() });
        // A refusal is no answer for ever: choosing the property asks again.
        const nextContext = ['ops', userId, nextId, 'context'];
        if (isRefused(queryClient.getQueryState<unknown, Error>(nextContext)?.error)) {
          void queryClient.resetQueries({ queryKey: nextContext });
        }
        setChoice({ storedId: nextId, pickedId: nextId });
        await opsPropertyStorage.save(userId, nextId);
      },

      async clearProperty() {
        setChoice({ storedId: null, pickedId: null });
        if (userId) await opsPropertyStorage.clear(userId);
      },

      async refresh() {
        await Promise.all([
          queryClient.invalidateQueries({ queryKey: ['ops', userId, 'properties'] }),
          propertyId && queryClient.invalidateQueries({ queryKey: keyFor() }),
        ]);
      },
    };
  }, [
    status,
    userId,
    list.data,
    property,
    propertyId,
    context.data,
    list.error,
    context.error,
    queryClient,
    setChoice,
  ]);

  const forgetRefused = useEffectEvent(() => {
    if (!isRefused(context.error)) return;
    void state.clearProperty();
    void queryClient.invalidateQueries({ queryKey: ['ops', userId, 'properties'] });
  });
  useEffect(() => forgetRefused(), [context.error]);

  return <OpsStateContext value={state}>{children}</OpsStateContext>;
}

/** So that each reading of a poll that runs every minute finds the one before too old. */
const CONTEXT_AGE = 45_000;

/**
 * Boards stay open all day, while a colleague closes the business day or midnight passes: as long as anything of the
 * property is read again, its context is too. A reading that is refused tells of rights that have changed: then they are
 * read at once, and once until it succeeds.
 */
function useContextBesidePolls(userId: string | null, propertyId: string | null): void {
  const queryClient = useQueryClient();
  useEffect(() => {
    if (!propertyId) return;
    const ofProperty = ['ops', userId, propertyId];
    const context = [...ofProperty, 'context'];
    const refused = new WeakSet<Query>();
    const readAgain = () => void queryClient.refetchQueries({ queryKey: context }, { cancelRefetch: false });
    return queryClient.getQueryCache().subscribe((event) => {
      if (event.type !== 'updated') return;
      const { query, action } = event;
      if (!partialMatchKey(query.queryKey, ofProperty) || partialMatchKey(query.queryKey, context)) return;
      if (action.type === 'success') {
        refused.delete(query);
        const readAt = queryClient.getQueryState(context)?.dataUpdatedAt;
        if (readAt && Date.now() - readAt > CONTEXT_AGE) readAgain();
      }
      if (action.type !== 'error' || apiStatus(action.error) !== 403 || refused.has(query)) return;
      refused.add(query);
      readAgain();
    });
  }, [queryClient, userId, propertyId]);
}

/** With a new business or calendar date, arrivals, figures and whatever else goes by it are others. */
function useRefreshOnNewDay(userId: string | null, context: OpsContext | undefined): void {
  const queryClient = useQueryClient();
  const known = useRef<OpsContext>(undefined);
  useEffect(() => {
    const before = known.current;
    known.current = context;
    if (!before || !context || before.propertyId !== context.propertyId) return;
    const { propertyId, businessDate, calendarDate } = context;
    if (before.businessDate === businessDate && before.calendarDate === calendarDate) return;
    void queryClient.invalidateQueries({
      queryKey: ['ops', userId, propertyId],
      predicate: ({ queryKey }) => queryKey[3] !== 'context',
    });
  }, [queryClient, userId, context]);
}

/** The choice of this user, read from the phone; null until then. */
function usePropertyChoice(userId: string | null) {
  const [held, setHeld] = useState<(PropertyChoice & { userId: string }) | null>(null);

  useEffect(() => {
    if (!userId) return;
    let isCurrent = true;
    void opsPropertyStorage.get(userId).then((storedId) => {
      if (isCurrent) setHeld({ userId, storedId, pickedId: null });
    });
    return () => {
      isCurrent = false;
    };
  }, [userId]);

  const setChoice = useCallback(
    (choice: PropertyChoice) => userId && setHeld({ ...choice, userId }),
    [userId],
  );
  return [held?.userId === userId ? held : null, setChoice] as const;
}

/** For a screen that shows the business date or the user's rights: reads them again when it comes to the front. */
export function useFreshContext(): void {
  const queryClient = useQueryClient();
  const { keyFor } = useOps();
  const isInFront = useIsFocused();
  const readAgain = useEffectEvent(() => {
    void queryClient.refetchQueries({ queryKey: keyFor('context'), stale: true }, { cancelRefetch: false });
  });
  useEffect(() => {
    if (isInFront) readAgain();
  }, [isInFront]);
}

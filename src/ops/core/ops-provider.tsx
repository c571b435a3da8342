import { skipToken, useQuery, useQueryClient } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import {
  createContext,
  useCallback,
  useContext,
  useEffect,
  useEffectEvent,
  useMemo,
  useState,
  type PropsWithChildren,
} from 'react';
import { listOf } from '@/core/api/replies';
import { can, canAny } from '@/core/domain/operations/ops-permissions';
import { useAuth } from '@/core/session/session-provider';
import { opsPropertyStorage } from '@/core/session/storage';
import { opsService } from './ops-service';
import { currentProperty, isRefused, opsStatus, type PropertyChoice } from './property-rules';
import type { OpenProperty, OpsState } from './records/property';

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

  const status = opsStatus(list, choice, context);

  const state = useMemo<OpsState>(() => {
    const properties = list.data ?? [];
    const scope = context.data
      ? { role: context.data.role, permissions: listOf(context.data.permissions) }
      : null;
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

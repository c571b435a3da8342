import { useNavigationContainerRef } from 'expo-router';
import { LinkingContext, type LinkingOptions } from 'expo-router/react-navigation';
import { use, useEffect, useState, type PropsWithChildren } from 'react';
import { useAuth } from '@/core/session/session-provider';
import { ScreenSpinner } from '@/core/ui/screen/screen-spinner';
import { StartSplash } from '@/core/ui/screen/start-splash';
import { addressBar } from './address-bar';
import { areaOf, isArea } from './areas';

type Linking = LinkingOptions<object>;

/**
 * An address doesn't name its area: "/search" is a screen of the guest's and of the agent's. Whoever opens or reloads
 * one gets the screen of their own area. Where that has none they get its home, or signed out the sign-in. Steps
 * inside the app name the area and lead there, and so does an address that names one.
 */
export function OwnArea({ children }: PropsWithChildren) {
  const { user, isLoading } = useAuth();
  const navigation = useNavigationContainerRef();
  const linking = use(LinkingContext).options as Linking;
  const own = areaOf(user);
  const home = user ? `/${own}` : '/(auth)/login';

  // Nothing is drawn of the area that the router took for this address: another user's may be meant.
  const [opened, setOpened] = useState(() =>
    withoutArea(linking, addressBar.opened ?? linking.getInitialURL?.()),
  );

  // A phone tells only later which link it was opened by.
  useEffect(() => {
    const address = linking.getInitialURL?.();
    if (address instanceof Promise) void address.then((link) => setOpened(withoutArea(linking, link)));
  }, [linking]);

  // Until the session is known, the router would open a link on screens that aren't drawn, or in another user's area.
  // A browser hands over none, and its listener hears other things.
  const [isStarting, setIsStarting] = useState(!addressBar.opened);
  if (isStarting && !isLoading) setIsStarting(false);
  useEffect(() => {
    if (isStarting) return linking.subscribe?.((link) => setOpened(withoutArea(linking, link)));
  }, [isStarting, linking]);

  // Meanwhile the router knows of no screen, and writes the address of none. A reload must find the right one.
  useEffect(() => {
    if (!opened) return;
    const timer = setTimeout(() => addressBar.write(opened));
    return () => clearTimeout(timer);
  }, [opened]);

  useEffect(() => {
    if (isLoading) return;
    preferArea(linking, own);
    if (!opened) return;
    const state = stateOf(linking, `/${own}${opened}`) ?? stateOf(linking, home);
    // The route of the root layout is kept, or the session in it would start anew.
    const { key, name = '' } = navigation.getRootState().routes[0] ?? {};
    navigation.resetRoot({ routes: [{ key, name, state: state?.routes[0]?.state }] });
    // eslint-disable-next-line react-hooks/set-state-in-effect -- the router, which is outside React, was just set
    setOpened(undefined);
  }, [home, isLoading, linking, navigation, opened, own]);

  if (!opened) return children;
  return opened === '/' ? <StartSplash /> : <ScreenSpinner />;
}

/** An address that leads into an area without naming it; nothing for any other. */
function withoutArea(linking: Linking, address: unknown): string | undefined {
  if (typeof address !== 'string' || !address.startsWith('/')) return undefined;
  // The start screen would only lead on to the user's area.
  if (address === '/') return address;
  const area = stateOf(linking, address)?.routes[0]?.state?.routes[0]?.name;
  return isArea(area) && !address.startsWith(`/${area}`) ? address : undefined;
}

function stateOf(linking: Linking, address: string) {
  const state = linking.getStateFromPath?.(address, linking.config);
  const [root] = state?.routes ?? [];
  const isFound = root?.name !== '+not-found' && root?.state?.routes[0]?.name !== '+not-found';
  return isFound ? state : undefined;
}

/**
 * For what is opened later, by a link or by going back to before a reload: of several areas that have its path, the
 * router takes the first.
 */
function preferArea({ config }: Linking, own: string): void {
  const roots: object = config?.screens ?? {};
  for (const { screens = {} } of Object.values(roots) as { screens?: Record<string, unknown> }[]) {
    for (const [name, area] of Object.entries(screens)) {
      if (!isArea(name) || name === own) continue;
      delete screens[name];
      screens[name] = area;
    }
  }
}

import { useNavigation } from 'expo-router';

interface RootState {
  index: number;
  routeNames: string[];
  routes: { name: string; params?: { screen: string } }[];
}

interface RootStack {
  getState(): RootState;
  reset(state: RootState): void;
}

/**
 * Leaves everything that is open for one area or screen of the root; false when the app has none of that name.
 * An area opens at its home unless a `screen` is named.
 */
export function useOpenAlone(): (routeName: string, screen?: string) => boolean {
  const rootStack = useNavigation<RootStack>('/');
  return (routeName, screen) => {
    const state = rootStack.getState();
    if (!state.routeNames.includes(routeName)) return false;
    // Without the rest of its state, the open area and not the root would take the new route.
    rootStack.reset({
      ...state,
      index: 0,
      routes: [{ name: routeName, params: screen ? { screen } : undefined }],
    });
    return true;
  };
}

/**
 * Opens the start screen, which sends the user on to their own area. From inside an area the router can't be asked for
 * it by path: "/" is also the path of the area's own first screen, and that one is opened.
 */
export function useOpenStart(): () => void {
  const openAlone = useOpenAlone();
  return () => void openAlone('index');
}

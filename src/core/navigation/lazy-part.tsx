import { lazy, Suspense, type ComponentType, type ReactNode } from 'react';

/**
 * A component that is loaded when it is first drawn, for layouts: the app loads those at every start. Bad Wi-Fi must
 * cost nobody the screen that is there already, so what doesn't come is asked for again.
 */
export function lazyPart(load: () => Promise<ComponentType>, meanwhile?: ReactNode): ComponentType {
  async function loadUntilThere(): Promise<{ default: ComponentType }> {
    try {
      return { default: await load() };
    } catch {
      await new Promise((resolve) => setTimeout(resolve, 5000));
      return loadUntilThere();
    }
  }
  const Part = lazy(loadUntilThere);
  return function LazyPart() {
    return (
      <Suspense fallback={meanwhile}>
        <Part />
      </Suspense>
    );
  };
}

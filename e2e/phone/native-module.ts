// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each member takes what the app's script gives it
export type Native = Record<string, ((...args: any[]) => unknown) | string | number>;

/** What Expo's modules are made of. */
export class Emitter {
  private readonly listeners = new Map<string, Set<(...args: unknown[]) => void>>();

  addListener(event: string, listener: (...args: unknown[]) => void) {
    const listeners = this.listeners.get(event) ?? new Set();
    this.listeners.set(event, listeners.add(listener));
    return { remove: () => listeners.delete(listener) };
  }

  removeAllListeners(event: string) {
    this.listeners.delete(event);
  }

  release() {}
}

/** A module with these members, in which every other one can be called and does nothing. */
export function nativeModule(members: object, constants: object = {}): object {
  return new Proxy(members, {
    get(target, name) {
      if (name in target) return Reflect.get(target, name);
      if (name === 'getConstants') return () => constants;
      if (typeof name === 'symbol' || name === 'then') return undefined;
      // A class, such as a file's.
      if (/^[A-Z]/.test(name)) return class extends Emitter {};
      return () => (name.endsWith('Async') ? Promise.resolve() : undefined);
    },
  });
}
